#include "Project/Popup/Quests/QuestActions.h"

#include "Engine/Device/Links.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/SceneBase.h"

using namespace GLEnum;
using enum MessageStringType;
using QuestActions::Quest;

namespace
{
constexpr int LAST_SHARED_CHAPTER = 2;
constexpr float SPINNER_DELAY = 2;

void ReloadQuests()
{
    HttpNetMgr().QuestList(Reply<>());
}

// ---- Taking a mission

void OnOrdered(const QuestMissionData& mission, const QuestProgressOrderCBData& result)
{
    if (mission.HasEndCondition(QuestEndType::Review) && Build::ClientMarket() == MarketType::GooglePlay)
        App().Single<Links>().OpenStoreListing(GLConst::PackageIdentifier());
    else if (mission.HasEndCondition(QuestEndType::Review))
        GL::GoURL(result.MarketURL);
    if (mission.HasEndCondition(QuestEndType::CallHellArmUnit))
        UserInfoData::KingdomActionDataUpdate();
}

void Order(Quest quest)
{
    using Result = QuestProgressOrderCBData;
    HttpNetMgr().QuestProgressOrder(
        quest->m_OrderedID, QuestProgressType::Ordered,
        Reply(&Result::QuestResCode)
            .Then([mission = quest->MissionData()](const Result& result) { OnOrdered(*mission, result); })
            .Alert(Result::QUEST_ORDER_FAIL_INVALID, InvalidTargetTitle, InvalidTargetMessage, [] { ReloadQuests(); }));
}

void PlayStory(Quest quest)
{
    DM::Inst().VNDataMgr().SetCurrVisualNovel(quest->MissionData()->m_VisualNovelID, quest, SceneMgr().CurrSceneType());
    SceneMgr().CurrScene()->LaunchNextScene(SceneType::VisualNovelScene, false);
}

void AskIfStoryIsFinished(Quest quest, std::function<void(bool)> answer)
{
    HttpNetMgr().VisualNovelLogList(
        quest->MissionData()->m_VisualNovelID,
        Reply<>().Then({&*SceneMgr().CurrScene(), [=] { answer(DM::Inst().VNDataMgr().HasCurrVisualNovelLogEnd()); }}));
}

// ---- After a reward

void ShowHeroes(const UserQuestData& quest, const QuestMissionData& mission, int64_t hiredLogID)
{
    for (const Ptr<MissionRewardData>& reward : mission.GetRewardDataList())
    {
        const Ptr<HeroUnitData> hero =
            reward->IsHeroCard() ? DM::Inst().GetHeroUnitData(reward->m_RewardTarget) : nullptr;
        if (!hero)
            continue;
        if (hero->HasComingSection(HeroSectionType::NPC) || hero->HasComingSection(HeroSectionType::Unique))
            DM::Inst().FacebookShare(FacebookShareType::GetHeroine, hero, hiredLogID);
        else if (quest.m_QuestData->m_DailyQuestType != DailyQuestType::Merchant)
        {
            const Ref<TempleNewHeroPopup> popup = PopupMgr().ShowPopup<TempleNewHeroPopup>();
            popup->m_HeroUnitData = hero;
            popup->m_NewHeroType = TempleNewHeroPopup::NewHeroType::Reward;
        }
    }
}

// Once, when the last story of one of the first chapters is behind the player.
void OfferToShareChapter()
{
    const VisualNovelDataMgr& stories = DM::Inst().VNDataMgr();
    const Ptr<VisualNovelCategoryData> chapter = stories.GetLastMainQuestCategoryData(User().GetLastMainMissionID());
    if (!chapter || chapter->m_CategoryID > LAST_SHARED_CHAPTER)
        return;
    const int id = chapter->m_CategoryID;
    const size_t told = stories.VisualNovelReplayDataList(*chapter, User().GetUserQuestReplayList()).size();
    ConfigData& config = Config();
    if (told == 0 || int(told) != stories.GetCategoryCount(id) || !config.IsCurMainQuestChapterUpdated(id))
        return;
    config.CurMainQuestChapter.Set(id);
    DM::Inst().FacebookShare(FacebookShareType::MainQuest, {}, id);
}

Routine FollowReward(Ptr<UserQuestData> quest, Ptr<QuestMissionData> mission, int64_t hiredLogID)
{
    // Until the list is new, a premium quest still looks as if its reward were waiting.
    const auto cover = GL::Inst().HoldLoadingPopup(true, SPINNER_DELAY);
    co_await Seconds(QuestRewardsUI::EffectSeconds(mission->m_RewardDataDict.Count()));
    const auto goOn = [quest, mission, hiredLogID]
    {
        if (mission->HasHeroReward())
            HttpNetMgr().TerritoryHeroList(Reply<>().Then([=] { ShowHeroes(*quest, *mission, hiredLogID); }));
        else if (quest->m_QuestData->m_QuestType == QuestType::Main)
            OfferToShareChapter();
    };
    HttpNetMgr().QuestList(Reply<>().Then(goOn).Behind(Cover::Quiet, SPINNER_DELAY));
}

void LeaveShrine()
{
    if (CurrTerritory()->IsShrine())
        HoldingSwitch::GoToPrimary();
}
} // namespace

