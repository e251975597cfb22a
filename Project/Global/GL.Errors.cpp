#include "Project/Global/GL.h"
#include "Engine/Device/Links.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Popup/AlertPopup/AlertPopup.h"
#include "Project/Popup/LoadingPopup/LoadingPopup.h"
#include "Project/Popup/LoadingPopup/QLoadingPopup.h"

using GLEnum::SceneType;

namespace
{
constexpr float RESTART_SECONDS = 10;
} // namespace

// ---- Presenting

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

void GL::ShowNTErrorAlertPopup(const Ptr<CommonCBData>& cbData, const CallBackDict& callBackDict)
{
    const auto action = [this](void (GL::*operation)()) { return [this, operation](bool) { (this->*operation)(); }; };
    if (callBackDict.contains(cbData->ResCode))
        return ShowErrorAlert(*cbData, callBackDict.at(cbData->ResCode));

    switch (cbData->ResCode)
    {
    // It shows nothing, so an open alert keeps its action.
    case CommonCBData::NT_ALREADY: return;
    case CommonCBData::SESSION_TIMEOUT:
        return ShowErrorAlert(*cbData, action(&GL::DefaultSessionTimeoutCallBack), RESTART_SECONDS);
    case CommonCBData::CODEDATA_VERSION:
        return ShowErrorAlert(*cbData, action(&GL::DefaultCTVersionErrorCallBack), RESTART_SECONDS);
    case CommonCBData::CLIENT_VERSION:
        m_MarketURL = cbData->MarketURL;
        return ShowErrorAlert(*cbData, action(&GL::DefaultCLVersionErrorCallBack));
    case CommonCBData::BANNED_USER: return ShowErrorAlert(*cbData, action(&GL::DefaultBannedUserErrorCallBack));
    case CommonCBData::UNDEFINED_PROTOCOL:
        m_AutoCallBack = {};
        // This refusal seldom names the store's page: the one from signing in must stay.
        if (!cbData->MarketURL.empty())
            m_MarketURL = cbData->MarketURL;
        return ShowConfirmPopup(MessageID::NTMSG_ErrorTitle, MessageID::NTMSG_ErrorClientVersionConfirm,
                                [this](bool ok) { ok ? DefaultCLVersionErrorCallBack() : HideLoadingPopup(); });
    case CommonCBData::MAINTENANCE:
        if (cbData->State == GLEnum::CommonState::Earthquake)
            return WaitForServer(cbData);
        [[fallthrough]];
    default: return ShowErrorAlert(*cbData, action(&GL::DefaultNTFailErrorCallBack));
    }
}

// Of several open error alerts, the first to close runs the latest action, and the others none.
void GL::ShowErrorAlert(const CommonCBData& cbData, CallBack action, float autoConfirmSeconds)
{
    m_AutoCallBack = std::move(action);
    const Ref<AlertPopup> alert = OpenDialog(AlertType::Alert, MessageID::NTMSG_ErrorTitle, cbData.ResMessage,
                                             [this](bool ok) { std::exchange(m_AutoCallBack, {})(ok); });
    alert->SetAutoConfirmSeconds(autoConfirmSeconds);
    alert->SetConfirmType(AlertPopup::AutoConfirmType::OK);
}

// The login scene shows the wait; every other scene goes there first.
void GL::WaitForServer(const Ptr<CommonCBData>& cbData)
{
    m_AutoCallBack = {};
    HideLoadingPopup();
    const Ref<SceneBase> scene = SceneMgr().CurrScene();
    if (!scene || !scene->ShowServerWait(cbData))
        SceneMgr().Reload(SceneType::LoginScene);
}

// ---- What follows an error

void GL::DefaultSessionTimeoutCallBack()
{
    SceneMgr().Reload(SceneType::LogoScene);
}

void GL::DefaultCTVersionErrorCallBack()
{
    SceneMgr().Reload(SceneType::LogoScene);
}

void GL::DefaultCLVersionErrorCallBack()
{
    HideLoadingPopup();
    if (!m_MarketURL.empty() && ClientMarket() == GLEnum::MarketType::GooglePlay)
        App().Single<Links>().OpenStoreListing(GLConst::PackageIdentifier());
    else
        App().Single<Links>().OpenStorePage(StringUtil::OpenURLStringConvert(m_MarketURL));
    ApplicationExit();
}

void GL::DefaultBannedUserErrorCallBack()
{
    HideLoadingPopup();
    ApplicationExit();
}

void GL::DefaultNTFailErrorCallBack()
{
    HideLoadingPopup();
}

// ---- The loading covers

void GL::ShowLoadingPopup(const DisplayText& message)
{
    if (!m_LoadingPopup)
        m_LoadingPopup = PopupMgr().ShowPopup<LoadingPopup>();
    SetLoadingPopupText(message);
}

void GL::SetLoadingPopupText(const std::string& message)
{
    if (m_LoadingPopup)
        m_LoadingPopup->SetMessage(message);
}

void GL::ShowQLoadingPopup(float delay)
{
    if (m_QLoadingPopup)
        return;
    m_QLoadingPopup = PopupMgr().ShowPopup<QLoadingPopup>();
    m_QLoadingPopup->SetDelayTime(delay);
}

void GL::HideLoadingPopup()
{
    if (m_LoadingPopup)
        std::exchange(m_LoadingPopup, {})->ClosePopup();
    if (m_QLoadingPopup)
        std::exchange(m_QLoadingPopup, {})->ClosePopup();
}
