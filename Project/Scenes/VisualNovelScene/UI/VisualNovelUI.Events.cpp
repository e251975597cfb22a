// The scenes of a story in which the player makes a choice, types a name, designs a flag or gets a reward.
#include "Project/Scenes/VisualNovelScene/UI/VisualNovelUI.h"

#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/Build.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Options/FlagCreatePopup/FlagCreatePopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/VisualNovelScene/UI/VNInputUI.h"
#include "Project/Scenes/VisualNovelScene/UI/VNLogUI.h"

#include <any>

using GLEnum::VNSceneMode;

namespace
{
constexpr float DURATION_REWARD_EFFECT = 0.8f;
constexpr float DURATION_REWARD_EFFECT_GAB = 0.5f;
constexpr float BRANCH_GAP = 30;

// The callback of the requests that change the town's name or the flag. The replies to both have the same codes.
NetCallBack ChangeReply(const Handler<>& goOn)
{
    using Result = VNChangeTerrNameCBData;
    return Reply(&Result::ChangeResCode)
        .Then(goOn)
        .Alert(Result::CHANGE_FAIL_INVALIDDATA, Message::InvalidInputTitle, Message::InvalidInputMessage)
        .Invalid({Result::CHANGE_FAIL_INVALIDVN}, goOn);
}

Ptr<HeroUnitData> HeroineOf(const CommonRewardBase& reward)
{
    using enum GLEnum::QuestRewardType;
    const auto type = reward.m_RewardType;
    if (type != TakeHeroCard && type != ExchangeHeroCard && type != UpgradeHeroCard)
        return nullptr;
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(reward.m_RewardTarget);
    const bool isRare = hero && (hero->HasComingSection(GLEnum::HeroSectionType::NPC) ||
                                 hero->HasComingSection(GLEnum::HeroSectionType::Unique));
    return isRare ? hero : nullptr;
}
} // namespace

// ---- Choices of the player

void VisualNovelUI::CheckBranchList()
{
    if (m_SceneData->BranchCount() > 1)
        SetBranchData();
    else if (m_SceneData->IsEventScene())
        SaveSceneLog(m_SceneData->GetFirstBranchData());
    else
        Follow(m_SceneData->GetFirstBranchData());
}

void VisualNovelUI::SetBranchData()
{
    const VisualNovelDataMgr& stories = Stories();
    Ptr<VNSceneBranchData> chosenBefore;
    if (m_IsReplayMode && stories.HasCurrVisualNovelLogData(m_SceneData->m_ID))
        chosenBefore = stories.GetTakenBranch(*m_SceneData);
    std::vector<Ptr<VNSceneBranchData>> branches = m_SceneData->GetBranchDataList();
    std::ranges::sort(branches, {}, [](const Ptr<VNSceneBranchData>& branch) { return branch->m_ID; });

    const View view(Node());
    view.Show("Branches", true);
    view.Show("ToggleBtn", true);
    const float step = view.Get<Widget>("NodeSrc")->Size().y + BRANCH_GAP;
    view["BranchNode"]->SetY(step * float(branches.size() - 1) / 2);
    view.Repeat("NodeSrc", branches.size(), {0, -step},
                [&](View row, size_t i)
                {
                    const Ptr<VNSceneBranchData> branch = branches[i];
                    const bool canSelect = !chosenBefore || chosenBefore == branch;
                    row.SetText("NodeLabel", User().GetVNReplacedString(branch->Content()));
                    row.OnTap("", {this, [this, branch] { OnBranchNodeClick(branch); }});
                    row.Get<TouchArea>()->SetEnabled(canSelect);
                    row[""]->SetAlpha(canSelect ? 1 : 0.5f);
                });
}

void VisualNovelUI::OnBranchNodeClick(const Ptr<VNSceneBranchData>& branch)
{
    m_Log->AddBranchSelectLog(*branch);
    SaveSceneLog(branch);
}

// ---- Entering names, and designing the flag

