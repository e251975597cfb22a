#pragma once
// The results of the requests about the trade with a holding's neighbours.

#include "Project/Network/Http/CommonCBData.h"

// The result of a trade. `TradeGoldCount` is 0 if the server has refused the trade.
struct TradeDealCBData : CommonCBData
{
    int TradeResCode = 0;
    double TradeGoldCount = 0;
};

struct RequestTradeCBData : TradeDealCBData
{
    enum Code : int
    {
        TRADE_SUCCESS = 0,
        TRADE_FAIL_INVALIDTARGET = 1,
        TRADE_FAIL_INVALIDKINGDOM = 2, // the town isn't a neighbour
        TRADE_FAIL_ALREADY = 3,
        TRADE_FAIL_GOODSCOUNT = 4
    };
};

struct ReceiveTradeCBData : TradeDealCBData
{
    enum Code : int
    {
        TRADE_SUCCESS = 0,
        TRADE_FAIL_INVALIDTARGET = 1,
        TRADE_FAIL_INVALIDKINGDOM = 2,
        TRADE_FAIL_ALREADY = 3
    };
};

struct QuickSaleTradeCBData : TradeDealCBData
{
    enum Code : int
    {
        TRADE_SUCCESS = 0,
        TRADE_FAIL_INVALIDTARGET = 1,
        TRADE_FAIL_INVALIDKINGDOM = 2,
        TRADE_FAIL_ALREADY = 3,
        TRADE_FAIL_INVALIDTIME = 4 // too soon after the caravan was sent
    };
};

struct ImmediateTradeCBData : CommonCBData
{
    enum Code : int
    {
        TRADE_SUCCESS = 0,
        TRADE_FAIL_DIACOUNT = 1,
        TRADE_FAIL_INVALIDTARGET = 2
    };

    int TradeResCode = 0;
};

struct CancelTradeCBData : CommonCBData
{
    enum Code : int
    {
        CANCEL_SUCCESS = 0,
        CANCEL_FAIL_INVALIDTARGET = 1,
        CANCEL_FAIL_INVALIDKINGDOM = 2,
        CANCEL_FAIL_ALREADY = 3
    };

    int CancelResCode = 0;
};

struct TradePromotionListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t TradePromotionCount = 0;
};

struct CollectTradeGoldCountCBData : CommonCBData
{
    enum Code : int
    {
        COLLECT_SUCCESS = 0,
        COLLECT_FAIL_NOBUILDING = 1,
        COLLECT_FAIL_INVALIDGOLD = 2
    };

    int CollectResCode = 0;
    int64_t CollectGoldCount = 0; // copied from the request
};

struct TerrAllTradeCBData : CommonCBData
{
    enum Code : int
    {
        ALLTRADE_SUCCESS = 0,
        ALLTRADE_FAIL_INVALIDTARGET = 1, // no town can trade now
        ALLTRADE_FAIL_RESEARCH = 2,
        ALLTRADE_FAIL_LACKDIA = 3
    };

    int AllTradeResCode = 0;
};
