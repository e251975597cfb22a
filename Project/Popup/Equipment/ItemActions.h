// What several screens do with items. Include this file in their sources, not in their headers.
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
// Whether the hero's items in this store can be changed now. If not, the player is told why.
bool CheckChange(const TerritoryHeroData& hero, GLEnum::ItemStoreType store, bool putsOn);

// Uses one piece of the item if that is possible; otherwise the player is told why. If the server refuses, `onRefused`
// is called after the player has closed the alert.
void Use(const OwnedItem& item, Handler<const HeroItemConsumeCBData&> onUsed, Handler<> onRefused = {});
// Lets the rewards of a used item fly up, one after another. Returns the seconds that this takes.
float ShowRewards(const HeroItemConsumeCBData& result, Vec2 from);
// If the used item has brought a hero or a quest, queues the popup that announces it.
void AnnounceHeroAndQuest(const HeroItemConsumeCBData& result);

// Drops items without asking the player. `counts` has the number of pieces for each gained ID. If the server refuses,
// `onRefused` is called after the player has closed the alert.
void Drop(int64_t hiredID, GLEnum::ItemStoreType store, const OrderedMap<int64_t, int>& counts,
          Handler<> onDropped = {}, Handler<> onRefused = {});

// Hides the icon if the effect has none.
void ShowEffectIcon(View line, const HeroItemData::EffectData& effect);
} // namespace ItemActions
