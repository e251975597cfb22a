#pragma once

#include "Project/Data/Item/ItemEntries.h"
#include "Project/Data/Territory/HoldingRef.h"
#include "Project/Global/Reply.h"

// What the player has moved on one hero's card, and the server has not heard of yet (TerritoryData::MovesOf). Only the
// views of this hero's stores and his own values count it. It waits until the card closes, whatever arrives meanwhile;
// but a move is void once its item no longer lies where it was taken from.
class ItemMoves
{
public:
    using Moves = std::vector<Ptr<HeroTransItemData>>;

    // -1 is for what is moved within the warehouse alone.
    ItemMoves(HoldingRef holding, int64_t hiredID) : m_TerritoryData(std::move(holding)), m_HiredID(hiredID) {}

    // Without those that are void.
    Moves Pending() const;
    bool IsExistHeroItemTransData() const { return !Pending().empty(); }

    // An item has one pending move at most, and none when it goes back to where it was.
    void TransItemPosition(const ITerritoryHeroItemData& item, GLEnum::ItemStoreType targetStore, int itemCount,
                           int slotID);
    void RemoveHeroTransItemData(int64_t gainedID);
    void ClearHeroTransItemDataList() { m_HeroTransItemDataList.clear(); }
    // Sends them, if there are any. Only then `onResult` is told whether the server took them.
    void CheckHeroItemTransData(const Handler<bool>& onResult = {}, Cover cover = Cover::Loading);
    // For what must find the items where the server has them: `next` follows once it has taken the moves, and at once
    // when there are none.
    void SaveThen(const Handler<>& next);

private:
    HoldingRef m_TerritoryData;
    int64_t m_HiredID;
    Moves m_HeroTransItemDataList;
};
