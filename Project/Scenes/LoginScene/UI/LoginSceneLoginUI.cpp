#include "Project/Scenes/LoginScene/UI/LoginSceneLoginUI.h"

#include "Engine/Interface/Label.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/LoginScene/LoginScene.h"

using GLEnum::ButtonStringType;
using GLEnum::LoginType;

namespace
{
constexpr std::pair<const char*, ButtonStringType> CAPTIONS[] = {
    {"BtnStart/LabelOffset/BtnLabel", ButtonStringType::Login_Start},
    {"LoginInfo/BtnServerChange/LabelOffset/BtnLabel", ButtonStringType::Login_ServerChange},
    {"LoginInfo/LabelOffset/ServerTitleLabel", ButtonStringType::Login_Server},
    {"AccountInfo/AccountTitleLabel", ButtonStringType::Login_ID},
};

// Only an ID of the game's own is a name that the player knows.
std::string AccountName(const AccountManager& account)
{
    if (account.LoginType() == LoginType::VorelID)
        return Literal(account.LoginID());
    if (account.LoginType() == LoginType::GuestID)
        return DisplayText(ButtonStringType::Guest);
    return StringUtil::GetLoginType(account.LoginType());
}
} // namespace

void LoginSceneLoginUI::OnCreate()
{
    View(Node()).OnTap("BtnStart", HANDLER(OnBtnStartClick));
    View(Node()).OnTap("LoginInfo/BtnServerChange", HANDLER(OnBtnServerChangeClick));
}

void LoginSceneLoginUI::Show(bool isSignedIn)
{
    UpdateUIData();
    Node().Find("BtnStart")->SetActive(!isSignedIn);
    Node().Find("AccountInfo")->SetActive(isSignedIn);
    Node().SetActive(true);
}

void LoginSceneLoginUI::UpdateUIData()
{
    for (const auto& [path, caption] : CAPTIONS)
        Node().Find<Label>(path)->SetText(DisplayText(caption));
    Node().Find<Label>("LoginInfo/LabelOffset/ServerLabel")->SetText(HttpNetMgr().ServerName());
    Node().Find<Label>("AccountInfo/AccountLabel")->SetText(AccountName(AccountMgr()));
}

void LoginSceneLoginUI::OnBtnStartClick()
{
    m_LoginScene->OnBtnStartClick();
}

void LoginSceneLoginUI::OnBtnServerChangeClick()
{
    m_LoginScene->OnBtnServerChangeClick();
}
