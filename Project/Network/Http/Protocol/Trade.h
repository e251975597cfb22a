#pragma once
// The results of the requests about the trade with a holding's neighbours.

#include "Project/Network/Http/CommonCBData.h"

// The result of a trade. `TradeGoldCount` is 0 if the server has refused the trade.
struct TradeDealCBData : CommonCBData
{
    static constexpr int TRADE_SUCCESS = 0;
    static constexpr int TRADE_FAIL_INVALIDTARGET = 1;
    static constexpr int TRADE_FAIL_INVALIDKINGDOM = 2;
    static constexpr int TRADE_FAIL_ALREADY = 3;

    int TradeResCode = 0;
    double TradeGoldCount = 0;
};

struct RequestTradeCBData : TradeDealCBData
{
    static constexpr int TRADE_FAIL_GOODSCOUNT = 4;
};

struct ReceiveTradeCBData : TradeDealCBData
{
};

struct QuickSaleTradeCBData : TradeDealCBData
{
    static constexpr int TRADE_FAIL_INVALIDTIME = 4;
};

struct ImmediateTradeCBData : CommonCBData
{
    static constexpr int TRADE_SUCCESS = 0;
    static constexpr int TRADE_FAIL_DIACOUNT = 1;
    static constexpr int TRADE_FAIL_INVALIDTARGET = 2;

    int TradeResCode = 0;
};

struct CancelTradeCBData : CommonCBData
{
    static constexpr int CANCEL_SUCCESS = 0;
    static constexpr int CANCEL_FAIL_INVALIDTARGET = 1;
    static constexpr int CANCEL_FAIL_INVALIDKINGDOM = 2;
    static constexpr int CANCEL_FAIL_ALREADY = 3;

    int CancelResCode = 0;
};

struct TradePromotionListCBData : CommonCBData
{
    int CountPerPage = 0;
    int64_t TradePromotionCount = 0;
};

struct CollectTradeGoldCountCBData : CommonCBData
{
    static constexpr int COLLECT_SUCCESS = 0;
    static constexpr int COLLECT_FAIL_NOBUILDING = 1;
    static constexpr int COLLECT_FAIL_INVALIDGOLD = 2;

    int CollectResCode = 0;
    int64_t CollectGoldCount = 0; // copied from the request
};

struct TerrAllTradeCBData : CommonCBData
{
    static constexpr int ALLTRADE_SUCCESS = 0;
    static constexpr int ALLTRADE_FAIL_INVALIDTARGET = 1;
    static constexpr int ALLTRADE_FAIL_RESEARCH = 2;
    static constexpr int ALLTRADE_FAIL_LACKDIA = 3;

    int AllTradeResCode = 0;
};
