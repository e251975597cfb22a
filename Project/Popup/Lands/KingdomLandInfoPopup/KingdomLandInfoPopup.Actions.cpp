#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"

#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/Army/MarchActions.h"
#include "Project/Popup/Army/MercenaryRecruitPopup/MercenaryRecruitPopup.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Community/Invitations.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Heroes/HeroMessagePopup/HeroMessagePopup.h"
#include "Project/Popup/Lands/HoldingActions.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Trade/DiplomacyPopup/DiplomacyPopup.h"

#include <cmath>

using enum Message;
using Action = GLEnum::KingdomActionType;
using GLEnum::QuestRewardType;

namespace
{
SpriteMessageData CostLine(QuestRewardType type, int count)
{
    return {SNConst::GetQuestRewardIconSpriteName(type), 0.5f,
            Format("{0} [ff9c00]{1}[-]", StringUtil::GetRewardTypeString(type), -count)};
}

void TellOfSummons()
{
    const ManageInfoData& tuning = Tuning();
    FlyReward({QuestRewardType::Diamond, -tuning.m_ShrineCorpsCallDiaCount}, {-50, -50}, 150, {1.2f, 1.44f}, 0.8f);
    FlyReward({QuestRewardType::Reputation, -tuning.m_ShrineCorpsCallReputationValue}, {-20, -50}, 150, {1.2f, 1.44f},
              0.8f, 0.5f);
    const Ref<HeroMessagePopup> popup = PopupMgr().ShowPopup<HeroMessagePopup>();
    popup->m_HeroUnitData = DM::Inst().GetHeroUnitData(tuning.m_ShrineCorpsCallHeroID);
    popup->m_MsgText =
        Words(HellCallSuccess2, StringUtil::TimeInWords(TimeManager::GetTimeSpan(tuning.m_NPCActionEndInterval)));
}
} // namespace

void KingdomLandInfoPopup::OnActionBtnClick(Action action)
{
    switch (action)
    {
    case Action::Attack:
    case Action::Scouting:
    case Action::Convoy:
    case Action::Moving:
    case Action::Settlement:
    case Action::Dispatch: return OnActionStart(action);
    case Action::Visit:
        return m_SelectedLandData->IsCurrentTerritory()
                   ? HoldingSwitch::RequestTerritoryInfo()
                   : HoldingSwitch::RequestSetCurrentTerritory(m_SelectedLandData->m_TerritoryID);
    case Action::Trade:
        PopupMgr().ShowPopup<DiplomacyPopup>()->m_TargetTerritoryID = m_SelectedLandData->m_TerritoryID;
        return;
    case Action::Recruiting: return OnActionRecruiting();
    case Action::QuickSlot: return GL::Inst().ShowUnderConstPopup("퀵슬롯");
    case Action::ResVilAbandon:
        return Confirm(AbandonResVilConfirmTitle, AbandonResVilConfirmMessage, HANDLER(OnActionResVilAbandon));
    case Action::TerritoryAbandon: return HoldingActions::Desert(m_SelectedLandData, HANDLER(GiveUpLand));
    case Action::CallHellArmUnit: return OfferHellArmUnit();
    default: return;
    }
}

// ---- Starting a march

void KingdomLandInfoPopup::OnActionStart(Action action)
{
    if (m_SelectedLandData->m_LandType == GLEnum::KingdomLandType::Hell)
    {
        if (action == Action::Scouting && m_ActionData)
            MarchActions::Scout(m_ActionData, Contents()["Scouting"]->WorldPosition());
        return;
    }
    if (!KingdomActionPopup::CheckLimits(action, *m_SelectedLandData))
        return;
    const Ref<KingdomActionPopup> setUp = PopupMgr().ShowPopup<KingdomActionPopup>();
    setUp->m_SelectedLandData = m_SelectedLandData;
    setUp->m_SelectedActionType = action;
    setUp->m_EndProcessCallBack = HANDLER(ClosePopup);
}

// ---- Recruiting in a village, and abandoning it

void KingdomLandInfoPopup::AskForVillage()
{
    using Result = KingdomLandVilInfoCBData;
    const KingdomLandData& land = *m_SelectedLandData;
    m_ResVilTerritoryData = nullptr;
    if (!land.IsResourceVil() || !land.IsMine())
        return;
    HttpNetMgr().KingdomLandVilInfo(
        land.m_Kingdom.m_KingdomID, land.m_LandIndex,
        Reply(&Result::VilInfoResCode)
            .Then({this, [this](const Result& result) { m_ResVilTerritoryData = result.VilTerritoryData; }})
            // The player has lost this village. The reply has updated the map, but not the list of the player's lands.
            .On(Result::VILINFO_OTHERS, [] { HttpNetMgr().TerritoryList({}); })
            .Failed(HANDLER(ClosePopup)));
}

void KingdomLandInfoPopup::OnActionRecruiting()
{
    if (!m_ResVilTerritoryData)
        return;
    const Ref<MercenaryRecruitPopup> popup = PopupMgr().ShowPopup<MercenaryRecruitPopup>();
    popup->m_KingdomLandData = m_SelectedLandData;
    popup->m_CorpsTerritoryData = m_ResVilTerritoryData;
    popup->m_OnFailed = HANDLER(AskForVillage);
}

