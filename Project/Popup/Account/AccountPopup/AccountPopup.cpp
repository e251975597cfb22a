#include "Project/Popup/Account/AccountPopup/AccountPopup.h"

#include "Engine/Device/DeviceFacts.h"
#include "Engine/Interface/Label.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Account/LoginPopup/LoginPopup.h"
#include "Project/Popup/Screen.h"

using enum GLEnum::LoginType;

namespace
{
struct AccountTypePos
{
    GLEnum::LoginType loginType;
    Vec2 position;
};

constexpr float COLUMN = 145;
constexpr float ROW = 40;

std::vector<AccountTypePos> LoginLayout()
{
    if (Build::Platform() == Platform::IPhone)
        return {{GameCenterID, {-COLUMN, ROW}},
                {AppleID, {COLUMN, ROW}},
                {FacebookID, {-COLUMN, -ROW}},
                {GuestID, {COLUMN, -ROW}}};
    std::vector<AccountTypePos> layout = {
        {FacebookID, {COLUMN, ROW}}, {GuestID, {-COLUMN, -ROW}}, {VorelID, {COLUMN, -ROW}}};
    if (Build::IsGooglePlaySupport())
        layout.push_back({GooglePlayID, {-COLUMN, ROW}});
    return layout;
}

// Two buttons to a row. A single button is centred.
std::vector<AccountTypePos> LinkLayout()
{
    const std::vector<GLEnum::LoginType> types = AccountMgr().SupportLinkTypeList();
    if (types.size() == 1)
        return {{types[0], {}}};
    std::vector<AccountTypePos> layout;
    for (size_t i = 0; i < types.size(); ++i)
        layout.push_back({types[i], {i % 2 == 0 ? -COLUMN : COLUMN, types.size() <= 2 ? 0 : i < 2 ? ROW : -ROW}});
    return layout;
}

DisplayText LinkCaption(GLEnum::LoginType loginType)
{
    switch (loginType)
    {
    case GooglePlayID: return Caption::Link_Google;
    case AppleID: return Caption::Link_Apple;
    case GameCenterID: return Caption::Link_GameCenter;
    case VorelID: return Caption::Link_Vorel;
    default: return Caption::Link_Facebook;
    }
}
} // namespace

void AccountPopup::InitScripts()
{
    MiniFramePopupBase::InitScripts();
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    contents->Find<Label>("HelpLabel")->SetText(DisplayText(Caption::Login_HelpTip));
    View(contents).SetText("HelpBtn", Caption::Login_Help);
    View(contents).OnTap("HelpBtn", HANDLER(OnHelpBtnClick));
    if (m_AccountType == AccountType::None)
        return;

    const bool isLogin = m_AccountType == AccountType::Login;
    contents->Find<Label>("TipLabel")->SetText(DisplayText(isLogin ? Caption::Login_Tip : Caption::Link_Tip));
    const Ref<SceneObject> buttons = contents->Find("Buttons");
    bool isUpperRowFree = true;
    for (const AccountTypePos& entry : isLogin ? LoginLayout() : LinkLayout())
    {
        const GLEnum::LoginType type = entry.loginType;
        const Ref<SceneObject> button = buttons->Find(NameOf(type));
        View(button).SetText({}, isLogin ? DisplayText(StringUtil::GetLoginType(type)) : LinkCaption(type));
        View(button).OnTap({}, {this, [this, type] { OnAccountBtnClick(type); }});
        button->SetPosition(entry.position);
        button->SetActive(ServerCfg().IsSupportLoginType(type));
        isUpperRowFree &= !button->IsActiveSelf() || entry.position.y < 0;
    }
    // Without an upper row, the lower row moves to the middle.
    if (isUpperRowFree)
        buttons->SetY(buttons->Position().y + ROW);
}

void AccountPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::AccountPopup);
}

void AccountPopup::DestroyPopup()
{
    const Handler<> callBack = std::exchange(m_EndProcessCallBack, {});
    if (m_IsLoginSuccess)
        callBack.CallIfAlive();
    MiniFramePopupBase::DestroyPopup();
}

void AccountPopup::OnHelpBtnClick()
{
    GL::Inst().GoGuestCustomerPage();
}

// ---- Choosing and confirming the login type

void AccountPopup::OnAccountBtnClick(GLEnum::LoginType loginType)
{
    m_AccountType == AccountType::Login ? ConfirmChange(loginType) : Link(loginType);
}

// If the player signed in with another login type last time, asks for confirmation first, since another type usually
// leads to another lord.
void AccountPopup::ConfirmChange(GLEnum::LoginType loginType)
{
    const GLEnum::LoginType last = Config().LastLoginType();
    if (last == None || last == loginType)
        return ProgessLogin(loginType);
    Confirm(Message::LastLoginCheckTitle,
            Words(Message::LastLoginTypeConfirm, StringUtil::GetLoginType(last), StringUtil::GetLoginType(loginType)),
            {this, [this, loginType] { ProgessLogin(loginType); }});
}

void AccountPopup::ProgessLogin(GLEnum::LoginType loginType)
{
    if (loginType == GuestID)
        Confirm(Message::GuestLoginTitle, Message::GuestLoginMessage, {this, [this] { Login(GuestID); }});
    else if (loginType == VorelID)
        ShowLoginPopup();
    else
        Login(loginType);
}

// ---- Signing in

void AccountPopup::Login(GLEnum::LoginType loginType)
{
    AccountMgr().Login(loginType, HANDLER(LoginCallBack));
}

void AccountPopup::LoginCallBack(bool isLogin)
{
    if (isLogin)
        LoginSuccess();
}

void AccountPopup::ShowLoginPopup()
{
    const Ref<LoginPopup> popup = PopupMgr().ShowPopup<LoginPopup>();
    popup->m_LoginSuccessCallBack = HANDLER(LoginSuccess);
}

void AccountPopup::LoginSuccess()
{
    m_IsLoginSuccess = true;
    HidePopup();
}

// ---- Linking another login type to the account

void AccountPopup::Link(GLEnum::LoginType loginType)
{
    AccountMgr().Link(loginType, HANDLER(LinkCallBack));
}

void AccountPopup::LinkCallBack(bool isLogin)
{
    if (!isLogin)
        return;
    User().CheckQuestEndCondition(GLEnum::QuestEndType::CreateGameID);
    GL::Inst().ShowAlertPopup(Message::AccountLinkSuccessTitle, Message::AccountLinkSuccessMessage,
                              [](bool) { SceneMgr().Reload(GLEnum::SceneType::LogoScene); });
}
