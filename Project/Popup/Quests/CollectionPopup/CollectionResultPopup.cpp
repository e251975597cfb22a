#include "Project/Popup/Quests/CollectionPopup/CollectionResultPopup.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Hero/HeroCollectionData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float HERO_STEP = 140;
constexpr size_t HEROES_IN_VIEW = 6;
constexpr float ENTRANCE_SECONDS = 0.3f;
constexpr float ENTRANCE_GAP = 0.15f;

// Scrolls the strip so that the newest hero stays in view. Then starts the firework.
Routine FollowHeroes(View view, size_t count)
{
    const Ref<ScrollView> strip = view.Get<ScrollView>("Strip");
    const float last = float(count) - 1;
    const float seconds = ENTRANCE_SECONDS + ENTRANCE_GAP * last;
    for (float elapsed = 0; elapsed < seconds;)
    {
        co_await NextFrame();
        elapsed += App().Time().Delta();
        const float newest = std::min(elapsed / seconds, 1.f) * last;
        if (count > HEROES_IN_VIEW)
            strip->SetAmount(std::max(0.f, 1 - (last - newest) / float(count - HEROES_IN_VIEW)));
    }
    view.Show("FireworkEffect", true);
}
} // namespace

void CollectionResultPopup::InitScripts()
{
    const View view = Contents();
    const HeroCollectionData& step = *m_HeroCollectionData;
    view.SetText("TitleLabel", step.Title());
    view.SetText("InfoLabel", Words(Message::CollectCompleteMessage, StringUtil::GetCountString(step.m_CollectPoint)));
    view.OnTap("OK", HANDLER(ClosePopup));
    view.Get<Panel>("Strip")->SetDepth(m_PopupPanel->Depth() + 1);
    view.Get<Panel>("EffectUI")->SetDepth(m_PopupPanel->Depth() + 2);

    const std::vector<Ptr<HeroUnitData>> heroes = step.GetCollectionHeroList();
    const float middle = (float(std::min(heroes.size(), HEROES_IN_VIEW)) - 1) / 2;
    view.Repeat("Hero", heroes.size(), {},
                [&](View cell, size_t index)
                {
                    cell.Get<PopupCommonHeroProfileUI>()->SetData(heroes[index]);
                    cell.Get<PopupCommonHeroProfileUI>()->UpdateLevelUI(step.m_LevelLimit);
                    const Ref<SceneObject> hero = cell[""];
                    const TweenTiming entrance{.duration = ENTRANCE_SECONDS, .delay = ENTRANCE_GAP * float(index)};
                    hero->SetX((float(index) - middle) * HERO_STEP);
                    hero->SetAlpha(0);
                    AddTween<TweenAlpha>(hero, 0.f, 1.f, entrance);
                    AddTween<TweenScale>(hero, Vec2{0.5f, 0.5f}, {1, 1}, entrance);
                });
    StartRoutine(this, FollowHeroes(view, heroes.size()));
    ScalablePopupBase::InitScripts();
}
