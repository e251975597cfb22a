#include "Project/Popup/Community/ChattingUserMngPopup/ChattingUserMngPopup.h"

#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/Chat/ChattingUserData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Network/Http/Protocol/Chat.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Community/ChattingBlackListPopup/ChattingBlackListPopup.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr float POPUP_WIDTH = 680;
constexpr float HEIGHT_WITHOUT_BUTTONS = 452;
constexpr Vec2 BUTTON_STEP{300, 72};

bool MayInvite()
{
    const GuildData& guilds = Guilds();
    return guilds.MyGuild() && guilds.MyGuild()->m_JoinFlag &&
           guilds.IsAllowAccess(GLEnum::GuildAuthorityType::Personnel);
}

DisplayText OrDash(const std::string& text)
{
    return text.empty() ? DisplayText(Caption::NullTextMark) : DisplayText(Literal(text));
}
} // namespace

void ChattingUserMngPopup::ShowSenderOf(const ChattingMessageData& message)
{
    using Result = ChatUserInfoCBData;
    const auto open = [grade = message.PositionGradeName()](const Result& result)
    {
        const Ref<ChattingUserMngPopup> popup = PopupMgr().ShowPopup<ChattingUserMngPopup>();
        popup->m_chattingUserData = MakePtr<ChattingUserData>(*result.chattingUserData);
        popup->m_PositionGradeName = grade;
    };
    const bool isOwnWhisper = message.IsPrivate() && message.IsMine();
    HttpNetMgr().ChatUserInfo(
        isOwnWhisper ? message.m_TargetNickName : message.m_UserNickName,
        Reply(&Result::InfoResCode)
            .Then(open)
            .Alert(Result::USER_NOT_EXIST, ChattingUserNotExistTitle, ChattingUserNotExistMessage));
}

void ChattingUserMngPopup::InitScripts()
{
    const View view = View(m_PopupPanelObj).At("ButtonUI");
    view.OnTap("BlockUI", {this, [this] { SetBlocked(true); }});
    view.OnTap("BlockCancelUI", {this, [this] { SetBlocked(false); }});
    view.OnTap("BlackListUI", {this, [] { PopupMgr().ShowPopup<ChattingBlackListPopup>(); }});
    view.OnTap("MessageUI", {this, [this] { MessageListPopup::WriteTo(m_chattingUserData->m_UserNickName); }});
    view.OnTap("PrivateMessageUI", HANDLER(OnPrivateMessageBtnOKClick));
    view.OnTap("FamilyUI", HANDLER(OfferFamily));
    view.OnTap("FamilyCancelUI",
               {this, [this] { Confirm(FamilyReqTitle, FamilyReqCancelMessage, HANDLER(CancelFamily)); }});
    view.OnTap("GuildUI", {this, [this] { GuildInfoPopup::Show(m_chattingUserData->m_GuildMasterBaseData); }});
    view.OnTap("GuildInviteUI", HANDLER(OfferInvitation));
    view.OnTap(
        "GuildInviteCancelUI",
        {this, [this] { Confirm(GuildInviteCancelTitle, GuildInviteCancelConfirm, HANDLER(CancelInvitation)); }});
    ChattingMgr().ChatBlackListUpdatedCallBack.Add(HANDLER(SetButtonUIData));

    const float height = HEIGHT_WITHOUT_BUTTONS + float((Buttons().size() + 1) / 2) * BUTTON_STEP.y;
    SetPopupSize(POPUP_WIDTH, height);
    View(m_PopupPanelObj)["Top"]->SetY(height / 2);
    ShowCard();
    SetButtonUIData();
    Mini2FramePopupBase::InitScripts();
}

void ChattingUserMngPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ChattingUserMngPopup));
}

void ChattingUserMngPopup::ShowCard() const
{
    const ChattingUserData& card = *m_chattingUserData;
    const View view = View(m_PopupPanelObj).At("UserInfoUI");
    view.SetText("Name/ValueLabel", Literal(card.m_UserNickName));
    view.SetText("Repute/ValueLabel", card.ReputationName());
    view.SetText("Rank/ValueLabel", OrDash(m_PositionGradeName));
    view.SetText("Position/ValueLabel", OrDash(card.GuildPositionName()));
    view.Show("Position", card.m_GuildID >= 0);
    view.Show("GuildMarkUI", card.m_GuildID >= 0);
    if (card.m_GuildID >= 0)
        view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(card.m_GuildMarkID, card.m_IsBankruptcy);
}

