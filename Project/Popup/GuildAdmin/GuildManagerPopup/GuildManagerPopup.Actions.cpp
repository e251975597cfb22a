#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"
#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t MAX_BUTTON_POP_COUNT = 999;

std::string InWords(int64_t seconds)
{
    return StringUtil::TimeInWords(TimeManager::GetTimeSpan(seconds));
}

// How many seconds the guild must still wait before it can declare bankruptcy, if the waiting time began at `since`.
int64_t BankruptcyWait(DateTime since)
{
    const DateTime end = since.AddSeconds(double(GuildTable().m_BankruptcyReqInterval));
    return int64_t(std::ceil(TimeMgr().GetRemainTime(end).TotalSeconds()));
}
} // namespace

// ---- Leaving the guild

void GuildManagerPopup::OnGuildWithdrawalClick()
{
    using Result = GuildLeaveCBData;
    const auto send = [this]
    {
        HttpNetMgr().GuildLeave(Reply(&Result::LeaveResCode)
                                    .Then(HANDLER(OnLeft))
                                    .Invalid({Result::LEAVE_FAIL_INVALIDDATA}, GuildData::ReadMyGuild));
    };
    const Message forMaster =
        m_MyGuildData->m_MemberCount >= 2 ? GuildWithdrawalConfirmDelegate : GuildWithdrawalConfirmDismantling;
    Confirm(GuildWithdrawalTitle, m_MyGuildData->IsGuildMaster() ? forMaster : GuildWithdrawalConfirm, {this, send});
}

void GuildManagerPopup::OnLeft()
{
    // An army base belongs to the guild, so the player can't stay there.
    if (CurrTerritory()->IsArmyBase())
        return HoldingSwitch::TellOfLeaving();
    GL::Inst().ShowInstantMessage(GuildLeaveSuccessMessage);
    m_IsChanged = true;
    HttpNetMgr().KingdomActionCheck(Reply().Then(HANDLER(ClosePopup)).Failed(HANDLER(ClosePopup)), false);
}

// ---- Resigning as an officer of the guild

void GuildManagerPopup::OnAuthorityResignClick()
{
    using Result = GuildAuthorityResignCBData;
    const auto send = [this]
    {
        HttpNetMgr().GuildAuthorityResign(Reply(&Result::ResignResCode)
                                              .Alert(Result::RESIGN_SUCCESS, GuildAuthorityResignTitle,
                                                     GuildAuthorityResignMessage, HANDLER(ClosePopup))
                                              .Alert(Result::RESIGN_FAIL_INVALIDDATA, GuildAuthorityResignTitle,
                                                     InvalidTargetMessage, GuildData::ReadMyGuild));
    };
    Confirm(GuildAuthorityResignTitle, GuildAuthorityResignConfirm, {this, send});
}

// ---- Changing the guild's mark, name and description

void GuildManagerPopup::OnGuildMarkChangeClick()
{
    if (m_MyGuildData->m_GuildMarkID == -1)
        return GL::Inst().ShowAlertPopup(GuildCantNoBuyMarkTitle, GuildCantNoBuyMarkMessage);
    GuildManagerListPopup::Show(GLEnum::GuildActionType::MarkChange);
}

void GuildManagerPopup::OnGuildNameChangeClick()
{
    const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(DisplayText(Caption::GuildName));
    input->SetMessageText(Words(GuildNameChangeConfirm, GuildTable().m_GuildNameChangeDiaCount));
    input->SetMinCharCount(GuildTable().m_MinCharGuildName);
    input->SetMaxCharCount(GuildTable().m_MaxCharGuildName);
    input->SetFilterText(Tuning().NameFilterText());
    input->SetSender(HANDLER(Rename), [] { return Guilds().IsMyGuild() ? Guilds().MyGuild()->m_GuildName : ""; });
}

void GuildManagerPopup::Rename(const std::string& name)
{
    using Result = GuildChangeNameCBData;
    if (name == m_MyGuildData->m_GuildName)
        return GL::Inst().ShowAlertPopup(GuildNameChangeTitle, GuildCantNameChangeSameName);
    if (m_MyGuildData->GetGuildDiaCount() < GuildTable().m_GuildNameChangeDiaCount)
        return GL::Inst().ShowAlertPopup(GuildNameChangeTitle, GuildCantNameChangeLackDia);
    HttpNetMgr().GuildChangeName(
        name,
        Reply(&Result::ChangeResCode)
            .Then([] { GL::Inst().ShowInstantMessage(GuildNameChangeMessage); })
            .Alert(Result::CHANGE_FAIL_INVALIDGUILD, GuildNameChangeTitle, InvalidTargetMessage, GuildData::ReadMyGuild)
            .Alert(Result::CHANGE_FAIL_INVALIDDATA, GuildNameChangeTitle, InvalidTargetMessage)
            .Alert(Result::CHANGE_FAIL_ALREADYGUILD, GuildNameChangeTitle, GuildCantNameChangeAlreadyName)
            .Alert(Result::CHANGE_FAIL_GUILDDIA, GuildNameChangeTitle, GuildCantNameChangeLackDia));
}

