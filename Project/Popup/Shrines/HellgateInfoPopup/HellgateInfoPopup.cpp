#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateInfoPopup.h"

#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateQuestListUI.h"
#include "Project/Popup/Shrines/HellgateUserMngPopup/HellgateUserMngPopup.h"

using namespace HeroViews;
using enum Message;

namespace
{
using Party = Ptr<ShrineExplorationInfoData>;

// Finds the current record of an exploration. Each new list from the server replaces all records.
Party Listed(int64_t explorationID)
{
    return CurrTerritory()->GetShrineExplorationInfoData(explorationID);
}

int PlacesOf(const Party& party)
{
    return party->ShrineExplorationData()->m_MemberMaxCount;
}

std::string TooManyText(const Party& party)
{
    return Words(ExploreOverSelectHero, PlacesOf(party), party->GetJoinHeroCount(false) - PlacesOf(party));
}

void TellOfChange()
{
    User().ShrineExplorationUpdatedCallBack.Raise();
}

// Blocks the player's taps until the new list has arrived, since the rows on the screen are outdated.
void ReadList()
{
    HttpNetMgr().ShrineExplorationList(Reply().Behind(Cover::Quiet));
}

// Tells the player that too many heroes have joined. Reads the list first, since the message contains their current
// number.
void TellOfTooMany(int64_t explorationID)
{
    const auto tell = [explorationID]
    {
        if (const Party party = Listed(explorationID))
            GL::Inst().ShowAlertPopup(InvalidTargetTitle, TooManyText(party));
    };
    HttpNetMgr().ShrineExplorationList(Reply().Behind(Cover::Quiet).Then(tell));
}

void Start(const Party& party)
{
    using Result = ShrineExplorationStartCBData;
    HttpNetMgr().ShrineExplorationStart(
        party->m_ExplorationID,
        Reply(&Result::StartResCode)
            .Behind(Cover::Quiet)
            .Then(ReadList)
            .Invalid({Result::START_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Alert(Result::START_FAIL_LEADER, InvalidTargetTitle, ShrineExplorationNotLeader)
            .On(Result::START_FAIL_OVERMEMBER, [id = party->m_ExplorationID] { TellOfTooMany(id); })
            .Otherwise([] { TellInvalidTarget(ReadList); }));
}

void OfferStart(const Party& party)
{
    if (!party->GetLeaderHeroData())
        return GL::Inst().ShowAlertPopup(InvalidTargetTitle, ShrineExplorationNotLeader);
    const int chosen = party->GetJoinHeroCount(false);
    const int places = PlacesOf(party);
    const int couldGoToo = std::min(party->GetExploreHeroCount(false), places) - chosen;
    Confirm(ShrineExplorationStartTitle,
            couldGoToo > 0 ? Words(ShrineExplorationStartConfirm3, chosen, places, couldGoToo)
                           : Words(ShrineExplorationStartConfirm2, chosen, places),
            [party] { Start(party); });
}

void Cancel(int64_t explorationID)
{
    using Result = ShrineExplorationCancelCBData;
    HttpNetMgr().ShrineExplorationCancel(
        explorationID,
        Reply(&Result::CancelResCode)
            .Then(ReadList)
            .Invalid({Result::CANCEL_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Invalid({Result::CANCEL_FAIL_INVALIDTARGET, Result::CANCEL_FAIL_INVALIDEXPLORATION}, ReadList)
            .Alert(Result::CANCEL_FAIL_ALREADYSTART, ShrineExplorationCancelTitle,
                   ShrineExplorationCancelFailAlreadyStart, ReadList));
}

void OfferCancel(const Party& party)
{
    if (party->m_ExplorationStatus == GLEnum::ExplorationStatus::Exploring)
        return GL::Inst().ShowAlertPopup(ShrineExplorationCancelTitle, ShrineExplorationCancelFailAlreadyStart);
    const std::string rest = StringUtil::TimeInWords(TimeManager::GetTimeSpan(Tuning().m_ShrineExpInterval));
    Confirm(ShrineExplorationCancelTitle, Words(ShrineExplorationCancelConfirm, rest),
            [id = party->m_ExplorationID] { Cancel(id); });
}

// Requests the rewards when the player taps "Result". The player needs this button only if the automatic request by
// HeroShrineExpData has failed.
void Claim(const Party& party)
{
    const auto onClaimed = []
    {
        GL::Inst().ShowInstantMessage(ShrineExploreCompleteMessage);
        TellOfChange();
    };
    HttpNetMgr().ShrineExplorationReward(party->m_ExplorationID, Reply(&ShrineExplorationRewardCBData::RewardResCode)
                                                                     .Behind(Cover::None)
                                                                     .Then(onClaimed)
                                                                     .Otherwise(TellOfChange)
                                                                     .Failed(TellOfChange));
}
} // namespace

void HellgateInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ExploreTab"], NoInfoExplorationListMessage);
    View(m_PopupPanelObj)["QuestTab"]->Add<HellgateQuestListUI>();
    User().ShrineExplorationUpdatedCallBack.Add(HANDLER(FollowExplorations));
    Holding().ShrineExplorationDataUpdateCallBack.Add(HANDLER(ShowExplorations));
    Holding().TerritoryBuildingStatusChangedCallBack.Add(HANDLER(ShowExplorations));
}

void HellgateInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    if (tabIndex != STATE_TAB)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::HellgateInfoPopup, tabIndex));
    View(m_PopupPanelObj).Show("QuestTab", Tab(tabIndex) == Tab::Quest);
    View(m_PopupPanelObj).Show("ExploreTab", Tab(tabIndex) == Tab::Explore);
    m_List->Clear();
    AskForExplorations();
}

