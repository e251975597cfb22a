#include "Project/Global/GL.h"
#include "Engine/Data/Settings.h"
#include "Engine/Device/Links.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"
#include "Project/Popup/Dialogs/LoadingPopup/LoadingPopup.h"
#include "Project/Popup/Dialogs/LoadingPopup/QLoadingPopup.h"

using GLEnum::SceneType;

namespace
{
constexpr float RESTART_SECONDS = 10;

const AtLaunch TELL_OF_FULL_STORAGE(
    []
    {
        App().Single<Settings>().SaveFailed.Add(
            [] { GL::Inst().ShowAlertPopup(Message::CantSaveTitle, Message::CantSaveMessage); });
    });
} // namespace

// ---- Showing server errors

bool GL::CheckNTCommonCBData(const Ptr<CommonCBData>& cbData)
{
    return CheckNTCommonCBData(cbData, CallBackDict());
}

bool GL::CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, CallBack failCallBack)
{
    return CheckNTCommonCBData(cbData, CallBackDict{{CommonCBData::FAIL, std::move(failCallBack)}});
}

bool GL::CheckNTCommonCBData(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict)
{
    if (cbData->ResCode == CommonCBData::SUCCESS)
        return true;
    ShowNTErrorAlertPopup(cbData, callBackDict);
    return false;
}

void GL::ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, CallBack failCallBack)
{
    ShowNTErrorAlertPopup(cbData, CallBackDict{{CommonCBData::FAIL, std::move(failCallBack)}});
}

void GL::ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict, Handler<> staying)
{
    const auto action = [this](void (GL::*operation)()) { return [this, operation](bool) { (this->*operation)(); }; };
    if (callBackDict.contains(cbData->ResCode))
        return ShowErrorAlert(*cbData, callBackDict.at(cbData->ResCode));

    switch (cbData->ResCode)
    {
    case CommonCBData::NT_ALREADY: return staying.CallIfAlive();
    case CommonCBData::SESSION_TIMEOUT:
        return ShowErrorAlert(*cbData, action(&GL::DefaultSessionTimeoutCallBack), RESTART_SECONDS);
    case CommonCBData::CODEDATA_VERSION:
        return ShowErrorAlert(*cbData, action(&GL::DefaultCTVersionErrorCallBack), RESTART_SECONDS);
    case CommonCBData::CLIENT_VERSION:
        m_MarketURL = cbData->MarketURL;
        return ShowErrorAlert(*cbData, action(&GL::DefaultCLVersionErrorCallBack));
    case CommonCBData::BANNED_USER: return ShowErrorAlert(*cbData, action(&GL::DefaultBannedUserErrorCallBack));
    case CommonCBData::UNDEFINED_PROTOCOL:
        HideLoadingPopup();
        // This reply seldom contains the address of the store's page. If it doesn't, keep the address that was received
        // at sign-in.
        if (!cbData->MarketURL.empty())
            m_MarketURL = cbData->MarketURL;
        return ShowConfirmPopup(Message::NTMSG_ErrorTitle, Message::NTMSG_ErrorClientVersionConfirm,
                                [=, this](bool ok) { ok ? DefaultCLVersionErrorCallBack() : staying.CallIfAlive(); });
    case CommonCBData::MAINTENANCE:
        if (cbData->State == GLEnum::CommonState::Earthquake)
            return WaitForServer(cbData);
        [[fallthrough]];
    default: return ShowErrorAlert(*cbData, [staying] { staying.CallIfAlive(); });
    }
}

void GL::ShowErrorAlert(const CommonCBData& cbData, CallBack action, float autoConfirmSeconds)
{
    HideLoadingPopup();
    // The next map must not open the building or hero that was chosen before the error.
    ForgetTargets();
    const Ref<AlertPopup> alert = OpenDialog(AlertType::Alert, Message::NTMSG_ErrorTitle, cbData.ResMessage, action);
    alert->SetAutoConfirmSeconds(autoConfirmSeconds);
    alert->SetConfirmType(AlertPopup::AutoConfirmType::OK);
}

// Only the login scene can tell the player to wait for the server. If another scene is open, the login scene replaces
// it.
void GL::WaitForServer(const Ptr<CommonCBData>& cbData)
{
    HideLoadingPopup();
    const Ref<SceneBase> scene = SceneMgr().CurrScene();
    if (!scene || !scene->ShowServerWait(cbData))
        SceneMgr().Reload(SceneType::LoginScene);
}

// ---- Standard actions after an error

void GL::DefaultSessionTimeoutCallBack()
{
    SceneMgr().Reload(SceneType::LogoScene);
}

void GL::DefaultCTVersionErrorCallBack()
{
    // With the old version, the server may refuse even the requests that load the new tables.
    Config().CodeDataVersion.Set(ConfigData::CODEDATA_VERSION_NONE);
    SceneMgr().Reload(SceneType::LogoScene);
}

void GL::DefaultCLVersionErrorCallBack()
{
    if (!m_MarketURL.empty() && Build::ClientMarket() == GLEnum::MarketType::GooglePlay)
        App().Single<Links>().OpenStoreListing(GLConst::PackageIdentifier());
    else
        App().Single<Links>().OpenStorePage(StringUtil::OpenURLStringConvert(m_MarketURL));
    ApplicationExit();
}

void GL::DefaultBannedUserErrorCallBack()
{
    ApplicationExit();
}

// ---- Covering the screen while the game waits

std::shared_ptr<void> GL::HoldLoadingPopup(bool isQuiet, float quietDelay)
{
    const bool wasShown = m_IsCoverShown;
    if (!m_LoadingPopup)
        isQuiet ? ShowQLoadingPopup(quietDelay) : ShowLoadingPopup();
    m_IsCoverShown = wasShown;

    std::shared_ptr<void> hold = m_CoverHold.lock();
    if (!hold)
    {
        // A request may end after the popup manager and GL are destroyed. Then `gl` must not be used.
        const auto release = [popups = Ref<PopupManager>(&PopupMgr())](GL* gl)
        { popups ? gl->CloseIdleCover() : void(); };
        m_CoverHold = hold = std::shared_ptr<GL>(this, release);
    }
    return hold;
}

bool GL::IsLoading() const
{
    return m_IsCoverShown || !m_CoverHold.expired();
}

void GL::ShowLoadingPopup(const DisplayText& message)
{
    m_IsCoverShown = true;
    if (!m_LoadingPopup)
        m_LoadingPopup = PopupMgr().ShowPopup<LoadingPopup>();
    m_LoadingPopup->SetMessage(message);
}

void GL::ShowQLoadingPopup(float delay)
{
    m_IsCoverShown = true;
    if (m_QLoadingPopup)
        return;
    m_QLoadingPopup = PopupMgr().ShowPopup<QLoadingPopup>();
    m_QLoadingPopup->SetDelayTime(delay);
}

void GL::HideLoadingPopup()
{
    m_IsCoverShown = false;
    CloseIdleCover();
}

void GL::CloseIdleCover()
{
    if (IsLoading())
        return;
    if (m_LoadingPopup)
        std::exchange(m_LoadingPopup, {})->ClosePopup();
    if (m_QLoadingPopup)
        std::exchange(m_QLoadingPopup, {})->ClosePopup();
}
