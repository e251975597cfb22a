#include "Project/Popup/Account/CrackInfoPopup/CrackInfoPopupContentsUI.h"

#include "Engine/Core/Random.h"
#include "Engine/Interface/Label.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/ETC/SimpleLogic/SimpleTimer.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr int BUTTON_MARGIN = 50;
constexpr float ICON_GAP = 15;
} // namespace

void CrackInfoPopupContentsUI::OnCreate()
{
    m_PlusLeftTime = App().Single<Random>().RangeInclusive(0, LONGEST_MARGIN);
    m_HasSession = !AccountMgr().LoginID().empty();
    View(Node()).OnTap("ButtonUI", HANDLER(OnExitBtnClick));
    SetTexts();
    Every(SERVER_CHECK_INTERVER, HANDLER(CheckServerStatus));
    // The countdown appears at the timer's first tick, not at once: before the server has sent its time, the countdown
    // could be wrong by hours.
    Every(TIMEUI_UPDATE_INTERVER, HANDLER(UpdateUIData));
    TimeMgr().UpdateServerTime(false);
}

void CrackInfoPopupContentsUI::SetTexts()
{
    const std::string tip = LocalStringMgr().GetPopupTipString(GLEnum::PopupType::CrackInfoPopup, 0);
    Node().Find<Label>("TipUI/TipLabel")->SetText(tip);
    Node().Find<Label>("MessageUI/MsgLabel")->SetText(DisplayText(Caption::CrackInfo));
    const Ref<Label> caption = Node().Find<Label>("ButtonUI/BtnLabel");
    caption->SetText(DisplayText(Caption::CrackExitBtn));
    Node().Find<Widget>("ButtonUI/BGSprite")->SetWidth(caption->Width() + BUTTON_MARGIN);
}

void CrackInfoPopupContentsUI::Every(float seconds, Handler<> handler)
{
    const Ref<SimpleTimer> timer = Node().Add<SimpleTimer>();
    timer->m_Interval = seconds;
    timer->m_Handler = std::move(handler);
}

void CrackInfoPopupContentsUI::OnExitBtnClick()
{
    GL::Inst().ShowQuitConfirmPopup();
}

TimeSpan CrackInfoPopupContentsUI::RemainingTime() const
{
    const double duration = double(m_CommonCBData->DurationTime) + m_PlusLeftTime;
    return TimeMgr().GetRemainTime(m_CommonCBData->StartTime.AddSeconds(duration));
}

void CrackInfoPopupContentsUI::UpdateUIData()
{
    const TimeSpan remaining = std::max(RemainingTime(), TimeSpan());
    const Ref<Label> label = Node().Find<Label>("MessageUI/TimeLabel");
    label->SetText(Words(Caption::CrackWaitTime, StringUtil::TimeInWords(remaining)));
    const Ref<SceneObject> icon = Node().Find("MessageUI/IconSprite");
    icon->SetActive(true);
    icon->SetX(-label->PrintedSize().x / 2 - ICON_GAP);
    if (remaining == TimeSpan() && !m_IsServerCheck)
        CheckServerStatus();
}

void CrackInfoPopupContentsUI::CheckServerStatus()
{
    m_IsServerCheck = true;
    if (m_HasSession)
        HttpNetMgr().CheckSession(HANDLER(CheckSessionCallBack));
    else
        HttpNetMgr().CreateSession(LocalStringMgr().Language(), HANDLER(CheckSessionCallBack));
}

void CrackInfoPopupContentsUI::CheckSessionCallBack(const Ptr<CommonCBData>& cbData)
{
    m_IsServerCheck = false;
    if (!IsAlive() || m_IsClose)
        return;
    switch (cbData->ResCode)
    {
    // EndWait restarts the game. If the version is outdated or the player is banned, the restarted game says so.
    case CommonCBData::SUCCESS:
    case CommonCBData::CLIENT_VERSION:
    case CommonCBData::CODEDATA_VERSION:
    case CommonCBData::BANNED_USER: return EndWait();
    case CommonCBData::MAINTENANCE: return KeepWaiting(cbData);
    case CommonCBData::SESSION_TIMEOUT:
        // The old session has expired, so ask again at once with a new one. If that fails in the same way, the service
        // is down, and the next request waits for the timer.
        if (std::exchange(m_HasSession, false))
            return CheckServerStatus();
    }
    KeepWaiting(m_CommonCBData);
}

void CrackInfoPopupContentsUI::KeepWaiting(const Ptr<CommonCBData>& cbData)
{
    m_CommonCBData = cbData;
    if (RemainingTime() > TimeSpan())
        return;
    const auto longer = MakePtr<CommonCBData>(*cbData);
    longer->StartTime = TimeMgr().ServerTime();
    longer->DurationTime = m_PlusLeftTime + SERVER_RETRY_INTERVER;
    m_CommonCBData = longer;
}

void CrackInfoPopupContentsUI::EndWait()
{
    m_IsClose = true;
    for (const Ref<SimpleTimer>& timer : Node().GetAll<SimpleTimer>())
        timer->SetEnabled(false);
    SceneMgr().Reload(GLEnum::SceneType::LogoScene);
}
