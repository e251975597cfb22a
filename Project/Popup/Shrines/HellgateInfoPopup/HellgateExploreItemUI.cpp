#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateExploreItemUI.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using GLEnum::ExplorationStatus;

namespace
{
using Explorer = ShrineExplorationInfoData::ExploreHeroData;

constexpr size_t MAX_LINE_PER_MEMBER = 5;
constexpr float MEMBER_GAP = 98;
constexpr float REWARD_ITEM_GAP = 146;
constexpr float FOLD_SECONDS = 0.3f;
constexpr float ARRIVAL_SECONDS = 0.15f;
constexpr Vec2 SMALL{0.4f, 0.4f};

int64_t MostEssence(const ShrineExplorationData& venture)
{
    using enum GLEnum::QuestRewardType;
    int64_t most = 0;
    for (const Ptr<CommonRewardBase>& reward : venture.m_RewardList)
        if (reward->m_RewardType >= Water && reward->m_RewardType <= Earth)
            most = std::max(most, reward->RewardCount());
    return most;
}

void ShowFace(const Ref<SceneObject>& frame, const Ptr<Explorer>& explorer)
{
    const auto portrait = frame->Get<PopupCommonHeroProfileUI>();
    portrait->SetForeign(explorer ? explorer->HeroUnitData() : nullptr, explorer ? explorer->m_UserNickName : "");
    portrait->UpdateLevelUI(explorer ? explorer->m_Level : 0);
}

// Shows the previous hero in a copy of `frame`, which shrinks and fades. The new hero appears in `frame` itself.
void LetGo(const Ref<SceneObject>& frame, const Ptr<Explorer>& explorer)
{
    const Ref<SceneObject> former = frame->Copy();
    former->SetName("Former");
    former->SetActive(true);
    ShowFace(former, explorer);
    const TweenTiming timing{.duration = ARRIVAL_SECONDS, .ease = Ease::Out};
    AddTween<TweenScale>(former, Vec2{1, 1}, SMALL, timing);
    AddTween<TweenAlpha>(former, 1.f, 0.f, timing, [former] { Destroy(former); });
}

void ShowExplorer(const Ref<SceneObject>& frame, Ptr<Explorer>& shown, const Ptr<Explorer>& explorer)
{
    const Ptr<Explorer> former = std::exchange(shown, explorer);
    const bool isSame = former && explorer && former->m_HeroID == explorer->m_HeroID;
    if (former && !isSame && frame->IsActive())
        LetGo(frame, former);
    if (explorer && !isSame)
    {
        RemoveTweens(frame);
        const TweenTiming timing{.duration = ARRIVAL_SECONDS, .ease = Ease::In};
        AddTween<TweenScale>(frame, SMALL, {1, 1}, timing);
        AddTween<TweenAlpha>(frame, 0.2f, 1.f, timing);
    }
    ShowFace(frame, explorer);
}
} // namespace

void HellgateExploreItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    view.OnTap("Select", {this, [this] { Select(true); }});
    view.OnTap("Deselect", {this, [this] { Select(false); }});
    view.OnTap("Resting", {this, []
                           {
                               GL::Inst().ShowAlertPopup(Message::ShrineExplorationStartTitle,
                                                         Message::HeroInviteFailExplorationRestartCooltime);
                           }});
    using enum PartyAction;
    for (const auto& [button, action] : {std::pair("LeaderBtn", PickLeader),
                                         {"ChangeBtn", PickLeader},
                                         {"MemberBtn", ShowMembers},
                                         {"Ready", Start},
                                         {"Leaderless", Start},
                                         {"Unable", StartWithTooMany},
                                         {"Cancel", Cancel},
                                         {"Result", Claim}})
        view.OnTap(button, {this, [this, action = action] { m_OnAction(action, m_Data); }});
    view.SetText("Select/TimeLabel",
                 StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(Tuning().m_ShrineExpDurationTime)));
    view.Repeat(
        "MemberItem", MAX_MEMBER, {MEMBER_GAP, -MEMBER_GAP}, [](View, size_t) {}, MAX_LINE_PER_MEMBER);
}

void HellgateExploreItemUI::SetUIData()
{
    const ShrineExplorationData& venture = *m_Data->ShrineExplorationData();
    const View head = View(Node()).At("HeadUI");
    head.SetSprite("ProfileSprite", venture.m_ProfileSpriteName);
    head.SetText("NameLabel", venture.Title());
    head.SetText("DescLabel", venture.Description());
    ShowRewards(venture);
    UpdateButtonUI();
}

void HellgateExploreItemUI::ShowRewards(const ShrineExplorationData& venture)
{
    std::vector<std::pair<std::string, std::string>> rewards;
    if (const int64_t essence = MostEssence(venture); essence > 0)
        rewards.emplace_back(venture.m_EssenceIconSpriteName, Words(Caption::ShrineExpRewardEssence, essence));
    if (!venture.m_ItemIconSpriteName.empty())
        rewards.emplace_back(venture.m_ItemIconSpriteName, Words(Caption::ShrineExpRewardItem));
    if (const auto rarity = DM::Inst().GetHeroItemData(Tuning().m_ShrineExpHellItemID);
        rarity && venture.m_HellItemProb > 0)
        rewards.emplace_back(rarity->m_ProfileSpriteName,
                             StringUtil::GetPercentString(venture.m_HellItemProb, 0, false, false));
    View(Node()).Repeat("RewardItem", rewards.size(), {REWARD_ITEM_GAP, 0},
                        [&](View cell, size_t index)
                        {
                            cell.SetSprite("IconSprite", rewards[index].first);
                            cell.SetText("CountLabel", rewards[index].second);
                        });
}

