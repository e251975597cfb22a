// A refused trade still brings the caravans and the purse as the server has them.

#include "Project/Network/Http/Protocol/Trade.h"

#include "Project/Data/Territory/TerritoryDataExtractor.h"
#include "Project/Data/UserInfoData.h"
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

// What a caravan earns is announced after the new list for one that sets out, and before it for one that arrives.
void ReadDeal(const Json& reply, TradeDealCBData& result, bool setsOut)
{
    result.TradeResCode = reply.GetInt("TradeResCode");
    const bool isDone = result.TradeResCode == result.TRADE_SUCCESS;
    if (isDone)
    {
        result.TradeGoldCount = reply.GetDouble("TradeGoldCount");
        result.TradePreferPoint = reply.GetInt("PreferPoint");
    }
    ReadWhole(
        [&](UserInfoData&, Holding holding)
        {
            if (isDone && !setsOut)
                AddEarnings(holding, reply);
            ReadCaravans(holding, reply);
            if (isDone && setsOut)
                AddEarnings(holding, reply);
        });
}
} // namespace

// ---- Lists

void HttpNetworkManager::TerritoryNeighborList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_NEIGHBOR_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&) { DM::Inst().TerritoryDataExtractor().ExtractNeighborDataList(reply); });
}

void HttpNetworkManager::TerritoryTradeList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_TRADE_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractNeighborTradeDataList(reply); });
}

void HttpNetworkManager::TerrTradeStatusList(NetCallBack callBack)
{
    Send(HeaderIDs::TERR_TRADE_STATUS_LIST, {}, callBack,
         [](const Json& reply, CommonCBData&)
         { DM::Inst().TerritoryDataExtractor().ExtractTradeStatusDataList(reply); });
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

// ---- Caravans

void HttpNetworkManager::RequestTrade(int64_t receivingTerritoryID, NetCallBack callBack)
{
    Send(HeaderIDs::REQUEST_TRADE, {{"RTerritoryID", receivingTerritoryID}}, callBack,
         [](const Json& reply, RequestTradeCBData& result) { ReadDeal(reply, result, true); });
}

void HttpNetworkManager::ReceiveTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::RECEIVE_TRADE, {{"TradeID", tradeID}}, callBack,
         [](const Json& reply, ReceiveTradeCBData& result) { ReadDeal(reply, result, false); });
}

void HttpNetworkManager::QuickSaleTrade(int64_t tradeID, NetCallBack callBack)
{
    Send(HeaderIDs::QUICKSALE_TRADE, {{"TradeID", tradeID}}, callBack,
         [](const Json& reply, QuickSaleTradeCBData& result) { ReadDeal(reply, result, false); });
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
         [](const Json& reply, CancelTradeCBData& result)
         {
             result.CancelResCode = reply.GetInt("CancelResCode");
             if (result.CancelResCode == result.CANCEL_SUCCESS)
                 result.TradePreferPoint = reply.GetInt("PreferPoint");
             DM::Inst().TerritoryDataExtractor().ExtractNeighborTradeDataList(reply);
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
         });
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
