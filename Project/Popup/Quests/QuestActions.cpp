#include "Project/Popup/Quests/QuestActions.h"

#include "Engine/Device/Links.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Build.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/SceneBase.h"

using namespace GLEnum;
using enum Message;
using QuestActions::Quest;

namespace
{
constexpr int LAST_SHARED_CHAPTER = 2;
constexpr float SPINNER_DELAY = 2;

// Shrine quests have their own list and their own requests.
bool IsOfShrine(Quest quest)
{
    return quest->m_QuestData->m_QuestType == QuestType::Shrine;
}

void AskForListOf(Quest quest, NetCallBack reply)
{
    IsOfShrine(quest) ? HttpNetMgr().ShrineQuestList(reply) : HttpNetMgr().QuestList(reply);
}

Handler<> Reloading(Quest quest)
{
    return [quest] { AskForListOf(quest, Reply()); };
}

// ---- Accepting a mission

void WatchForTurbans(const QuestMissionData& mission)
{
    if (mission.HasEndCondition(QuestEndType::CallHellArmUnit))
        UserInfoData::KingdomActionDataUpdate();
}

void OnOrdered(const QuestMissionData& mission, const QuestProgressOrderCBData& result)
{
    if (mission.HasEndCondition(QuestEndType::Review) && Build::ClientMarket() == MarketType::GooglePlay)
        App().Single<Links>().OpenStoreListing(GLConst::PackageIdentifier());
    else if (mission.HasEndCondition(QuestEndType::Review))
        GL::GoURL(result.MarketURL);
    WatchForTurbans(mission);
}

void OrderAtShrine(Quest quest)
{
    using Result = ShrineQuestProgressOrderCBData;
    HttpNetMgr().ShrineQuestProgressOrder(
        quest->m_OrderedID, Reply(&Result::QuestResCode)
                                .Then([mission = quest->MissionData()] { WatchForTurbans(*mission); })
                                .Invalid({Result::ORDER_FAIL_INVAILDSHRINE}, HoldingSwitch::LeaveLostShrine)
                                .Invalid({Result::ORDER_FAIL_INVAILDTARGET}, Reloading(quest)));
}

void SendOrder(Quest quest, QuestProgressType step, std::function<void(const QuestProgressOrderCBData&)> done)
{
    using Result = QuestProgressOrderCBData;
    HttpNetMgr().QuestProgressOrder(quest->m_OrderedID, step,
                                    Reply(&Result::QuestResCode)
                                        .Then(std::move(done))
                                        .Invalid({Result::QUEST_ORDER_FAIL_INVALID}, Reloading(quest)));
}

void Order(Quest quest)
{
    if (IsOfShrine(quest))
        return OrderAtShrine(quest);
    SendOrder(quest, QuestProgressType::Ordered,
              [mission = quest->MissionData()](const auto& result) { OnOrdered(*mission, result); });
}

void PlayStory(Quest quest)
{
    Stories().SetCurrVisualNovel(quest->MissionData()->m_VisualNovelID, quest, SceneMgr().CurrSceneType());
    SceneMgr().CurrScene()->LaunchNextScene(SceneType::VisualNovelScene, false);
}

void AskIfStoryIsFinished(Quest quest, std::function<void(bool)> answer)
{
    HttpNetMgr().VisualNovelLogList(
        quest->MissionData()->m_VisualNovelID,
        Reply().Then({&*SceneMgr().CurrScene(), [=] { answer(Stories().HasCurrVisualNovelLogEnd()); }}));
}

// ---- Taking rewards, and showing them

void ShowHeroes(const UserQuestData& quest, const QuestMissionData& mission, int64_t hiredLogID)
{
    const bool isOffer = quest.m_QuestData->m_DailyQuestType == DailyQuestType::Merchant;
    if (Build::IsDized() && !isOffer)
        return;
    for (const Ptr<MissionRewardData>& reward : mission.GetRewardDataList())
    {
        if (!reward->IsHeroCard())
            continue;
        // The reward may have upgraded a hero whom the player already had. So show the player's own record, which has
        // the hero's level and items.
        Ptr<HeroUnitData> hero = CurrTerritory()->GetHeroDataByHeroID(reward->m_RewardTarget);
        if (!hero)
            hero = DM::Inst().GetHeroUnitData(reward->m_RewardTarget);
        if (!hero)
            continue;
        if (hero->HasComingSection(HeroSectionType::NPC) || hero->HasComingSection(HeroSectionType::Unique))
            DM::Inst().FacebookShare(FacebookShareType::GetHeroine, hero, hiredLogID);
        else if (!isOffer)
        {
            const Ref<TempleNewHeroPopup> popup = PopupMgr().ShowPopup<TempleNewHeroPopup>();
            popup->m_HeroUnitData = hero;
            using enum TempleNewHeroPopup::NewHeroType;
            popup->m_NewHeroType = hiredLogID == -1 ? Evolve : Reward;
        }
    }
}

// When the player has seen all stories of a chapter, offers to share the chapter on a social network. This happens once
// per chapter, and only for the first chapters.
void OfferToShareChapter()
{
    const VisualNovelDataMgr& stories = Stories();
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

struct Rewards
{
    int taken = 0;
};

Routine FollowReward(Ptr<UserQuestData> quest, Ptr<QuestMissionData> mission, int64_t hiredLogID)
{
    const int number = ++App().Single<Rewards>().taken;
    const int64_t lord = User().m_UserID;
    // Until the list is loaded again, a premium quest still looks as if its reward could be taken, so cover the screen.
    std::shared_ptr<void> cover;
    if (quest->m_QuestData->m_QuestType == QuestType::Premium)
        cover = GL::Inst().HoldLoadingPopup(true, SPINNER_DELAY);
    co_await Seconds(QuestRewardsUI::EffectSeconds(mission->m_RewardDataDict.Count()));
    cover = {};
    // The player may have gone to another screen, into a story, or to the title screen and signed in as another lord.
    co_await Until(HoldingSwitch::IsMapAtRest);
    if (User().m_UserID != lord)
        co_return;
    const auto goOn = [quest, mission, hiredLogID]
    {
        if (mission->HasHeroReward())
            HttpNetMgr().TerritoryHeroList(Reply().Then([=] { ShowHeroes(*quest, *mission, hiredLogID); }));
        else if (quest->m_QuestData->m_QuestType == QuestType::Main)
            OfferToShareChapter();
    };
    // Load the list only after the last of several rewards. Otherwise a row could move while the player taps on it.
    if (number == App().Single<Rewards>().taken)
        AskForListOf(quest, Reply().Then(goOn).Behind(Cover::Quiet, SPINNER_DELAY));
    else
        goOn();
}

// `lostShrine` is the result code for a shrine that the player no longer owns.
template <class Result>
Reply<Result> RewardReply(Quest quest, Handler<> onRewarded, typename Result::Code lostShrine,
                          std::initializer_list<std::pair<typename Result::Code, Message>> refusals)
{
    const auto rewarded = [quest, mission = quest->MissionData(), onRewarded](const Result& result)
    {
        onRewarded.CallIfAlive();
        if (MainUIManager::IsInit())
            MainUIManager::Inst().TutorialComplete();
        StartRoutine(&SceneMgr(), FollowReward(quest, mission, result.HiredLogID));
    };
    Reply reply(&Result::QuestResCode);
    // `Cover::Quiet` is invisible at first. A visible cover would hide the rewards that fly across the screen.
    reply.Behind(Cover::Quiet, SPINNER_DELAY).Then(rewarded).Invalid({lostShrine}, HoldingSwitch::LeaveLostShrine);
    for (const auto& [code, message] : refusals)
        reply.Alert(code, InvalidTargetTitle, message, Reloading(quest));
    return reply;
}

Message LackOfStorage()
{
    return CurrTerritory()->IsExistItemStorage() ? ItemTransFailStorageFull : ItemTransFailNotExistStorage;
}

void TakeRewardAtShrine(Quest quest, Handler<> onRewarded)
{
    using Result = ShrineQuestProgressEndCBData;
    HttpNetMgr().ShrineQuestProgressEnd(
        quest->m_OrderedID, RewardReply<Result>(quest, onRewarded, Result::END_FAIL_INVAILDSHRINE,
                                                {{Result::END_FAIL_INVAILDTARGET, InvalidTargetMessage},
                                                 {Result::END_FAIL_TIMEOUT, InvalidTargetMessage},
                                                 {Result::END_FAIL_DUPLICATEHERO, DuplicateHeroMessage},
                                                 {Result::END_FAIL_UNABLESHRINE, CantShrineRecevedPostMessage},
                                                 {Result::END_FAIL_LACKSTORAGE, LackOfStorage()}}));
}
} // namespace

// ---- Accepting and giving up quests, and taking rewards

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

void QuestActions::GiveUp(Quest quest)
{
    SendOrder(quest, QuestProgressType::Abandon,
              [quest](const auto&)
              {
                  Reloading(quest)();
                  WatchForTurbans(*quest->MissionData());
              });
}

void QuestActions::TakeReward(Quest quest, Handler<> onRewarded)
{
    if (IsOfShrine(quest))
        return TakeRewardAtShrine(quest, onRewarded);
    using Result = QuestProgressEndCBData;
    HttpNetMgr().QuestProgressEnd(
        quest->m_OrderedID, RewardReply<Result>(quest, onRewarded, Result::QUEST_END_FAIL_INVALIDSHRINE,
                                                {{Result::QUEST_END_FAIL_INVALID, InvalidTargetMessage},
                                                 {Result::QUEST_END_FAIL_TIMEOVER, InvalidTargetMessage},
                                                 {Result::QUEST_END_FAIL_DUPLICATEHERO, DuplicateHeroMessage},
                                                 {Result::QUEST_END_FAIL_RECEVEDSHRINE, CantShrineRecevedPostMessage},
                                                 {Result::QUEST_END_FAIL_LACKSTORAGE, LackOfStorage()},
                                                 {Result::QUEST_END_FAIL_LACKITEM, ItemIsLackInStorage}}));
}