void KingdomLandInfoPopup::OnActionResVilAbandon()
{
    using Result = KingdomVilAbandonCBData;
    HttpNetMgr().KingdomVilAbandon(m_SelectedLandData->m_Kingdom.m_KingdomID, m_SelectedLandData->m_LandIndex,
                                   Reply(&Result::AbandonResCode)
                                       .Then(HANDLER(ClosePopup))
                                       .Invalid({Result::ABANDON_FAIL_OTHERS}, HANDLER(GiveUpLand))
                                       .Failed(HANDLER(GiveUpLand)));
}

// Closes the popup and loads the land again. This doesn't abandon the land.
void KingdomLandInfoPopup::GiveUpLand()
{
    ClosePopup();
    HttpNetMgr().KingdomLandList(m_SelectedLandData->m_Kingdom.m_KingdomID, m_SelectedLandData->m_LandIndex, {});
}

// ---- Summoning an army against a shrine

void KingdomLandInfoPopup::OfferHellArmUnit()
{
    using Status = GLEnum::GuildDiplomacyStatus;
    const GuildData& guilds = Guilds();
    const int64_t guildID = m_SelectedLandData->m_UserGuildID;
    if (guilds.IsMyGuildBankruptcy())
        return GL::Inst().ShowAlertPopup(CantActionBankruptcyTitle, BaseFailBankruptcy);
    if (m_SelectedLandData->IsUserGuildBankruptcy())
        return GL::Inst().ShowAlertPopup(CantActionBankruptcyTitle, CantActionBankruptcyMessage);
    if (guilds.IsSameGuild(guildID))
        return GL::Inst().ShowAlertPopup(CantActionAttackGuildMemberTitle, CantActionAttackGuildMemberMessage);
    const Status status = guilds.IsMyGuild() ? guilds.MyGuild()->GetGuildDiplomacy(guildID) : Status::None;
    if (status == Status::Dependency || status == Status::Master)
        return GL::Inst().ShowAlertPopup(CantActionAttackDependencyTitle, CantActionAttackDependencyMessage,
                                         GuildData::ReadMyGuild);
    GL::Inst().ShowDetailConfirmPopup(
        HellCallTitle, HellCallSubTitle,
        {CostLine(QuestRewardType::Diamond, Tuning().m_ShrineCorpsCallDiaCount),
         CostLine(QuestRewardType::Reputation, Tuning().m_ShrineCorpsCallReputationValue)},
        OnYes(HANDLER(OnActionCallHellArmUnit)));
}

void KingdomLandInfoPopup::OnActionCallHellArmUnit()
{
    using Result = KingdomShrineCorpsCallCBData;
    const KingdomLandData& land = *m_SelectedLandData;
    const Handler<> close = HANDLER(ClosePopup);
    const Handler<> giveUp = HANDLER(GiveUpLand);
    if (!CheckDiamonds(Tuning().m_ShrineCorpsCallDiaCount))
        return;
    if (User().m_ReputationValue < Tuning().m_ShrineCorpsCallReputationValue)
        return GL::Inst().ShowAlertPopup(LackReputationCallHellArmUnitTitle, LackReputationCallHellArmUnitMessage,
                                         [close] { close.CallIfAlive(); });
    if (!land.IsResourceVil() && (CurrTerritory()->HasDispatchingHero(land.m_TerritoryID) ||
                                  AllMarches().HasDispatchingAction(land.m_TerritoryID)))
        return GL::Inst().ShowAlertPopup(CantActionAttackDispatchTitle, CantActionAttackDispatchMessage);
    HttpNetMgr().KingdomShrineCorpsCall(
        land.m_Kingdom.m_KingdomID, land.m_LandIndex,
        Reply(&Result::CallResCode)
            .Then({this, [] { TellOfSummons(); }})
            .Alert(Result::CALL_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage, close)
            .Alert(Result::CALL_FAIL_REPUTATION, LackReputationCallHellArmUnitTitle,
                   LackReputationCallHellArmUnitMessage, close)
            .Invalid({Result::CALL_FAIL_INVALID}, giveUp)
            .Alert(Result::CALL_FAIL_ATTACK_SHIELD, CantActionAttackTitle, CantActionAttackMessage, giveUp)
            .Alert(Result::CALL_FAIL_ATTACKDISPATCH, CantActionAttackDispatchTitle, CantActionAttackDispatchMessage,
                   close)
            .Alert(Result::CALL_FAIL_ABNORMA, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage, close)
            .Failed(close));
}

// ---- Invitations to the player's family

void KingdomLandInfoPopup::OnFamilyReqBtnClick()
{
    const Handler<> waiting{this, [this] { ShowFamilyState(GLEnum::FamilyState::Wait); }};
    Invitations::OfferFamily(m_SelectedLandData->m_UserNickName,
                             {.asked = waiting,
                              .askedBefore = waiting,
                              .isFamily = {this, [this] { ShowFamilyState(GLEnum::FamilyState::Family); }},
                              .isNoOtherLord = HANDLER(ClosePopup)});
}

void KingdomLandInfoPopup::CancelFamilyRequest()
{
    const auto done = [this]
    {
        GL::Inst().ShowInstantMessage(FamilyCanceledMessage);
        ShowFamilyState(GLEnum::FamilyState::None);
    };
    Invitations::WithdrawFromFamily(m_SelectedLandData->m_UserID, {this, done}, HANDLER(ClosePopup));
}

// Sets the state here, since `m_SelectedLandData` may be a march's copy of the land. The server's reply doesn't update
// such a copy.
void KingdomLandInfoPopup::ShowFamilyState(GLEnum::FamilyState state)
{
    m_SelectedLandData->m_FamilyState = state;
    UpdateStateUI();
}
