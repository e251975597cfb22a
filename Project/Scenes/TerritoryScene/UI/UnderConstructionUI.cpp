#include "Project/Scenes/TerritoryScene/UI/UnderConstructionUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/ETC/SimpleLogic/Flipbook.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/View.h"

#include <cmath>

using GLEnum::SoundPlayType;
using Sound = GLEnum::TerritorySceneSound;

namespace
{
constexpr float CONSTRUCT_START_ALPHA = 0.8f;
constexpr float FADEOUT_DURATION = 0.5f;
constexpr int HAMMER_EFM_FRAME = 10;

// Counts the building sites. They share one looping sound, which stops when no site is left.
struct Noise
{
    int sites = 0;
};
} // namespace

void UnderConstructionUI::OnCreate()
{
    const View view = Node();
    m_Site = view["Site"];
    m_Animation = view.Get<Flipbook>("Animation");
    m_ProgressBar = view.Get<Slider>("ProgressBar");
    m_TimeLabel = view.Get<Label>("TimeLabel");
    if (m_BuildingSprite)
        m_BuildingSprite->SetAlpha(0);
    m_IsNoisy = true;
    if (App().Single<Noise>().sites++ == 0)
        SoundMgr().PlaySceneSound(SoundPlayType::Loop, Sound::EFM_BuildingNoise);
}

void UnderConstructionUI::FallSilent()
{
    if (std::exchange(m_IsNoisy, false) && --App().Single<Noise>().sites == 0)
        SoundMgr().StopSceneSound(Sound::EFM_BuildingNoise);
}

void UnderConstructionUI::ShowProgress(const TimedTask& work)
{
    if (const int64_t left = work.RemainingSeconds(); std::exchange(m_ShownSeconds, left) != left)
        m_TimeLabel->SetText(work.GetTaskRemainingTime());
    m_ProgressBar->SetValueQuietly(work.ProgressValue());
    m_Site->SetAlpha(std::lerp(CONSTRUCT_START_ALPHA, 1.f, work.ProgressValue()));
}

void UnderConstructionUI::OnUpdate()
{
    const bool strikes = m_IsNoisy && m_Animation->Frame() == HAMMER_EFM_FRAME;
    if (!std::exchange(m_HasStruck, strikes) && strikes)
        SoundMgr().PlaySceneSound(SoundPlayType::OneShot, Sound::EFM_BuildingHammer);
}

Routine UnderConstructionUI::Fade(Handler<> onGone)
{
    FallSilent();
    SoundMgr().PlaySceneSound(SoundPlayType::OneShot, Sound::EFM_BuildingComplete);
    m_Animation->SetEnabled(false);
    View(Node()).Show("DustParticle", false);
    m_ProgressBar->Node().SetActive(false);
    for (float share = 0;; share += App().Time().Delta() / FADEOUT_DURATION)
    {
        m_Site->SetAlpha(std::max(1 - share, 0.f));
        if (m_BuildingSprite)
            m_BuildingSprite->SetAlpha(std::min(share, 1.f));
        if (share >= 1)
            break;
        co_await NextFrame();
    }
    onGone.CallIfAlive();
    Destroy(Ref<SceneObject>(Node()));
}
