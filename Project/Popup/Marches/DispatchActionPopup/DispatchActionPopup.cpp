#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"

#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;
using GLEnum::KingdomActionType;

namespace
{
void PlaySoundOf(KingdomActionType action)
{
    GL::Inst().PlayKingdomActionSound(action, {});
}
} // namespace

void DispatchActionPopup::InitScripts()
{
    const View view = Contents();
    const Ref<PopupCommonHeroProfileUI> portrait = view.Get<PopupCommonHeroProfileUI>("ProfileUI");
    if (m_ActionData)
    {
        const std::string& lord = m_ActionData->m_StartLandData->m_UserNickName;
        const KingdomLandData& target = *m_ActionData->m_TargetLandData;
        portrait->SetForeign(m_ActionData->m_MasterHeroData, lord);
        view.SetText("MsgLabel",
                     Words(DispatchMessage, Literal(lord), Literal(target.LandNameForUI()), target.AddrString()));
    }
    else
    {
        const std::string& lord = m_DispatchHeroData->m_LandData->m_UserNickName;
        const TerritoryData& holding = *CurrTerritory();
        portrait->SetForeign(m_DispatchHeroData->TerritoryHeroData(), lord);
        view.SetText("MsgLabel",
                     Words(Dispatch2Message, Literal(lord), Literal(holding.Name()),
                           StringUtil::GetKingdomLandAddressString(holding.m_WorldAddress, holding.m_KingdomAddress,
                                                                   int(holding.m_KingdomLandID))));
    }

    const Caption withdraw = m_ActionData ? Caption::DispatchReturnRequest : Caption::DispatchBack;
    const Message question = m_ActionData ? DispatchReturnMessage : DispatchReturn2Message;
    view.SetText("Return", withdraw);
    view.OnTap("Return", {this, [=, this] { Confirm(withdraw, question, HANDLER(SendBack)); }});
    view.OnTap("Capture", HANDLER(OnCaptureBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    Mini2FramePopupBase::InitScripts();
}

void DispatchActionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::DispatchActionPopup);
}

int64_t DispatchActionPopup::ActionID() const
{
    return m_ActionData ? m_ActionData->m_ActionID : -1;
}

// The hired IDs of this popup's heroes, the commander first. Empty while the heroes are still on their way.
std::vector<int64_t> DispatchActionPopup::GuestIDs() const
{
    if (m_ActionData)
        return {};
    return m_DispatchHeroData->IsCorps() ? CurrTerritory()->GetDispatchCorpsHiredIDList(m_DispatchHeroData->m_CorpsID)
                                         : std::vector{m_DispatchHeroData->m_HiredID};
}

// ---- Sending heroes back

void DispatchActionPopup::SendBack()
{
    const Handler<> close = HANDLER(ClosePopup);
    const auto done = [close]
    {
        PlaySoundOf(KingdomActionType::DispatchBack);
        close.CallIfAlive();
    };
    // The heroes may have arrived since this popup was opened.
    if (m_ActionData && !AllMarches().FindEnemyData(ActionID()))
        return TellInvalidTarget(close);
    if (m_ActionData)
        return HttpNetMgr().KingdomActionBack(ActionID(), Reply().Then(done));

    const auto march = MakePtr<KingdomActionReqData>();
    march->m_ActionType = KingdomActionType::DispatchBack;
    march->SetStartTerritory(CurrTerritory());
    for (const Hero& guest : CurrTerritory()->GetHeroData(GuestIDs()))
        march->RegisterCorpsHero(guest);
    march->ClearHeroCollaboHeroList();
    using Result = KingdomActionStartCBData;
    HttpNetMgr().KingdomActionStart(
        march,
        Reply(&Result::ActionResCode)
            .Then(done)
            .Alert(Result::ACTION_FAIL_RESCOUNT, CantActionLackResourcesTitle, CantActionLackResourcesMessage, close)
            .Alert(Result::ACTION_FAIL_CONVOYCOUNT, CantActionLackConvoyTitle, CantActionLackConvoyMessage, close)
            .Alert(Result::ACTION_FAIL_ABNORMAL, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage, close)
            // For any other code, close without an alert, since the heroes may have left already.
            .Otherwise(close));
}

// ---- Capturing heroes

void DispatchActionPopup::OnCaptureBtnClick()
{
    using Result = DispatchedHeroCaptureInfoCBData;
    HttpNetMgr().DispatchedHeroCaptureInfo(ActionID(), m_ActionData ? -1 : m_DispatchHeroData->m_HiredID,
                                           Reply(&Result::InfoResCode)
                                               .Then(HANDLER(OfferCapture))
                                               .Invalid({Result::INFO_FAIL_INVALID}, HANDLER(ClosePopup)));
}

void DispatchActionPopup::OfferCapture(const DispatchedHeroCaptureInfoCBData& odds)
{
    Confirm(Caption::DispatchHeroCapture,
            Words(DispatchCatchNewMessage, StringUtil::GetPercentString(odds.CaptureProbability, 2, false, false),
                  StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(odds.CapturePeriod)),
                  StringUtil::GetPercentString(Tuning().m_HeroCaptureUnitRedRate, 0, false, false)),
            HANDLER(Capture));
}

void DispatchActionPopup::Capture()
{
    HttpNetMgr().DispatchedHeroCapture(
        ActionID(), GuestIDs(),
        Reply<DispatchedHeroCaptureCBData>().Then(HANDLER(OnCaptureEnded)).Failed(HANDLER(ClosePopup)));
}

void DispatchActionPopup::OnCaptureEnded(const DispatchedHeroCaptureCBData& result)
{
    PlaySoundOf(KingdomActionType::Capture);
    const int code = result.CaptureResCode;
    if (code == result.CAPTURE_FAIL_INVALID)
        return TellInvalidTarget(HANDLER(ClosePopup));
    if (code != result.CAPTURE_SUCCESS && code != result.CAPTURE_FAIL)
        return GL::Inst().ShowNoResCodeAlertPopup(HANDLER(ClosePopup));
    GL::Inst().ShowInstantMessage(code == result.CAPTURE_SUCCESS ? DispatchCaptureSuccessMessage
                                                                 : DispatchCaptureFailMessage);
    ClosePopup();
}