void HellgateExploreItemUI::UpdateButtonUI()
{
    const ShrineExplorationInfoData& party = *m_Data;
    const bool isReady = party.m_ExplorationStatus == ExplorationStatus::Ready;
    const DateTime restEnd =
        party.m_EndTime.AddSeconds(party.m_StartTime.IsNone() ? double(Tuning().m_ShrineExpInterval) : 0);
    const bool isResting = isReady && TimeMgr().ServerTime() < restEnd;
    const bool isFormed = !isResting && (!isReady || party.GetExploreHeroCount(true) > 0);
    const bool isOpen = !isResting && !isFormed;
    if (!isOpen)
        m_SelectedID = -1;
    const bool isSelected = m_SelectedID == party.m_ExplorationID;

    const View view = Node();
    view.Show("Resting", isResting);
    view.Show("Select", isOpen && !isSelected);
    view.Show("Deselect", isSelected);
    view.Show("Cancel", isFormed);
    if (isResting)
        view.Get<CountdownUI>("Resting/TimeLabel")->Until(restEnd, HANDLER(UpdateButtonUI));
    Unfold(isFormed || isSelected);
    ShowParty();
}

void HellgateExploreItemUI::Select(bool isSelected)
{
    m_SelectedID = isSelected ? m_Data->m_ExplorationID : -1;
    UpdateButtonUI();
}

// Unfolds or folds the part of the row that shows the party, starting from its current angle.
void HellgateExploreItemUI::Unfold(bool isOpen)
{
    if (std::exchange(m_IsUnfolded, isOpen) == isOpen)
        return;
    const Ref<SceneObject> leaf = View(Node())["ExploreMemberUI"];
    leaf->SetActive(true);
    RemoveTweens(leaf);
    AddTween<TweenRotation>(leaf, std::nullopt, {isOpen ? 0.f : 90.f, 0, 0},
                            {.duration = FOLD_SECONDS, .ease = isOpen ? Ease::In : Ease::Out});
    const TweenTiming fade = isOpen ? TweenTiming{.duration = ARRIVAL_SECONDS, .ease = Ease::In}
                                    : TweenTiming{.duration = FOLD_SECONDS, .delay = FOLD_SECONDS, .ease = Ease::Out};
    AddTween<TweenAlpha>(leaf, std::nullopt, isOpen ? 1.f : 0.f, fade, {this, [=] { leaf->SetActive(isOpen); }});
}

void HellgateExploreItemUI::ShowParty()
{
    const ShrineExplorationInfoData& party = *m_Data;
    const int places = party.ShrineExplorationData()->m_MemberMaxCount;
    const auto chosen = party.JoinHeroList(false);
    const bool hasLeader = party.m_MasterHiredID != -1;
    const bool isOut = party.m_ExplorationStatus == ExplorationStatus::Exploring;

    const View view = View(Node()).At("ExploreMemberUI");
    ShowExplorer(view["Leader"], m_Shown.front(), party.m_ExploreHeroDict.Get(party.m_MasterHiredID));
    for (size_t index = 0; index < MAX_MEMBER; ++index)
    {
        const View slot = view.At(Format("MemberItem{0}", index));
        ShowExplorer(slot["Portrait"], m_Shown[index + 1], index < chosen.size() ? chosen[index] : nullptr);
        slot.Show("LockSprite", int(index) >= places);
    }
    view.Show("LeaderBtn", !isOut && !hasLeader);
    view.Show("ChangeBtn", !isOut && hasLeader);
    view.Show("MemberBtn", (hasLeader && places > 0) || party.GetExploreHeroCount(false) > 0);
    view.SetText("MemberBtn",
                 Words(Caption::PartyMembers, StringUtil::GetOverString(places, std::ssize(chosen)), places));
    ShowRunButton();
}

void HellgateExploreItemUI::ShowRunButton()
{
    const ShrineExplorationInfoData& party = *m_Data;
    const bool isOut = party.m_ExplorationStatus == ExplorationStatus::Exploring;
    const DateTime end =
        isOut ? party.m_EndTime : party.m_CheckTime.AddSeconds(double(Tuning().m_ShrineExpStartInterval));
    const bool isCounting = TimeMgr().ServerTime() < end;
    const bool hasTooMany = party.GetJoinHeroCount(false) > party.ShrineExplorationData()->m_MemberMaxCount;
    const std::string_view shown = isOut                         ? (isCounting ? "Progress" : "Result")
                                   : isCounting                  ? "Waiting"
                                   : hasTooMany                  ? "Unable"
                                   : party.m_MasterHiredID == -1 ? "Leaderless"
                                                                 : "Ready";
    const View view = View(Node()).At("ExploreMemberUI");
    for (const std::string_view button : {"Progress", "Result", "Waiting", "Unable", "Leaderless", "Ready"})
        view.Show(button, button == shown);
    const auto onEnd = [this, isOut]
    {
        ShowRunButton();
        if (!isOut)
            m_OnAction(PartyAction::CountMembers, m_Data);
    };
    if (isCounting)
        view.At(shown).Get<CountdownUI>("TimeLabel")->Until(end, {this, onEnd});
}