void VisualNovelUI::ShowInputUI()
{
    const ManageInfoData& limits = Tuning();
    if (m_InputUI->IsActive())
        return;
    if (m_SceneData->m_SceneMode == VNSceneMode::InputPlayerName)
        m_InputUI->Ask(Caption::OptNickName, limits.m_MinCharNickName, limits.m_MaxCharNickName, HANDLER(OnNickName));
    else if (m_SceneData->m_SceneMode == VNSceneMode::InputTerritoryName)
        m_InputUI->Ask(Caption::OptTerritoryName, limits.m_MinCharTerrName, limits.m_MaxCharTerrName,
                       HANDLER(OnTerritoryName));
    else
    {
        const Ref<FlagCreatePopup> editor = PopupMgr().ShowPopup<FlagCreatePopup>();
        editor->m_IsVisualNovel = true;
        editor->m_ChangeUserSymbolCallback = HANDLER(ChangeUserSymbolCallback);
    }
}

void VisualNovelUI::OnNickName(const std::string& name)
{
    if (!IsLive())
        return OnInputDone();
    using Result = VNChangeNickNameCBData;
    HttpNetMgr().VNChangeNickName(
        m_SceneData->m_ID, name,
        Reply(&Result::ChangeResCode)
            .Then(HANDLER(OnInputDone))
            .Alert(Result::CHANGE_FAIL_ALREADYEXIST, Message::AlreadyExistedNickTitle,
                   Message::AlreadyExistedNickMessage)
            .Alert(Result::CHANGE_FAIL_INVALIDDATA, Message::InvalidInputTitle, Message::InvalidInputMessage)
            .Invalid({Result::CHANGE_FAIL_INVALIDVN}, HANDLER(OnInputDone)));
}

void VisualNovelUI::OnTerritoryName(const std::string& name)
{
    if (!IsLive())
        return OnInputDone();
    HttpNetMgr().VNChangeTerrName(m_SceneData->m_ID, name, ChangeReply(HANDLER(OnInputDone)));
}

void VisualNovelUI::ChangeUserSymbolCallback(int markID, int markColorID, int flagID, int flagColorID)
{
    if (!IsLive())
        return OnInputDone();
    HttpNetMgr().VNChangeUserSymbol(m_SceneData->m_ID, markID, markColorID, flagID, flagColorID,
                                    ChangeReply(HANDLER(OnInputDone)));
}

void VisualNovelUI::OnInputDone()
{
    m_InputUI->Node().SetActive(false);
    CheckBranchList();
}

// ---- Saving the story's progress, and accepting its quest

// `branch` is null for the last scene.
void VisualNovelUI::SaveSceneLog(const Ptr<VNSceneBranchData>& branch)
{
    const bool isLast = m_SceneData->m_SceneMode == VNSceneMode::Finish;
    if (!IsLive())
        return isLast ? m_OnEnd() : Follow(branch);

    using Result = VisualNovelSceneLogCBData;
    HttpNetMgr().VisualNovelSceneLog(
        m_SceneData->m_ID, branch ? branch->m_ID : 0,
        Reply(&Result::SceneLogResCode)
            .Then({this, [this, branch](const Result& result) { OnSceneLogged(branch, result.HiredLogID); }})
            .On(Result::SCENE_LOG_FAIL_EXIST, {this, [this] { CatchUp(true); }})
            .On(Result::SCENE_LOG_FAIL_NOREWARDDATA, {this, [=, this] { isLast ? TakeQuest() : Follow(branch); }})
            .Failed({this, [this] { CatchUp(false); }})
            .Behind(Cover::Quiet));
}

