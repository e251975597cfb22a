// What more than one screen does with items. For their sources, not their headers.
#pragma once

#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Item/ItemEntries.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Equipment/OwnedItem.h"

class CommonRewardBase;

namespace ItemActions
{
// Whether what he has in this store can be changed now. If not, the player is told why.
bool CheckChange(const TerritoryHeroData& hero, GLEnum::ItemStoreType store, bool putsOn);

// Checks, and uses one piece. A refusal is told; `onRefused` follows when the server's has been read.
void Use(const OwnedItem& item, Handler<const HeroItemConsumeCBData&> onUsed, Handler<> onRefused = {});
// What a use has brought flies up, one after the other. The answer is how long that takes.
float ShowRewards(const HeroItemConsumeCBData& result, Vec2 from);
// Queues the popups of a hero or a quest that has come out of an item.
void AnnounceHeroAndQuest(const HeroItemConsumeCBData& result);

// Drops these counts, by gained ID, without a question. `onRefused` follows the alert.
void Drop(int64_t hiredID, GLEnum::ItemStoreType store, const OrderedMap<int64_t, int>& counts,
          Handler<> onDropped = {}, Handler<> onRefused = {});

// The icon of an effect's line; an effect without one hides it.
void ShowEffectIcon(View line, const HeroItemData::EffectData& effect);
} // namespace ItemActions
