#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"

#include "Engine/Interface/Panel.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Effect/ShineEffect.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;

namespace
{
constexpr int GRADE_OF_RAYS = 3;
constexpr int GRADE_OF_GLOW = 5;
constexpr int GRADE_OF_SHINES = 7;

struct Shine
{
    Vec2 position;
    float scale;
    float duration;
    // How many seconds after the previous light effect this one starts.
    float pause;
};
constexpr Shine SHINES[] = {{{-270, -15}, 2.0f, 0.7f, 0},    {{-215, 190}, 1.2f, 0.4f, 0.2f},
                            {{375, -35}, 1.8f, 0.5f, 0},     {{250, 240}, 1.4f, 0.4f, 0.2f},
                            {{235, -150}, 1.3f, 0.3f, 0},    {{260, -274}, 0.8f, 0.6f, 0},
                            {{-330, 230}, 1.0f, 0.4f, 0.2f}, {{-220, -224}, 1.5f, 0.4f, 0}};
} // namespace

void TempleNewHeroPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(m_HeroUnitData);
    view.SetText("NameLabel", m_HeroUnitData ? NameOfHero(m_HeroUnitData) : "");
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    view.Get<Panel>("Front")->SetDepth(m_PopupPanel->Depth() + 1);
    Announce(view);

    const int grade = m_HeroUnitData ? m_HeroUnitData->m_Grade : 0;
    view.Show("Glow", grade >= GRADE_OF_GLOW);
    if (grade >= GRADE_OF_RAYS)
        EffectMgr().ShowEffect<BackShineEffect>(view["Rays"],
                                                [](BackShineEffect& rays) {
                                                    rays.m_Scale = {2.2f, 2.2f};
                                                });
    if (grade >= GRADE_OF_SHINES)
        StartRoutine(this, Sparkle(view["Shines"]));
    ScalablePopupBase::InitScripts();
}

void TempleNewHeroPopup::Announce(const View& view) const
{
    using enum GLEnum::PopupType;
    const auto say = [&](const DisplayText& title, const DisplayText& main)
    {
        view.SetText("TitleLabel", title);
        view.SetText("MainLabel", main);
    };
    if (m_NewHeroType == NewHeroType::Collect)
        say(Message::NewCollectHeroTitle, Message::NewCollectHeroMessage);
    else if (m_NewHeroType == NewHeroType::Evolve)
        say(LocalStringMgr().GetPopupTitle(HeroNewSkillInfoPopup),
            Words(Message::HeroNewSkillTitle, NameOfHero(m_HeroUnitData)));
    else
        say(LocalStringMgr().GetPopupTitle(NewHeroPopup), Message::NewHeroMessage);
    view.SetText("SubLabel", Message::NewHeroTip);
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_NewHero);
}

void NewHeroInfoPopup::Announce(const View& view) const
{
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::NewHeroInfoPopup));
    view.SetText("MainLabel", Message::GetHeroByMessage);
    view.SetText("SubLabel", Message::ClickHeroProfileForInfo);
}

Routine TempleNewHeroPopup::Sparkle(Ref<SceneObject> parent)
{
    for (const Shine& shine : SHINES)
    {
        if (shine.pause > 0)
            co_await Seconds(shine.pause);
        if (IsPopupClosed())
            co_return;
        EffectMgr().ShowEffect<ShineEffect>(parent,
                                            [shine](ShineEffect& effect)
                                            {
                                                effect.m_Position = shine.position;
                                                effect.m_FromScale = effect.m_ToScale = {shine.scale, shine.scale};
                                                effect.m_Duration = shine.duration;
                                            });
    }
}

void TempleNewHeroPopup::OnHiding()
{
    EffectMgr().DestoryEffects(GLEnum::EffectType::ShineEffect);
    View(m_PopupPanelObj).Show("Rays", false);
}
