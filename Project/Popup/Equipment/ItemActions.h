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
// Whether an item can now be put into the hero's `store` or, if `putsOn` is false, taken out of it. If not, an alert
// tells the player why.
bool CheckChange(const TerritoryHeroData& hero, GLEnum::ItemStoreType store, bool putsOn);

// Uses one piece of the item. If that isn't possible, an alert tells the player why. `onRefused` is called only if the
// server has refused.
void Use(const OwnedItem& item, Handler<const HeroItemConsumeCBData&> onUsed, Handler<> onRefused = {});
// Lets the rewards of a used item fly up, one after another. Returns the seconds that this takes.
float ShowRewards(const HeroItemConsumeCBData& result, Vec2 from);
// If the used item has brought a hero or a quest, queues the popup that announces it.
void AnnounceHeroAndQuest(const HeroItemConsumeCBData& result);

// Deletes items without asking the player. `counts` has the number of pieces for each item; its keys are the items'
// `m_ItemGainedID`. `onRefused` is called if the server has refused.
void Drop(int64_t hiredID, GLEnum::ItemStoreType store, const OrderedMap<int64_t, int>& counts,
          Handler<> onDropped = {}, Handler<> onRefused = {});

// Shows the effect's icon in the line's "IconSprite".
void ShowEffectIcon(View line, const HeroItemData::EffectData& effect);
} // namespace ItemActions
