#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/ArmyBases/ArmyBaseActionPopup/ArmyBaseActionPopup.h"
#include "Project/Popup/ArmyBases/ArmyBaseLordSelectPopup/ArmyBaseLordSelectPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Action = GLEnum::KingdomActionType;
using GLEnum::ArmyBaseManageType;

namespace
{
void Decree(ArmyBaseManageType type, const std::string& value, Message done)
{
    using Result = ArmyBaseManageCBData;
    HttpNetMgr().ArmyBaseManage(
        type, value,
        Reply(&Result::BaseManageResCode)
            .Then([done] { GL::Inst().ShowNewInstantMessage(Words(done)); })
            .Alert(Result::MANAGE_FAIL_INPUT, InvalidInputTitle, InvalidInputMessage)
            .Alert(Result::MANAGE_FAIL_NOTCOMMANDER, InvalidTargetTitle, ArmyBaseNotLord, HoldingSwitch::GoToPrimary)
            .Alert(Result::MANAGE_FAIL_NOTCOMMANDER2, InvalidTargetTitle, ArmyBaseNotLord, HoldingSwitch::GoToPrimary)
            .Alert(Result::MANAGE_FAIL_LACKDIA, LackDiamondConfirmTitle, GuildBuildingErrorLackDiamond)
            .Alert(Result::MANAGE_FAIL_TAXINVALID, ShrineTaxRateInvalidTitle, ShrineTaxRateInvalidMessage)
            .Alert(Result::MANAGE_FAIL_TIMEINTERVAL, ShrineTaxRateInvalidTitle, CantActionAbnormalDataMessage));
}

void AskForNotice()
{
    const ManageInfoData& tuning = Tuning();
    if (User().m_DiamondCount < tuning.m_ShrineNoticeDiaCount)
        return GL::Inst().ShowAlertPopup(LackDiamondConfirmTitle, GuildBuildingErrorLackDiamond);
    InputPopup& input = *PopupMgr().ShowPopup<InputPopup>();
    input.SetInputTitle(Words(Caption::ArmyBaseNotice));
    input.SetMinCharCount(tuning.m_ShrineNoticeMinChar);
    input.SetMaxCharCount(tuning.m_ShrineNoticeMaxChar);
    input.SetFilterText(tuning.ChatFilterText());
    const auto kept = [] { return User().m_ArmyBaseData->m_KingdomNotice; };
    input.SetDefaultValue(kept());
    input.SetSender([](const std::string& notice) { Decree(ArmyBaseManageType::Notice, notice, ChangedBaseNotice); },
                    kept);
}

int PercentOf(float rate)
{
    return int(RoundToLong(rate * 100));
}
} // namespace

void ArmyBaseLandInfoPopup::OnActionBtnClick(Action action)
{
    switch (action)
    {
    case Action::BaseLordChange: PopupMgr().ShowPopup<ArmyBaseLordSelectPopup>(); return;
    case Action::BaseAbandon: return Confirm(ArmyBaseAbandonTitle, ArmyBaseAbandonMsg, HANDLER(Abandon));
    case Action::BaseSelect: return Visit();
    default: ArmyBaseActionPopup::Show(m_ArmyBaseLandData, action).m_EndProcessCallBack = HANDLER(ClosePopup);
    }
}

void ArmyBaseLandInfoPopup::ExplainNoAttack() const
{
    GL::Inst().ShowAlertPopup(BaseFailTitle, !Guilds().HasJoinedGuild()              ? BaseAttackCant1
                                             : !m_ArmyBaseLandData->IsCurrentWorld() ? BaseAttackCant2
                                                                                     : BaseAttackCant3);
}

// ---- Taking the player to an army base
// If its map is already open, the scene stays, and its bars and marks are updated.

