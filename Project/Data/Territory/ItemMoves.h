#pragma once

#include "Project/Data/Item/ItemEntries.h"
#include "Project/Data/Territory/HoldingRef.h"
#include "Project/Global/Reply.h"

// The item moves that the player has made on one hero's card, but that the server doesn't know yet. A move becomes
// invalid if its item is no longer where it was taken from.
class ItemMoves
{
public:
    using Moves = std::vector<Ptr<HeroTransItemData>>;

    // The hired ID -1 is for moves within the warehouse.
    ItemMoves(HoldingRef holding, int64_t hiredID) : m_TerritoryData(std::move(holding)), m_HiredID(hiredID) {}

    // The moves that are still valid.
    Moves Pending() const;
    bool IsExistHeroItemTransData() const { return !Pending().empty(); }

    // An item has at most one pending move. If the player moves the item back to its original slot, that move is
    // cancelled.
    void TransItemPosition(const ITerritoryHeroItemData& item, GLEnum::ItemStoreType targetStore, int itemCount,
                           int slotID);
    void RemoveHeroTransItemData(int64_t gainedID);
    void ClearHeroTransItemDataList() { m_HeroTransItemDataList.clear(); }
    // Sends the moves, if there are any. `onResult` gets true if the server has accepted the moves, and false if the
    // server has refused them.
    void CheckHeroItemTransData(const Handler<bool>& onResult = {}, Cover cover = Cover::Loading);
    // Sends the moves, and calls `next` after the server has accepted them. If there are no moves, calls `next`
    // immediately. Used before requests that need the items in their new places.
    void SaveThen(const Handler<>& next);

private:
    HoldingRef m_TerritoryData;
    int64_t m_HiredID;
    Moves m_HeroTransItemDataList;
};