std::vector<const char*> ChattingUserMngPopup::Buttons() const
{
    const ChattingUserData& card = *m_chattingUserData;
    if (card.m_UserID == User().m_UserID)
        return {"BlackListUI"};
    std::vector buttons{ChattingMgr().IsBlocked(card.m_UserNickName) ? "BlockCancelUI" : "BlockUI", "BlackListUI",
                        "MessageUI"};
    if (card.m_FamilyState != ChattingUserData::FAMILY_IS)
        buttons.push_back(card.m_FamilyState == ChattingUserData::FAMILY_ING ? "FamilyCancelUI" : "FamilyUI");
    if (card.m_GuildID > 0)
        buttons.push_back("GuildUI");
    else if (card.m_KingdomType == GLEnum::KingdomType::Real && MayInvite())
        buttons.push_back(card.m_InviteGuildFlag ? "GuildInviteCancelUI" : "GuildInviteUI");
    return buttons;
}

// Two buttons to a row. If their number is odd, the last one is centred.
void ChattingUserMngPopup::SetButtonUIData()
{
    const View view = View(m_PopupPanelObj).At("ButtonUI");
    for (const Ref<SceneObject>& button : view[""]->Children())
        button->SetActive(false);
    const std::vector<const char*> buttons = Buttons();
    for (size_t i = 0; i < buttons.size(); ++i)
    {
        const float column = i % 2 == 1 ? 0.5f : i + 1 < buttons.size() ? -0.5f : 0;
        view[buttons[i]]->SetPosition({column * BUTTON_STEP.x, -float(i / 2) * BUTTON_STEP.y});
        view.Show(buttons[i], true);
    }
}

void ChattingUserMngPopup::OnPrivateMessageBtnOKClick()
{
    if (!m_SendPrivateMessageClick)
        return;
    m_SendPrivateMessageClick.CallIfAlive(m_chattingUserData->m_UserNickName);
    ClosePopup();
}

void ChattingUserMngPopup::SetBlocked(bool isBlocked)
{
    const std::string& name = m_chattingUserData->m_UserNickName;
    isBlocked ? ChattingMgr().AddChattingBlockData(name) : ChattingMgr().RemoveChattingBlockDataList({name});
    GL::Inst().ShowInstantMessage(isBlocked ? ChattingUserBlockSuccessMessage : ChattingUserBlockCancelSuccessMessage,
                                  Literal(name));
}

// ---- Invitations to the player's family

void ChattingUserMngPopup::OfferFamily()
{
    const auto becomes = [this](int state) { return Handler<>(this, [this, state] { SetFamilyState(state); }); };
    Invitations::OfferFamily(m_chattingUserData->m_UserNickName, {.asked = becomes(ChattingUserData::FAMILY_ING),
                                                                  .askedBefore = becomes(ChattingUserData::FAMILY_ING),
                                                                  .isFamily = becomes(ChattingUserData::FAMILY_IS)});
}

void ChattingUserMngPopup::CancelFamily()
{
    Invitations::WithdrawFromFamily(m_chattingUserData->m_UserID,
                                    {this, [this] { SetFamilyState(ChattingUserData::FAMILY_NOT); }},
                                    HANDLER(ClosePopup));
}

void ChattingUserMngPopup::SetFamilyState(int state)
{
    m_chattingUserData->m_FamilyState = state;
    SetButtonUIData();
}

// ---- Invitations to the player's guild

void ChattingUserMngPopup::OfferInvitation()
{
    if (Guilds().IsMyGuildBankruptcy())
        return GL::Inst().ShowAlertPopup(GuildInviteFromChatTitle, GuildCantInviteBankruptcy);
    Confirm(GuildInviteFromChatTitle, GuildInviteFromChatMessage, HANDLER(Invite));
}

void ChattingUserMngPopup::Invite()
{
    Invitations::InviteToGuild(m_chattingUserData->m_UserNickName, {this, [this] { SetInvited(true); }},
                               HANDLER(ClosePopup));
}

void ChattingUserMngPopup::CancelInvitation()
{
    Invitations::Withdraw(m_chattingUserData->m_UserID, {this, [this] { SetInvited(false); }}, HANDLER(ClosePopup));
}

void ChattingUserMngPopup::SetInvited(bool isInvited)
{
    m_chattingUserData->m_InviteGuildFlag = isInvited;
    SetButtonUIData();
}