void HellgateInfoPopup::AskForExplorations()
{
    if (Tab(ActiveTab()) == Tab::Explore)
        HttpNetMgr().ShrineExplorationList(Reply().Behind(Cover::Quiet).Failed({this, [this] { m_List->Clear(); }}));
}

// Called when a party has returned, or when one may set out.
void HellgateInfoPopup::FollowExplorations()
{
    if (Tab(ActiveTab()) == Tab::Explore)
        HttpNetMgr().ShrineExplorationList(Reply().Unasked(HANDLER(FollowExplorations)));
}

void HellgateInfoPopup::ShowExplorations()
{
    if (Tab(ActiveTab()) == Tab::Explore)
        m_List->Show<HellgateExploreItemUI>("ExploreItemUI", Holding().GetShrineExplorationDataList(),
                                            [this](auto& row) { row.m_OnAction = HANDLER(OnPartyAction); });
}

void HellgateInfoPopup::OnPartyAction(PartyAction action, const Party& party)
{
    const int64_t id = party->m_ExplorationID;
    switch (action)
    {
    case PartyAction::PickLeader: return PickLeader(party);
    case PartyAction::ShowMembers: return ShowMembers(id);
    case PartyAction::Start: return OfferStart(party);
    case PartyAction::StartWithTooMany:
        return GL::Inst().ShowAlertPopup(HeroSelectTitle, TooManyText(party), {this, [this, id] { ShowMembers(id); }});
    case PartyAction::Cancel: return OfferCancel(party);
    case PartyAction::Claim: return Claim(party);
    case PartyAction::CountMembers: return FollowExplorations();
    }
}

void HellgateInfoPopup::PickLeader(const Party& party)
{
    const Ref<HeroSelectPopup> picker = PopupMgr().ShowPopup<HeroSelectPopup>();
    picker->m_HeroSelectionType = GLEnum::HeroSelectionType::NoArmCorp;
    picker->m_CurSelectedHeroData = Holding().GetHeroData(party->m_MasterHiredID);
    picker->SelectHeroCallBack = {this, [this, party](const Hero& hero)
                                  {
                                      if (hero->m_HiredID != party->m_MasterHiredID)
                                          NameLeader(party->m_ExplorationID, hero);
                                  }};
}

void HellgateInfoPopup::NameLeader(int64_t explorationID, const Hero& hero)
{
    using Result = ShrineExpInvitationApproveCBData;
    HttpNetMgr().ShrineExpInvitationApprove(
        explorationID, hero->m_HiredID, true, true,
        Reply(&Result::ApproveResCode)
            .Behind(Cover::Quiet)
            .Then(HANDLER(ShowExplorations))
            .Invalid({Result::APPROVE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Invalid({Result::APPROVE_FAIL_INVALIDINVITE, Result::APPROVE_FAIL_INVALIDEXPLORATION}, ReadList)
            .Alert(Result::APPROVE_FAIL_BEGINNER, HeroApproveTitle, HeroApproveFailBeginner)
            .Alert(Result::APPROVE_FAIL_ALREADYEXPLORATION, HeroApproveTitle, HeroApproveFailExplorationAlreadyStart)
            .Alert(Result::APPROVE_FAIL_ALREADYAPPROVE, HeroApproveTitle, HeroApproveFailExplorationAlreadyJoin)
            .Alert(Result::APPROVE_FAIL_MAXMEMBER, HeroApproveTitle, HeroApproveFailMaxMember)
            .Alert(Result::APPROVE_FAIL_UNABLEMOVE, HeroApproveTitle, HeroApproveFailMoveableHero)
            .Alert(Result::APPROVE_FAIL_ARMCORP, HeroSelectTitle, HeroApproveFailArmunit)
            .Alert(Result::APPROVE_FAIL_EXPLORECOOLTIME, HeroSelectTitle, HeroApproveFailCooltime));
}

// Loads the explorations again before it shows the members, since more heroes may have joined.
void HellgateInfoPopup::ShowMembers(int64_t explorationID)
{
    const auto open = [=, this]
    {
        if (const Party party = Listed(explorationID))
            HellgateUserMngPopup::Show(party).m_ExplorationDataUpdateCallBack = HANDLER(AskForExplorations);
    };
    HttpNetMgr().ShrineExplorationList(Reply().Behind(Cover::Quiet).Then({this, open}));
}
