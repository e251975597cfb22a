#include "Project/Popup/Trade/AllTradePopup/AllTradePopup.h"

#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Network/Http/Protocol/Trade.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t MAX_COUNT = 999;
constexpr int64_t MAX_DIA_COUNT = 99'999;
} // namespace

void AllTradePopup::Offer()
{
    HttpNetMgr().AllTradeInfo(Reply<AllTradeInfoCBData>().Then(Ask));
}

void AllTradePopup::Ask(const AllTradeInfoCBData& outlook)
{
    if (outlook.TerritoryTotalCount <= 0 || outlook.AllTradeCount <= 0)
        return GL::Inst().ShowAlertPopup(AllTradeTitle, AllTradeUnableMessage);
    const Ref<AllTradePopup> popup = PopupMgr().ShowPopup<AllTradePopup>();
    popup->m_TerritoryTotalCount = outlook.TerritoryTotalCount;
    popup->m_AllTradeCount = outlook.AllTradeCount;
}

void AllTradePopup::SetCommonFrameUIData()
{
    using StringUtil::GetCountString;
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::AllTradePopup);
    const int64_t price = Tuning().m_AllTradeDiaCount;
    const View view = Contents();
    view.Get<PopupCommonTechProfileUI>("ProfileUI")->SetData(DM::Inst().GetTechData(Tuning().m_AllTradeReqTechType));
    view.SetText("InfoLabel", Words(AllTradeDescription, GetCountString(MAX_COUNT, price)));
    view.SetText("TerrLabel", Words(AllTradeTerritory, GetCountString(MAX_COUNT, m_TerritoryTotalCount)));
    view.SetText("TradeLabel", Words(AllTradeEnableTradeCount, GetCountString(MAX_COUNT, m_AllTradeCount)));
    view.SetText("PriceLabel", Words(AllTradeDiaInfo, GetCountString(MAX_DIA_COUNT, price * m_AllTradeCount)));
    view.OnTap("OK", HANDLER(OnBtnOKClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
}

// If more towns can trade by now, the total price is higher, so the player is asked again.
void AllTradePopup::OnBtnOKClick()
{
    const auto goOn = [this](const AllTradeInfoCBData& outlook)
    {
        if (outlook.AllTradeCount <= m_AllTradeCount)
            return Trade();
        ClosePopup();
        Ask(outlook);
    };
    HttpNetMgr().AllTradeInfo(Reply<AllTradeInfoCBData>().Then({this, goOn}));
}

void AllTradePopup::Trade()
{
    using Result = TerrAllTradeCBData;
    const Handler<> close = HANDLER(ClosePopup);
    HttpNetMgr().TerrAllTrade(
        Reply(&Result::AllTradeResCode)
            .Then(HANDLER(ClosePopup))
            .Alert(Result::ALLTRADE_FAIL_INVALIDTARGET, AllTradeTitle, AllTradeUnableMessage, close)
            .Alert(Result::ALLTRADE_FAIL_RESEARCH, AllTradeTitle, AllTradeFailResearch, close)
            .Alert(Result::ALLTRADE_FAIL_LACKDIA, AllTradeTitle, AllTradeFailLackDia, close)
            .Otherwise([close] { GL::Inst().ShowNoResCodeAlertPopup([close] { close.CallIfAlive(); }); }));
}