void GuildManagerPopup::OnInfoChangeClick()
{
    using Result = GuildChangeDescCBData;
    const auto send = [](const std::string& description)
    {
        HttpNetMgr().GuildChangeDesc(
            description, Reply(&Result::ChangeResCode)
                             .Then([] { GL::Inst().ShowInstantMessage(GuildChangeInfoSuccessMessage); })
                             .Invalid({Result::CHANGE_FAIL_INVALIDGUILD}, GuildData::ReadMyGuild)
                             .Alert(Result::CHANGE_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage));
    };
    const Ref<InputContentsPopup> input = PopupMgr().ShowPopup<InputContentsPopup>();
    input->SetInputTitle(DisplayText(Caption::GuildDesc));
    input->SetDefaultValue(m_MyGuildData->m_Description);
    input->SetSender(send, [] { return Guilds().IsMyGuild() ? Guilds().MyGuild()->m_Description : ""; });
}

// ---- Dissolving the guild

void GuildManagerPopup::OnGuildDismantlingClick()
{
    using Result = GuildDeleteCBData;
    if (m_MyGuildData->m_MemberCount > 1)
        return GL::Inst().ShowAlertPopup(GuildDismantlingTitle, GuildCantDismantlingMember);
    const auto onDisbanded = [this]
    {
        GL::Inst().ShowInstantMessage(GuildDismantlingMessage);
        m_IsChanged = true;
        ClosePopup();
    };
    const auto send = [=, this]
    {
        HttpNetMgr().GuildDelete(
            Reply(&Result::DeleteResCode)
                .Then({this, onDisbanded})
                .Alert(Result::DELETE_FAIL_INVALIDGUILD, GuildDismantlingTitle, InvalidTargetMessage,
                       GuildData::ReadMyGuild)
                .Alert(Result::DELETE_FAIL_MEMBER, GuildDismantlingTitle, GuildCantDismantlingMember));
    };
    Confirm(GuildDismantlingTitle, GuildDismantlingConfirm, {this, send});
}

// ---- Declaring the guild bankrupt

void GuildManagerPopup::OnGuildBankruptcyClick()
{
    if (m_MyGuildData->m_IsBankruptcy)
        return GL::Inst().ShowAlertPopup(GuildBankruptcyTitle, GuildBankruptcyFailAlready);
    if (const int64_t wait = BankruptcyWait(m_MyGuildData->m_CreatedTime); wait > 0)
        return GL::Inst().ShowAlertPopup(
            GuildBankruptcyTitle,
            Words(GuildBankruptcyFailFirstWithLeftTime, InWords(GuildTable().m_BankruptcyReqInterval), InWords(wait)));
    if (const int64_t wait = BankruptcyWait(m_MyGuildData->m_BankruptcyStateStartTime); wait > 0)
        return GL::Inst().ShowAlertPopup(GuildBankruptcyTitle,
                                         Words(GuildBankruptcyFailCoolDownWithLeftTime, InWords(wait)));
    const SpriteMessageData price(SNConst::GetQuestRewardIconSpriteName(GLEnum::QuestRewardType::Diamond), 0.5f,
                                  GuildTable().m_BankruptcyDiaCount);
    GL::Inst().ShowResourceReqConfirmPopup(GuildBankruptcyTitle, GuildBankruptcyMessage, price,
                                           OnYes(HANDLER(ConfirmBankruptcy)));
}

