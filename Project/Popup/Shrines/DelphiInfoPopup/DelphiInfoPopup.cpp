#include "Project/Popup/Shrines/DelphiInfoPopup/DelphiInfoPopup.h"

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;
constexpr float FACT_HEIGHT = 42;
constexpr float FACT_MARGINS = 60;

void ShowPrice(const View& button, int price)
{
    button.SetText("PriceLabel", StringUtil::GetCountString(COUNT_MAX_DIA, price));
}

void OfferFor(int price, Message title, Message question, Handler<> onYes)
{
    ConfirmPrice(
        title, question, [price] { return price; }, onYes);
}

// Returns a handler, to be called when the player has agreed to the price. The handler asks the player for a text and
// passes it to `send`. `kept` returns the current text.
Handler<> AskingForText(Caption title, int least, int most, std::function<std::string()> kept,
                        Handler<std::string> send)
{
    const auto ask = [=]
    {
        const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
        input->SetInputTitle(Words(title));
        input->SetMinCharCount(least);
        input->SetMaxCharCount(most);
        input->SetFilterText(Tuning().ChatFilterText());
        input->SetDefaultValue(kept());
        input->SetSender(send, kept);
    };
    return {send.Owner(), ask};
}

Handler<> AskingForMessage(Handler<std::string> send)
{
    const auto kept = []
    {
        const PromotionData& promotion = *CurrTerritory()->m_PromotionData;
        return promotion.IsPromotion() ? promotion.m_KingdomMessage : "";
    };
    return AskingForText(Caption::ShrinePromo, Tuning().m_ShrineMessageMinChar, Tuning().m_ShrineMessageMaxChar, kept,
                         std::move(send));
}

// Handles the reply to a request that changes a text for diamonds.
template <class Result>
Reply<Result> PaidReply(int Result::*code, Handler<> onDone)
{
    return Reply(code)
        .Then(onDone)
        .Invalid({Result::CHANGE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
        .Alert(Result::CHANGE_FAIL_INVALIDINPUT, InvalidInputTitle, InvalidInputMessage)
        .Alert(Result::CHANGE_FAIL_DIAMOND, LackDiamondTitle, LackDiamondMessage);
}

void ShowKingdomFacts(const View& block, const TerritoryData& shrine)
{
    using Icon = GLEnum::PopupIconType;
    const PromotionData& figures = *shrine.m_PromotionData;
    const std::pair<Icon, std::string> facts[] = {
        {Icon::LordName, Words(Caption::KingdomInfoName, Literal(User().m_NickName))},
        {Icon::KingdomAddr, Words(Caption::KingdomInfoAddr, StringUtil::GetKingdomLandAddressString(shrine))},
        {Icon::AbleTerr, Words(Caption::KingdomInfoEmpty, figures.m_EmptyTerrCount)},
        {Icon::CastleDef, Words(Caption::KingdomInfoGarrison, figures.m_OccupyGarrisonCount)},
        {Icon::Terrname, Words(Caption::KingdomInfoSettleLand, figures.m_OccupyTerrCount)},
        {Icon::JoinReq, Words(Caption::KingdomInfoSettleUser, figures.m_OccupyUserCount)}};
    const float column = (GL::Inst().UICameraScreenSize().x - FACT_MARGINS) / 2;
    block.Repeat(
        "Fact", std::size(facts), {column, -FACT_HEIGHT},
        [&](View line, size_t index)
        {
            line.SetSprite("", SNConst::GetPopupIconSpriteName(facts[index].first));
            line.SetText("", facts[index].second);
        },
        2);
}
} // namespace

void DelphiInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    view.Show("HallUI", false);
    view.OnTap("NoticeUI/EditBtn", HANDLER(OnNoticeEditBtnClick));
    view.OnTap("ActionBtn", HANDLER(OnPromoActionBtnClick));
    view.OnTap("PromoUI/EditBtn", HANDLER(OnPromoEditBtnClick));
    view.OnTap("CancelBtn", {this, [this] {
                                 Confirm(ShrinePromoCancelConfirmTitle, ShrinePromoCancelConfirmMessage,
                                         HANDLER(CancelPromotion));
                             }});
    ShowPrice(view.At("NoticeUI/EditBtn"), Tuning().m_ShrineNoticeDiaCount);
    ShowPrice(view.At("PromoUI/EditBtn"), Tuning().m_ShrineMessageChangeDiaCount);
    DrawNotice();
    // The notice may change when the holding is loaded again. `HeroDataUpdatedCallBack` is raised soon after that.
    Holding().HeroDataUpdatedCallBack.Add(HANDLER(DrawNotice));
}

void DelphiInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const View view = m_PopupPanelObj;
    view.Show("NoticeUI", Tab(tabIndex) == Tab::Notice);
    view.Show("PromoTab", false);
    if (Tab(tabIndex) == Tab::Promotion)
        m_IsPromoDataLoad ? ShowPromoTab() : ReqShrineMessageInfo();
}

Handler<> DelphiInfoPopup::Succeeding(Message toast)
{
    return {this, [this, toast]
            {
                DrawNotice();
                DrawPromotion();
                GL::Inst().ShowInstantMessage(toast);
            }};
}

// ---- The shrine's notice

void DelphiInfoPopup::DrawNotice()
{
    View(m_PopupPanelObj).SetText("NoticeLabel", LiteralLines(Holding().m_KingdomNotice));
}