// Called when logging the scene has failed: perhaps only the reply was lost. Asks the server whether it has logged the
// scene. If it has, the story continues. Otherwise the player can try again, unless the server has refused the scene as
// already logged (`isRefused`): then the story ends.
void VisualNovelUI::CatchUp(bool isRefused)
{
    const auto goOn = [this, isRefused]
    {
        const VisualNovelDataMgr& stories = Stories();
        if (!stories.HasCurrVisualNovelLogData(m_SceneData->m_ID))
        {
            if (isRefused)
                GL::Inst().ShowAlertPopup(Message::AlreadyExistedTitle, Message::AlreadyExistedMessage, m_OnEnd);
            return;
        }
        if (m_SceneData->m_SceneMode == VNSceneMode::Finish)
            return TakeQuest();
        Follow(stories.GetTakenBranch(*m_SceneData));
    };
    HttpNetMgr().VisualNovelLogList(m_VisualNovelData->m_ID, Reply().Then({this, goOn}));
}

void VisualNovelUI::OnSceneLogged(const Ptr<VNSceneBranchData>& branch, int64_t hiredLogID)
{
    if (m_SceneData->m_SceneMode == VNSceneMode::Finish)
        return TakeQuest();
    if (m_SceneData->m_SceneMode != VNSceneMode::Reward)
        return Follow(branch);

    if (!Build::IsDized())
        StartRoutine(CheckRewardGetHeroine(m_SceneData, hiredLogID));
    StartRoutine(FollowAfterRewards(branch));
}

// The server has logged the story as finished by now, so even after a failure here the player can take the quest from
// the list.
void VisualNovelUI::TakeQuest()
{
    using Result = QuestProgressOrderCBData;
    using AtShrine = ShrineQuestProgressOrderCBData;
    const UserQuestData& quest = *Stories().CurrUserQuestData();
    if (quest.m_QuestData->m_QuestType == GLEnum::QuestType::Shrine)
        return HttpNetMgr().ShrineQuestProgressOrder(
            quest.m_OrderedID,
            Reply(&AtShrine::QuestResCode)
                .Then(m_OnEnd)
                .Invalid({AtShrine::ORDER_FAIL_INVAILDSHRINE, AtShrine::ORDER_FAIL_INVAILDTARGET}, m_OnEnd)
                .Failed(m_OnEnd));
    HttpNetMgr().QuestProgressOrder(quest.m_OrderedID, GLEnum::QuestProgressType::Ordered,
                                    Reply(&Result::QuestResCode)
                                        .Then(m_OnEnd)
                                        .Invalid({Result::QUEST_ORDER_FAIL_INVALID}, m_OnEnd)
                                        .Failed(m_OnEnd));
}

// ---- Showing and sharing a scene's rewards

Routine VisualNovelUI::CallRewardEffect(Ptr<VNSceneData> scene)
{
    const std::vector<Ptr<CommonRewardBase>> rewards = scene->GetCommonRewardDataList();
    for (size_t i = 0; i < rewards.size(); ++i)
        FlyReward(*rewards[i], {30 * float(i) - 50, -50}, 150, {1.2f, 1.44f}, DURATION_REWARD_EFFECT,
                  DURATION_REWARD_EFFECT_GAB * float(i));
    co_await Seconds(DURATION_REWARD_EFFECT + DURATION_REWARD_EFFECT_GAB * (float(rewards.size()) - 1));
}

Routine VisualNovelUI::FollowAfterRewards(Ptr<VNSceneBranchData> branch)
{
    // The cover blocks taps until the rewards have arrived. It is invisible at first.
    const std::shared_ptr<void> cover = GL::Inst().HoldLoadingPopup(true);
    co_await Until(m_FlyingRewards);
    Follow(branch);
}

Routine VisualNovelUI::CheckRewardGetHeroine(Ptr<VNSceneData> scene, int64_t hiredLogID)
{
    const std::vector<Ptr<CommonRewardBase>> rewards = scene->GetCommonRewardDataList();
    co_await Seconds(DURATION_REWARD_EFFECT_GAB * float(rewards.size()));
    for (const Ptr<CommonRewardBase>& reward : rewards)
        if (const Ptr<HeroUnitData> heroine = HeroineOf(*reward))
            DM::Inst().FacebookShare(GLEnum::FacebookShareType::GetHeroine, heroine, hiredLogID);
}