void QuestActions::ConfirmAccept(Quest quest)
{
    if (quest->MissionData()->HasEndCondition(QuestEndType::CallHellArmUnit))
        Confirm(QuestCallHellArmUnitTitle, QuestCallHellArmUnitConfirm, [quest] { Accept(quest); });
    else
        Accept(quest);
}

void QuestActions::Accept(Quest quest)
{
    if (!quest->MissionData()->HasVisualNovel())
        return Order(quest);
    AskIfStoryIsFinished(quest, [quest](bool isFinished) { isFinished ? Order(quest) : PlayStory(quest); });
}

void QuestActions::WatchAgain(Quest quest)
{
    if (quest->MissionData()->HasVisualNovel())
        AskIfStoryIsFinished(quest,
                             [quest](bool isFinished)
                             {
                                 if (isFinished)
                                     PlayStory(quest);
                             });
}

void QuestActions::TakeReward(Quest quest, Handler<> onRewarded)
{
    using Result = QuestProgressEndCBData;
    const auto rewarded = [quest, mission = quest->MissionData(), onRewarded](const Result& result)
    {
        onRewarded.CallIfAlive();
        if (MainUIManager::IsInit())
            MainUIManager::Inst().TutorialComplete();
        StartRoutine(&SceneMgr(), FollowReward(quest, mission, result.HiredLogID));
    };
    const bool hasStorage = CurrTerritory()->IsExistItemStorage();
    const std::pair<int, MessageStringType> refusals[] = {
        {Result::QUEST_END_FAIL_INVALID, InvalidTargetMessage},
        {Result::QUEST_END_FAIL_TIMEOVER, InvalidTargetMessage},
        {Result::QUEST_END_FAIL_DUPLICATEHERO, DuplicateHeroMessage},
        {Result::QUEST_END_FAIL_RECEVEDSHRINE, CantShrineRecevedPostMessage},
        {Result::QUEST_END_FAIL_LACKSTORAGE, hasStorage ? ItemTransFailStorageFull : ItemTransFailNotExistStorage},
        {Result::QUEST_END_FAIL_LACKITEM, ItemIsLackInStorage}};

    Reply reply(&Result::QuestResCode);
    reply.Then(rewarded).Alert(Result::QUEST_END_FAIL_INVALIDSHRINE, InvalidTargetTitle, InvalidTargetMessage,
                               [] { LeaveShrine(); });
    for (const auto& [code, message] : refusals)
        reply.Alert(code, InvalidTargetTitle, message, [] { ReloadQuests(); });
    HttpNetMgr().QuestProgressEnd(quest->m_OrderedID, reply);
}
