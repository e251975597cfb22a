#include "Project/Data/Territory/ItemMoves.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Network/Http/Protocol/Items.h"

ItemMoves::Moves ItemMoves::Pending() const
{
    const Ptr<TerritoryHeroData> hero = m_TerritoryData->GetHeroData(m_HiredID);
    if (!hero && m_HiredID != -1)
        return {};
    Moves pending = m_HeroTransItemDataList;
    const auto isVoid = [&](const Ptr<HeroTransItemData>& move)
    { return !m_TerritoryData->GetCurrectHeroItemData(hero.Get(), move->m_TransStoreType, move->m_ItemGainedID); };
    std::erase_if(pending, isVoid);
    return pending;
}

void ItemMoves::TransItemPosition(const ITerritoryHeroItemData& item, GLEnum::ItemStoreType targetStore, int itemCount,
                                  int slotID)
{
    RemoveHeroTransItemData(item.m_ItemGainedID);
    item.m_CurItemStoreType = targetStore;
    if (targetStore == item.m_ItemStoreType && slotID == item.m_SlotID)
        return;
    m_HeroTransItemDataList.push_back(MakePtr<HeroTransItemData>(
        HeroTransItemData{targetStore, slotID, item.m_ItemStoreType, item.m_SlotID, item.m_ItemGainedID, itemCount}));
    m_HeroTransItemDataList = Sorted(std::move(m_HeroTransItemDataList));
}

void ItemMoves::RemoveHeroTransItemData(int64_t gainedID)
{
    std::erase_if(m_HeroTransItemDataList, [gainedID](const auto& move) { return move->m_ItemGainedID == gainedID; });
}

void ItemMoves::CheckHeroItemTransData(const Handler<bool>& onResult, Cover cover)
{
    // The list may still contain moves whose items are gone. Clear the list, or these moves would be sent if the items
    // came back.
    if (!IsExistHeroItemTransData())
        return ClearHeroTransItemDataList();

    using Result = HeroItemTransferCBData;
    static constexpr std::pair<Result::Code, Message> REFUSALS[] = {
        {Result::TRANSFER_FAIL_LORD, Message::ItemTransFailLord},
        {Result::TRANSFER_FAIL_INVALIDHERO, Message::ItemTransFailInvalidHero},
        {Result::TRANSFER_FAIL_INVALIDSLOT, Message::ItemTransFailInvalidSlot},
        {Result::TRANSFER_FAIL_INVALIDSTORAGE, Message::ItemTransFailLackSpace},
        {Result::TRANSFER_FAIL_INVALIDITEMCNT, Message::ItemTransFailInvaidCount},
        {Result::TRANSFER_FAIL_INVALIDTARGET, Message::ItemTransFailSamePosition}};

    const auto tell = [onResult](bool ok) { return [onResult, ok] { onResult.CallIfAlive(ok); }; };
    // Cancel the moves if the request has failed. Otherwise the game would go on showing moves that the server may not
    // have made.
    const auto takeBack = [holding = m_TerritoryData, hiredID = m_HiredID]
    {
        if (!holding || !holding->MovesOf(hiredID).IsExistHeroItemTransData())
            return;
        holding->MovesOf(hiredID).ClearHeroTransItemDataList();
        holding->HeroItemDataUpdatedCallBack.Raise();
    };
    Reply reply(&Result::TransResCode);
    reply.Then(tell(true)).Failed(takeBack).Behind(cover);
    for (const auto& [code, message] : REFUSALS)
        reply.Alert(code, Message::ItemTransFailTitle, message, tell(false));

    const TerritoryData& holding = *m_TerritoryData;
    const Ptr<TerritoryHeroData> hero = holding.GetHeroData(m_HiredID);
    HttpNetMgr().HeroItemTransfer(m_HiredID, holding.GetStorageItemInfoList(hero.Get()),
                                  hero ? holding.GetEquipItemInfoList(*hero) : TerritoryData::ItemLayout(),
                                  hero ? holding.GetInvenItemInfoList(*hero) : TerritoryData::ItemLayout(), reply);
}

void ItemMoves::SaveThen(const Handler<>& next)
{
    if (!IsExistHeroItemTransData())
        return next();
    CheckHeroItemTransData({next.Owner(), [next](bool areSaved)
                            {
                                if (areSaved)
                                    next();
                            }});
}
