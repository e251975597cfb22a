#include "Project/Popup/Options/GameOptionPopup/GameOptionProfileUI.h"

#include "Engine/Interface/EdgeAnchor.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/PlainLoads.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"
#include "Project/Popup/Account/ProvisionPopup/ProvisionPopup.h"
#include "Project/Popup/Account/ServerListPopup/LanguageListPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Project/Popup/Options/ThanksPopup/ThanksPopup.h"
#include "Project/Popup/Screen.h"

using GLEnum::LoginType;
using GLEnum::SceneType;

namespace
{
bool HasPassword()
{
    return !Build::IsDized() && AccountMgr().LoginType() == LoginType::VorelID;
}

void LeaveLord()
{
    SceneMgr().Reload(SceneType::LoginScene);
    DM::Inst().ClearUserInfoData();
}

void OfferLogout()
{
    Confirm(Message::LogoutConfirmTitle, Message::LogoutConfirmMessage, [] { AccountMgr().Logout(LeaveLord); });
}

void OfferServerChange()
{
    Confirm(Message::ChangeServerConfirmTitle, Message::ChangeServerConfirmMessage,
            []
            {
                Config().ServerID.Set(ConfigData::SERVER_ID_NONE);
                LeaveLord();
            });
}

// Signs in again, because that also loads the tables again, which contain texts in the player's language.
void SignInInNewLanguage()
{
    Config().LastServerID.Set(ConfigData::SERVER_ID_NONE);
    SceneMgr().Reload(SceneType::LoginScene);
}

void ShowLanguages(const LoadServerConfigCBData& config)
{
    const Ref<LanguageListPopup> list = PopupMgr().ShowPopup<LanguageListPopup>();
    list->m_SupportLangData = config.SupportLangData;
    list->m_LanguageListEndingCallBack = SignInInNewLanguage;
}

void Unregister()
{
    AccountMgr().Unregister(OnYes(GL::ApplicationExit));
}
} // namespace

void GameOptionProfileUI::OnCreate()
{
    const View view(Node());
    view.OnTap("Create",
               [] { PopupMgr().ShowPopup<AccountPopup>()->m_AccountType = AccountPopup::AccountType::Change; });
    view.OnTap("Edit", {this, [this] { AskPassword(HANDLER(EditGameID)); }});
    view.OnTap("Logout", OfferLogout);
    view.OnTap("Leave", HANDLER(OnGameIDLeaveBtnClick));
    view.OnTap("Provision", [] { PopupMgr().ShowPopup<ProvisionPopup>()->m_AlreadyAgree = true; });
    view.OnTap("Change", OfferServerChange);
    view.OnTap("Language", HANDLER(OnGameLanguageChangeBtnClick));
    view.OnTap("Thanks/ShowBtn", [] { PopupMgr().ShowPopup<ThanksPopup>(); });
    view.OnTap("AdMob/ShowBtn", [] { GoogleADMgr().ShowInterstitialAd(); });

    view.SetText("GameID/TitleLabel", Build::IsDized() ? Caption::OptDizedID : Caption::OptGameID);
    view.SetText("Server/ContentsLabel", HttpNetMgr().ServerName());
    view.Show("AdMob", GoogleADMgr().IsSupported() && !Build::IsDized() && !Build::IsFBGameroom());
    User().UserInfoDataUpdatedCallBack.Add(HANDLER(SetUpdateUIData));
}

void GameOptionProfileUI::SetUpdateUIData()
{
    const AccountManager& account = AccountMgr();
    const View view(Node());
    view.SetText("GameID/ContentsLabel",
                 account.IsGuestLogin() ? DisplayText(Caption::Guest) : DisplayText(Literal(account.LoginID())));
    const bool canLink = Build::IsDized() ? account.IsGuestLogin() || account.LoginType() == LoginType::None
                                          : account.IsAccountLinkSupport();
    view.Show("Create", canLink);
    view.Show("Edit", HasPassword());
    // Without "Create" at its right, "Edit" moves to the end of the line.
    view.Get<EdgeAnchor>("Edit")->Tie(EdgeAnchor::X, 1, canLink ? -338 : -120);
}

// ---- Asking for the password

void GameOptionProfileUI::AskPassword(Handler<> onRight)
{
    const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(DisplayText(Caption::OptPW));
    input->SetIsPassword(true);
    input->SetMinCharCount(Tuning().m_MinCharPassword);
    input->SetMaxCharCount(Tuning().m_MaxCharPassword);
    input->SetInputEndingCallBack(
        [onRight](bool isEntered, const std::string& password)
        {
            if (isEntered)
                password == Config().LoginPW() ? onRight.CallIfAlive()
                                               : GL::Inst().ShowInstantMessage(Message::LoginNOPW);
        });
}

void GameOptionProfileUI::EditGameID()
{
    PopupMgr().ShowPopup<GameIDPopup>()->CreateEndingCallBack = HANDLER(OnGameIDEdited);
}

void GameOptionProfileUI::OnGameIDEdited(bool isChanged)
{
    if (isChanged)
        GL::Inst().ShowAlertPopup(Message::ChangeGameIDInfoSuccessTitle, Message::ChangeGameIDInfoSuccessMessage);
}

// ---- Deleting the account

void GameOptionProfileUI::OnGameIDLeaveBtnClick()
{
    GL::Inst().ShowDetailConfirmPopup(Message::LeaveGameConfirmTitle, Message::LeaveGameConfirmMessage,
                                      Message::LeaveGameConfirmDetail, Caption::OptGameLeaveOK,
                                      Caption::OptGameLeaveCancel, OnYes(HANDLER(GameIDLeaveConfirmCallBack)));
}

void GameOptionProfileUI::GameIDLeaveConfirmCallBack()
{
    HasPassword() ? AskPassword(HANDLER(GameLeaveLastCheck)) : GameLeaveValidateCheck();
}

void GameOptionProfileUI::GameLeaveValidateCheck()
{
    if (!IsAlive())
        return;
    const std::string word = DisplayText(Message::LeaveValidate);
    const Ref<InputWithTipPopup> input = PopupMgr().ShowPopup<InputWithTipPopup>();
    input->SetPopupTitle(DisplayText(Message::LeaveGameConfirmTitle));
    input->SetTipText(DisplayText(Message::LeaveValidateTip));
    input->SetMessageText(Words(Message::LeaveValidateMessage, word));
    input->SetAllowEmpty(true);
    input->SetInputEndingCallBack(HANDLER(OnLeaveWord));
}

void GameOptionProfileUI::OnLeaveWord(bool isEntered, const std::string& word)
{
    if (!isEntered)
        return;
    if (word == DisplayText(Message::LeaveValidate))
        return GameLeaveLastCheck();
    GL::Inst().ShowAlertPopup(Message::LeaveGameConfirmTitle, Message::LeaveValidateFailMessage,
                              HANDLER(GameLeaveValidateCheck));
}

void GameOptionProfileUI::GameLeaveLastCheck()
{
    Confirm(Message::LeaveGameConfirmTitle, Message::LeaveGameLastConfirmMessage, Unregister);
}

// ---- Changing the language

void GameOptionProfileUI::OnGameLanguageChangeBtnClick()
{
    HttpNetMgr().LoadServerConfig(ServerConfigUrl(), Reply<LoadServerConfigCBData>().Then({this, ShowLanguages}));
}
