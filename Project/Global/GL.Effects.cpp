#include "Project/Global/GL.h"
#include "Engine/Sound/Mixer.h"
#include "Project/Data/Common/News.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Effect/InstantMessageEffect.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/InstantMessage/InstantMessageManager.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Sound/SoundManager.h"

using GLEnum::QuestRewardType;

namespace
{
constexpr float REWARD_RISE = 100;
constexpr float COST_RISE = 70;

// If several tasks end together, the drum sounds only once.
void TellTaskDone(const DisplayText& message)
{
    constexpr GLEnum::GlobalSound DRUM = GLEnum::GlobalSound::EFM_Drum_01;
    GL::Inst().ShowInstantMessage(message);
    if (std::ranges::count(App().Single<Mixer>().Playing(), NameOf(DRUM)) == 0)
        SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, DRUM);
}

const AtLaunch TELL_THE_NEWS(
    []
    {
        News& news = News::Inst();
        news.Toast.Add([](const DisplayText& message) { GL::Inst().ShowInstantMessage(message); });
        news.TaskDone.Add(TellTaskDone);
        news.QueuedToast.Add([](const DisplayText& message) { GL::Inst().ShowNewInstantMessage(message); });
        news.Alert.Add([](const DisplayText& title, const DisplayText& message, Handler<> afterwards)
                       { GL::Inst().ShowAlertPopup(title, message, afterwards); });
    });
} // namespace

// ---- Toasts

void GL::ShowInstantMessage(DisplayText message, float duration, float delay)
{
    const auto setParameters = [=](InstantMessageEffect& toast)
    {
        toast.m_Message = message;
        toast.m_Duration = duration;
    };
    EffectMgr().ShowEffect<InstantMessageEffect>({}, setParameters, delay, true);
}

void GL::ShowInstantMessage(Message message, const std::string& strData)
{
    ShowInstantMessage(Words(message, strData));
}

void GL::ShowNewInstantMessage(const std::string& message)
{
    InstantMgr().AddMessage(message);
}

void GL::ShowNIAPCommonErrorMessage(int /*code*/, const std::string& message)
{
    HideLoadingPopup();
    ShowInstantMessage(message, 3);
}

// ---- Animations of rewards and costs

void GL::ShowRewardEffect(Vec2 fromPos, QuestRewardType rewardType, int64_t rewardCount, float duration,
                          float scaleValue)
{
    FlyReward({rewardType, rewardCount}, fromPos, REWARD_RISE, {scaleValue, scaleValue}, duration);
}

void GL::ShowDiaConsumeEffect(Vec2 fromPos, int diaCount, float duration)
{
    FlyReward({QuestRewardType::Diamond, -int64_t(diaCount)}, fromPos, COST_RISE, {0.6f, 0.6f}, duration);
}

void GL::ShowFreeCardConsumeEffect(Vec2 fromPos, int cardCnt)
{
    FlyReward({QuestRewardType::TempleFreeUpdate, -int64_t(cardCnt)}, fromPos, COST_RISE, {0.8f, 0.8f}, 0.5f);
}

// ---- Sounds for marches

void GL::PlayKingdomActionSound(GLEnum::KingdomActionType actionType, GLEnum::UnitSexType)
{
    GLEnum::GlobalSound sound = GLEnum::GlobalSound::EFM_Action_Normal;
    if (actionType == GLEnum::KingdomActionType::Attack)
        sound = GLEnum::GlobalSound::EFM_Action_Attack;
    else if (actionType == GLEnum::KingdomActionType::Exploration)
        sound = GLEnum::GlobalSound::EFM_Action_Exploration;
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, sound);
}
