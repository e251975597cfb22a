// The requests about trade. Even if a trade is refused, the reply contains the caravans and the resources as the server
// has them.

#include "Project/Network/Http/Protocol/Trade.h"

#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Network/Http/Protocol/Family.h"
#include "Project/Network/Http/Protocol/ReadWhole.h"

using Holding = const TerritoryDataExtractor&;

namespace
{
void ReadCaravans(Holding holding, const Json& reply)
{
    holding.ExtractNeighborTradeDataList(reply);
    holding.ExtractResourceData(reply);
}

void AddEarnings(Holding holding, const Json& reply)
{
    holding.CalculatorTotalTradeGoldData(reply);
    holding.TerritoryBuildingStatusChanged();
}

// The ID of the holding at the other end of a caravan's route, or -1.
int64_t PartnerOf(int64_t tradeID)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    const Ptr<TradeData> caravan = holding ? holding->GetNeighborTradeData(tradeID) : nullptr;
    if (!caravan)
        return -1;
    return caravan->m_STerritoryID == holding->m_TerritoryID ? caravan->m_RTerritoryID : caravan->m_STerritoryID;
}

void SetPreferPoint(int64_t neighborID, int points)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (const Edit<NeighborLandData> neighbor = holding ? holding->m_NeighborLandDataDict.Get(neighborID) : nullptr)
        neighbor->m_PreferPoint = points;
}

// `setsOut`: whether the request has sent the caravan out. If so, views that redraw when the gold is added already find
// the new caravan.
void ReadDeal(const Json& reply, TradeDealCBData& result, int64_t partnerID, bool setsOut)
{
    result.TradeResCode = reply.GetInt("TradeResCode");
    const bool isDone = result.TradeResCode == 0;
    const int points = isDone ? reply.GetInt("PreferPoint") : 0;
    if (isDone)
        result.TradeGoldCount = reply.GetDouble("TradeGoldCount");
    ReadWhole(
        [&](UserInfoData&, Holding holding)
        {
            if (isDone && !setsOut)
                AddEarnings(holding, reply);
            ReadCaravans(holding, reply);
            if (isDone && setsOut)
                AddEarnings(holding, reply);
        });
    if (isDone)
        SetPreferPoint(partnerID, points);
}
} // namespace

// ---- Lists of neighbours and caravans

void HttpNetworkManager::TerritoryNeighborList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_NEIGHBOR_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { DM::Inst().TerritoryDataExtractor().ExtractNeighborDataList(reply); },
         {.role = Role::News});
}

void HttpNetworkManager::TerritoryTradeList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_TRADE_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractNeighborTradeDataList(reply); },
         {.role = Role::News});
}

void HttpNetworkManager::TerrTradeStatusList(NetCallBack callBack)
{
    Send(HeaderIDs::TERR_TRADE_STATUS_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractTradeStatusDataList(reply); },
         {.role = Role::News});
}

void HttpNetworkManager::TradePromotionList(int64_t index, NetCallBack callBack)
{
    Send(HeaderIDs::TRADE_PROMOTION_LIST, {{"PageIndex", index}}, callBack,
         [index](const Json& reply, TradePromotionListCBData& result)
         {
             result.CountPerPage = reply.GetInt("CountPerPage");
             result.TradePromotionCount = reply.GetLong("TradePromotionCount");
             DM::Inst().TerritoryDataExtractor().ExtractTradePromotionDataList(index, reply);
         });
}

// ---- Sending and receiving caravans, and collecting their gold

void HttpNetworkManager::RequestTrade(int64_t receivingTerritoryID, NetCallBack callBack)
{
    Send(HeaderIDs::REQUEST_TRADE, {{"RTerritoryID", receivingTerritoryID}}, callBack,
         [=](const Json& reply, RequestTradeCBData& result) { ReadDeal(reply, result, receivingTerritoryID, true); },
         {.deeds = {QuestEndType::TradeCount}});
}

void HttpNetworkManager::ReceiveTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::RECEIVE_TRADE, {{"TradeID", tradeID}}, callBack,
         [partnerID = PartnerOf(tradeID)](const Json& reply, ReceiveTradeCBData& result)
         { ReadDeal(reply, result, partnerID, false); },
         {.deeds = {QuestEndType::TradeCount}});
}

void HttpNetworkManager::QuickSaleTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::QUICKSALE_TRADE, {{"TradeID", tradeID}}, callBack,
         [partnerID = PartnerOf(tradeID)](const Json& reply, QuickSaleTradeCBData& result)
         { ReadDeal(reply, result, partnerID, false); });
}

void HttpNetworkManager::ImmediateTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::IMMEDIATE_TRADE, {{"TradeID", tradeID}}, callBack,
         [](const Json& reply, ImmediateTradeCBData& result)
         {
             result.TradeResCode = reply.GetInt("TradeResCode");
             ReadWhole(
                 [&](UserInfoData& user, Holding holding)
                 {
                     user.ExtractDiaCount(reply);
                     holding.ExtractNeighborTradeDataList(reply);
                 });
         });
}

void HttpNetworkManager::CancelTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::CANCEL_TRADE, {{"TradeID", tradeID}}, callBack,
         [partnerID = PartnerOf(tradeID)](const Json& reply, CancelTradeCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             const bool isDone = result.CancelResCode == result.CANCEL_SUCCESS;
             const int points = isDone ? reply.GetInt("PreferPoint") : 0;
             DM::Inst().TerritoryDataExtractor().ExtractNeighborTradeDataList(reply);
             if (isDone)
                 SetPreferPoint(partnerID, points);
         });
}

void HttpNetworkManager::TerrAllTrade(NetCallBack callBack)
{
    Send(HeaderIDs::TERR_ALL_TRADE, {}, callBack,
         [](const Json& reply, TerrAllTradeCBData& result)
         {
             result.AllTradeResCode = reply.GetInt("AllTradeResCode");
             ReadWhole(
                 [&](UserInfoData& user, Holding holding)
                 {
                     if (result.AllTradeResCode == result.ALLTRADE_SUCCESS)
                     {
                         holding.ExtractTotalTradeGoldCountData(reply);
                         holding.TerritoryBuildingStatusChanged();
                     }
                     user.ExtractDiaCount(reply);
                     holding.ExtractNeighborPreferDataList(reply);
                     ReadCaravans(holding, reply);
                 });
         },
         {.deeds = {QuestEndType::TradeCount}});
}

void HttpNetworkManager::CollectTradeGoldCount(int64_t tradeGoldCount, NetCallBack callBack)
{
    Send(HeaderIDs::COLLECT_TRADE_GOLD_COUNT, {{"TradeGoldCount", tradeGoldCount}}, callBack,
         [tradeGoldCount](const Json& reply, CollectTradeGoldCountCBData& result)
         {
             result.CollectResCode = reply.GetInt("CollectResCode");
             result.CollectGoldCount = tradeGoldCount;
             ReadWhole(
                 [&](UserInfoData&, Holding holding)
                 {
                     holding.ExtractResourceData(reply);
                     holding.ExtractTotalTradeGoldCountData(reply);
                     if (result.CollectResCode == result.COLLECT_SUCCESS)
                         holding.TerritoryBuildingStatusChanged();
                 });
         });
}
