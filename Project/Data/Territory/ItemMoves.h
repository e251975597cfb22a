#pragma once

#include "Project/Data/Item/ItemEntries.h"
#include "Project/Data/Territory/HoldingRef.h"
#include "Project/Global/Reply.h"

// The item moves that the player has made on one hero's card or in the warehouse, but that the server hasn't carried
// out yet.
class ItemMoves
{
public:
    using Moves = std::vector<Ptr<HeroTransItemData>>;

    // `hiredID` is the ID of the hired hero, or -1 for moves within the warehouse.
    ItemMoves(HoldingRef holding, int64_t hiredID) : m_TerritoryData(std::move(holding)), m_HiredID(hiredID) {}

    // The moves that the server hasn't carried out yet. Leaves out a move if the server no longer has the item in its
    // old store.
    Moves Pending() const;
    bool IsExistHeroItemTransData() const { return !Pending().empty(); }

    // An item has at most one pending move. If the player moves the item back to its original slot, that move is
    // cancelled.
    void TransItemPosition(const ITerritoryHeroItemData& item, GLEnum::ItemStoreType targetStore, int itemCount,
                           int slotID);
    void RemoveHeroTransItemData(int64_t gainedID);
    void ClearHeroTransItemDataList() { m_HeroTransItemDataList.clear(); }
    // Sends the moves. `onResult` gets true if the server has accepted them, and false if it has refused them. If there
    // are no moves, `onResult` isn't called.
    void CheckHeroItemTransData(const Handler<bool>& onResult = {}, Cover cover = Cover::Loading);
    // Sends the moves, and calls `next` after the server has accepted them. If there are no moves, calls `next`
    // immediately. Used before requests that need the items in their new places.
    void SaveThen(const Handler<>& next);

private:
    HoldingRef m_TerritoryData;
    int64_t m_HiredID;
    Moves m_HeroTransItemDataList;
};