void DelphiInfoPopup::OnNoticeEditBtnClick()
{
    const ManageInfoData& tuning = Tuning();
    OfferFor(tuning.m_ShrineNoticeDiaCount, ShrineNoticeConfirmTitle, ShrineNoticeConfirmMessage,
             AskingForText(
                 Caption::ShrineNotice, tuning.m_ShrineNoticeMinChar, tuning.m_ShrineNoticeMaxChar,
                 [] { return CurrTerritory()->m_KingdomNotice; }, HANDLER(SendNotice)));
}

void DelphiInfoPopup::SendNotice(const std::string& notice)
{
    HttpNetMgr().SetShrineNotice(
        notice, PaidReply(&SetShrineNoticeCBData::ChangeResCode, Succeeding(ShrineNoticeSuccessMessage)));
}

// ---- The shrine's advertising message

const PromotionData& DelphiInfoPopup::Promotion() const
{
    return *Holding().m_PromotionData;
}

void DelphiInfoPopup::ReqShrineMessageInfo()
{
    HttpNetMgr().ShrineMessageInfo(Reply().Then(HANDLER(ShowPromoTab)).Failed(HANDLER(ClosePopup)));
}

void DelphiInfoPopup::ShowPromoTab()
{
    m_IsPromoDataLoad = true;
    const View view = View(m_PopupPanelObj).At("PromoTab");
    view.Show("", true);
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(Holding().GetLordHero());
    ShowKingdomFacts(view.At("InfoUI"), Holding());
    DrawPromotion();
}

// A promotion that expires while it is shown isn't redrawn. The server then refuses to change or extend it.
void DelphiInfoPopup::DrawPromotion()
{
    const PromotionData& promotion = Promotion();
    const bool isRunning = promotion.IsPromotion();
    const View view = View(m_PopupPanelObj).At("PromoTab");
    view.SetText("MessageLabel", Literal(promotion.m_KingdomMessage));
    view.SetText("ActionBtn/Label", isRunning ? Caption::ShrinePromoExtend : Caption::ShrinePromoStart);
    view.SetSprite("ActionBtn", SNConst::GetPromoActSpriteName(!isRunning));
    ShowPrice(view.At("ActionBtn"),
              isRunning ? Tuning().m_ShrineMessageDelayDiaCount : Tuning().m_ShrineMessageDiaCount);
    view.Show("EditBtn", isRunning);
    view.Show("Running", isRunning);
    if (isRunning)
        view.Get<CountdownUI>("ProgressBar")->Start(promotion.m_PromotionStartTime, promotion.m_DurationTime);
}

void DelphiInfoPopup::OnPromoActionBtnClick()
{
    if (Promotion().IsPromotion())
        OfferFor(Tuning().m_ShrineMessageDelayDiaCount, ShrinePromoExtensionConfirmTitle,
                 ShrinePromoExtensionConfirmMessage, HANDLER(ExtendPromotion));
    else
        OfferFor(Tuning().m_ShrineMessageDiaCount, ShrinePromoConfirmTitle, ShrinePromoConfirmMessage,
                 AskingForMessage(HANDLER(StartPromotion)));
}

void DelphiInfoPopup::OnPromoEditBtnClick()
{
    OfferFor(Tuning().m_ShrineMessageChangeDiaCount, ShrinePromoEditConfirmTitle, ShrinePromoEditConfirmMessage,
             AskingForMessage(HANDLER(EditPromotion)));
}

void DelphiInfoPopup::StartPromotion(const std::string& message)
{
    using Result = SetShrineMessageCBData;
    HttpNetMgr().SetShrineMessage(message, PaidReply(&Result::ChangeResCode, Succeeding(ShrinePromoSuccessMessage))
                                               .Alert(Result::CHANGE_FAIL_ALREADY, ShrinePromoConfirmTitle,
                                                      ShrinePromoAlreadyMessage, HANDLER(ReqShrineMessageInfo))
                                               .Failed(HANDLER(ReqShrineMessageInfo)));
}

void DelphiInfoPopup::EditPromotion(const std::string& message)
{
    using Result = ShrineMessageChangeCBData;
    HttpNetMgr().ShrineMessageChange(message,
                                     PaidReply(&Result::ChangeResCode, Succeeding(ShrinePromoEditSuccessMessage))
                                         .Alert(Result::CHANGE_FAIL_NODATA, ShrinePromoEditConfirmTitle,
                                                ShrinePromoEditFailMessage, HANDLER(ReqShrineMessageInfo))
                                         .Failed(HANDLER(ReqShrineMessageInfo)));
}

void DelphiInfoPopup::ExtendPromotion()
{
    using Result = ShrineMessageDelayCBData;
    HttpNetMgr().ShrineMessageDelay(Reply(&Result::DelayResCode)
                                        .Then(Succeeding(ShrinePromoExtensionSuccessMessage))
                                        .Invalid({Result::DELAY_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
                                        .Alert(Result::DELAY_FAIL_DIAMOND, LackDiamondTitle, LackDiamondMessage)
                                        .Alert(Result::DELAY_FAIL_INVALIDINPUT, ShrinePromoExtensionConfirmTitle,
                                               ShrinePromoEditFailMessage, HANDLER(ReqShrineMessageInfo))
                                        .Failed(HANDLER(ReqShrineMessageInfo)));
}

void DelphiInfoPopup::CancelPromotion()
{
    using Result = ShrineMessageDeleteCBData;
    HttpNetMgr().ShrineMessageDelete(Reply(&Result::DeleteResCode)
                                         .Then(Succeeding(ShrinePromoCancelSuccessMessage))
                                         .Invalid({Result::DELETE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
                                         .Failed(HANDLER(ReqShrineMessageInfo)));
}