void ArmyBaseLandInfoPopup::Visit()
{
    const int64_t baseID = m_ArmyBaseLandData->m_TerritoryID;
    const bool isOnMap = User().m_ArmyBaseData->CurrBaseWorldID() == m_ArmyBaseLandData->WorldID();
    if (CurrSceneType() != GLEnum::SceneType::ArmyBaseScene || !isOnMap)
        return HoldingSwitch::RequestSetCurrentArmyBase(baseID);
    const auto arrived = [close = Handler<>(HANDLER(ClosePopup))]
    {
        close.CallIfAlive();
        User().TerritoryInfoUpdatedCallBack.Raise();
    };
    const auto readBase = [arrived]
    {
        HttpNetMgr().ArmyBaseInfo(Reply(&ArmyBaseInfoCBData::ArmyBaseInfoResCode)
                                      .Then(arrived)
                                      .Otherwise(HoldingSwitch::LeaveArmyBase)
                                      .Failed(HoldingSwitch::SignInIfRefused));
    };
    HttpNetMgr().SetCurrentTerritory(baseID, Reply().Then(readBase).Failed(HANDLER(CheckStanding)));
}

// The visit has failed. Perhaps another guild has taken the base, or the player is no longer in the guild. Then the
// player's heroes are already marching home, so the marches are read again too.
void ArmyBaseLandInfoPopup::CheckStanding()
{
    const auto checkMarches = [land = m_ArmyBaseLandData]
    {
        if (!Guilds().IsSameGuild(land->m_GuildID))
            HttpNetMgr().KingdomActionCheck(Reply(), false);
    };
    const auto readGuild = [checkMarches] { HttpNetMgr().MyGuildInfo(Reply().Then(checkMarches)); };
    HttpNetMgr().ArmyBaseAddrInfo(m_ArmyBaseLandData->WorldID(), m_ArmyBaseLandData->m_TerritoryID,
                                  Reply().Then(readGuild).Failed(readGuild));
}

// ---- Retreating from an army base

void ArmyBaseLandInfoPopup::Abandon()
{
    using Result = ArmyBaseAbandonCBData;
    const Ptr<ArmyBaseLandData> land = m_ArmyBaseLandData;
    const auto readAgain = [land] { HttpNetMgr().ArmyBaseAddrInfo(land->WorldID(), land->m_TerritoryID, Reply()); };
    const Handler<> leave = land->IsCurrBase() ? Handler<>(HoldingSwitch::GoToPrimary) : HANDLER(ClosePopup);
    HttpNetMgr().ArmyBaseAbandon(
        land->m_Kingdom.m_KingdomID, land->LandID(),
        Reply(&Result::BaseRetreatResCode)
            .Then(leave)
            .Failed(readAgain)
            .Alert(Result::ABANDON_FAIL_NOTMINE, InvalidTargetTitle, ArmyBaseNotLord, HoldingSwitch::GoToPrimary)
            .Alert(Result::ABANDON_FAIL_EXISTOTHERS, ArmyBaseAbandonTitle, ArmyBaseAbandonOther, readAgain)
            .Invalid({Result::ABANDON_FAIL_EXCEPTION}, HoldingSwitch::GoToPrimary));
}

// ---- Changing the region's notice and tax

void ArmyBaseLandInfoPopup::OnPolicyBtnClick()
{
    Confirm(Caption::ArmyBaseNotice, Words(BaseConfirmMessage, Tuning().m_ShrineNoticeDiaCount), AskForNotice);
}

void ArmyBaseLandInfoPopup::OnTaxBtnClick()
{
    const ManageInfoData& tuning = Tuning();
    InputProgressPopup& input = *PopupMgr().ShowPopup<InputProgressPopup>();
    input.m_MinValue = PercentOf(tuning.m_ArmyBaseTaxRateMinValue);
    input.m_MaxValue = PercentOf(tuning.m_ArmyBaseTaxRateMaxValue);
    input.m_CurValue = PercentOf(User().m_ArmyBaseData->m_ArmyBaseTaxRate);
    input.m_InputTitle = Words(Caption::ArmyBaseTaxChange);
    input.m_MessageText = Words(BaseTaxInfo, input.m_MinValue, input.m_MaxValue);
    input.m_UnitString = StringUtil::GetPercentSimbol();
    input.m_ProgressLimitTime =
        CurrTerritory()->m_ArmyBaseTaxRateUpdateTime.AddSeconds(double(tuning.m_TaxRateUpdateTime));
    input.m_InputEndingCallBack = [](bool isOK, int percent)
    {
        if (isOK)
            Decree(ArmyBaseManageType::Tax, Format("{0:0.00}", percent / 100.0), ChangedBaseTax);
    };
}