void GuildManagerPopup::ConfirmBankruptcy()
{
    using Result = GuildBankruptcyCBData;
    if (m_MyGuildData->GetGuildDiaCount() < GuildTable().m_BankruptcyDiaCount)
        return GL::Inst().ShowAlertPopup(GuildBankruptcyTitle, GuildCantNameChangeLackDia);
    // Read the holding too, since a bankruptcy sends home the heroes who support other lords.
    const auto onDeclared = []
    {
        GuildData::ReadMyGuild();
        HoldingSwitch::RequestTerritoryInfo();
    };
    const auto send = [=]
    {
        HttpNetMgr().GuildBankruptcy(
            Reply(&Result::BankruptcyResCode)
                .Then(onDeclared)
                .Alert(Result::BANKRUPTCY_FAIL_INVALIDGUILD, GuildBankruptcyTitle, GuildBankruptcyInvalid,
                       GuildData::ReadMyGuild)
                .Alert(Result::BANKRUPTCY_FAIL_TERM, GuildBankruptcyTitle, GuildBankruptcyFailCoolDown)
                .Alert(Result::BANKRUPTCY_FAIL_ALREADY, GuildBankruptcyTitle, GuildBankruptcyFailAlready)
                .Alert(Result::BANKRUPTCY_FAIL_GUILDDIA, GuildBankruptcyTitle, GuildBankruptcyFailLackDia));
    };
    const std::string ban =
        StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(GuildTable().m_BankruptcyGuildJoinInterval));
    Confirm(GuildBankruptcyTitle, Words(GuildBankruptcyConfirm, InWords(GuildTable().m_BankruptcyDurationTime), ban),
            {this, send});
}

// ---- Adding players to the guild's hitlist
// Guild members can attack the lords on this list without losing reputation.

void GuildManagerPopup::OnBlockUserRegisterClick()
{
    if (m_MyGuildData->GetBlockUserCount() >= m_MyGuildData->GetBlockUserMaxCount())
        return GL::Inst().ShowAlertPopup(GuildBlockUserTitle, GuildBlockUserFailLimit);
    const Ref<IconTextInputPopup> input = PopupMgr().ShowPopup<IconTextInputPopup>();
    input->SetPopupType(GLEnum::PopupType::GuildBlockUserPopup);
    input->SetPopupTitle(Caption::GuildBlockUserRegister);
    input->SetMinCharCount(Tuning().m_MinCharNickName);
    input->SetMaxCharCount(Tuning().m_MaxCharNickName);
    input->SetIsKnownName(true);
    input->SetCanDefaultValuePass(true);
    input->SetInputButtonString(
        Words(Caption::GuildBlockUserRegisterButton,
              StringUtil::GetCountString(MAX_BUTTON_POP_COUNT, GuildTable().m_GuildUserBlockDiaCount)));
    input->SetIconSpriteName("Icon_GuildUserBlock");
    input->SetButtonIconSpriteName("Icon_GuildDiamond");
    input->SetInputConfirmCallBack(HANDLER(ConfirmBlockUser));
}

void GuildManagerPopup::ConfirmBlockUser(std::string nickName, Handler<bool> answer)
{
    if (m_MyGuildData->GetGuildDiaCount() < GuildTable().m_GuildUserBlockDiaCount)
        return GL::Inst().ShowAlertPopup(GuildBlockUserTitle, GuildBlockUserFailLackDiamond);
    Confirm(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::GuildBlockUserPopup),
            Words(GuildBlockUserConfirmMessage, Literal(nickName)), [=] { BlockUser(nickName, answer); });
}

void GuildManagerPopup::BlockUser(const std::string& nickName, Handler<bool> answer)
{
    using Result = GuildBlockUserCBData;
    // Closes the dialog in which the player typed the lord's name.
    const Handler<> close = [answer] { answer.CallIfAlive(true); };
    const auto closeAndFollow = [close]
    {
        close();
        GuildData::ReadMyGuild();
    };
    HttpNetMgr().GuildBlockUser(
        nickName, Reply(&Result::BlockResCode)
                      .Alert(Result::BLOCK_SUCCESS, GuildBlockUserTitle,
                             Words(GuildBlockUserSuccessMessage, Literal(nickName)), close)
                      .Alert(Result::BLOCK_FAIL_INVALIDUSER, GuildBlockUserTitle, GuildBlockUserFailInvalid)
                      .Alert(Result::BLOCK_FAIL_AUTH, GuildBlockUserTitle, GuildBlockUserFailAuth, closeAndFollow)
                      .Alert(Result::BLOCK_FAIL_LIMIT, GuildBlockUserTitle, GuildBlockUserFailLimit, close)
                      .Alert(Result::BLOCK_FAIL_MEMBER, GuildBlockUserTitle, GuildBlockUserFailMember)
                      .Alert(Result::BLOCK_FAIL_ALREADY, GuildBlockUserTitle, GuildBlockUserFailAlready, close)
                      .Alert(Result::BLOCK_FAIL_LACKDIA, GuildBlockUserTitle, GuildBlockUserFailLackDiamond)
                      .Alert(Result::BLOCK_FAIL_ABNORMAL, GuildBlockUserTitle, GuildBlockUserFailAbnormal));
}
