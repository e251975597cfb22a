#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"

#include "Engine/Interface/Panel.h"
#include "Project/Effect/BackShineEffect.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;

namespace
{
constexpr int GRADE_OF_RAYS = 3;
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
    if (grade >= GRADE_OF_RAYS)
        EffectMgr().ShowEffect<BackShineEffect>(view["Rays"],
                                                [](BackShineEffect& rays) {
                                                    rays.m_Scale = {2.2f, 2.2f};
                                                });
    ShowShines(grade, view.At("Glow"), view["Shines"]);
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

void TempleNewHeroPopup::OnHiding()
{
    EffectMgr().DestoryEffects(GLEnum::EffectType::ShineEffect);
    // Some shines appear only after a delay. Those that appear while the popup closes must stay hidden.
    for (const char* effects : {"Rays", "Shines"})
        View(m_PopupPanelObj).Show(effects, false);
}
