#include "Project/Popup/Growth/GrowthViews.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Popup/Common/Heroes/CommonSkillSlotUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using enum Message;

namespace GrowthViews
{
namespace
{
constexpr float EFFECT_PER_LEVEL_MIN_TIME = 0.3f, EFFECT_MIN_TIME = 1, EFFECT_MAX_TIME = 2;

void ShowSkillSprite(View icon, const std::string& name)
{
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrHeroSkillIconAtlas();
    icon.Get<Sprite>()->SetSprite(atlas, GL::HasAtlasSprite(atlas, name) ? name : SNConst::HERO_SKILL_NONE);
}
} // namespace

Ptr<HeroSkillData> SkillIn(const Hero& hero, int slotID)
{
    const auto entry = hero ? hero->GetLearnedSkillDataBySlot(slotID, true) : nullptr;
    return entry ? entry->HeroSkillData() : nullptr;
}

Ptr<HeroSkillData> PropertyIn(const Hero& hero, int slotID)
{
    const auto entry = hero ? hero->GetLearnedPropertyDataBySlot(slotID, true) : nullptr;
    return entry ? entry->HeroSkillData() : nullptr;
}

bool IsRealSkill(const Ptr<HeroSkillData>& skill)
{
    return skill && skill->m_SkillType != GLEnum::HeroSkillType::None;
}

bool HasRealSkill(const Hero& hero)
{
    return std::ranges::any_of(hero->GetLearnedSkillDataList(true),
                               [](const auto& entry) { return IsRealSkill(entry->HeroSkillData()); });
}

bool IsNoBetter(const HeroSkillData& given, const Ptr<HeroSkillData>& own)
{
    return own && own->m_SkillTransType == given.m_SkillTransType && own->m_ID >= given.m_ID;
}

int64_t UnionExperience(const std::vector<Hero>& heroes)
{
    int64_t sum = 0;
    for (const Hero& hero : heroes)
        sum += int64_t(std::floor(CurrTerritory()->UnionHeroExpPointRate() * double(hero->TotalExpPoint())));
    return sum;
}

std::string PercentText(float share)
{
    return std::to_string(int(share * 100)) + StringUtil::GetPercentSimbol();
}

// ---- Showing a hero's portrait, experience, skills and properties

void ShowPortrait(View view, std::string_view path, const Hero& hero)
{
    view.Get<PopupCommonHeroProfileUI>(path)->SetData(hero);
}

void ShowExperience(View bar, const HeroUnitData& hero, int64_t countMax)
{
    ShowShare(bar, hero.m_ExpPoint, hero.ExpPointMax(), countMax);
}

void ShowGrowth(View bar, View portrait, const HeroUnitData::ExpProgress& progress, int64_t countMax)
{
    ShowShare(bar, progress.expPoint, progress.expPointMax, countMax);
    portrait.Get<PopupCommonHeroProfileUI>()->UpdateLevelUI(progress.level);
}

void ShowSkill(View icon, const Ptr<HeroSkillData>& skill)
{
    ShowSkillSprite(icon, skill ? skill->m_ProfileSpriteName : "");
}

void ShowProperty(View icon, const Ptr<HeroSkillData>& property, int slotID)
{
    ShowSkillSprite(icon, property ? SNConst::GetSkillAttributeName(slotID) : "");
}

void ShowSkillSlots(View slots, const Hero& hero, Handler<int> onTap)
{
    for (int slotID = 0; slotID < SKILL_SLOT_COUNT; ++slotID)
    {
        const Ref<SceneObject> icon = slots[Format("Slot{0:00}", slotID)];
        const Ptr<HeroSkillData> skill = SkillIn(hero, slotID);
        const auto onClick = [=]
        {
            if (onTap && skill)
                onTap.CallIfAlive(slotID);
            else if (IsRealSkill(skill))
                CommonSkillSlotUI::Show(skill, icon->WorldPosition());
        };
        ShowSkill(icon, skill);
        // A slot that isn't open yet has a null `skill`. The player can't pick this slot, so it is dimmed.
        icon->SetAlpha(onTap && !skill ? 0.35f : 1);
        View(icon).On(ButtonTrigger::OnClick, "", onClick);
    }
}

// ---- Animations of gained experience and spinning cards

Routine UpdateExpLevelUp(View bar, View portrait, Hero hero, int beforeLevel, int64_t beforeExp, int64_t gain,
                         int64_t countMax)
{
    const int levels = hero->NextLevelAppendExp(beforeLevel, beforeExp, gain) - beforeLevel;
    const float totalTime = std::clamp(float(levels + 1) * EFFECT_PER_LEVEL_MIN_TIME, EFFECT_MIN_TIME, EFFECT_MAX_TIME);
    for (float time = 0; time < totalTime; time += App().Time().Delta())
    {
        ShowGrowth(bar, portrait,
                   hero->NextInfoAppendExp(beforeLevel, beforeExp, int64_t(float(gain) * time / totalTime)), countMax);
        co_await NextFrame();
    }
    ShowGrowth(bar, portrait, hero->NextInfoAppendExp(beforeLevel, beforeExp, gain), countMax);
}

void SpinTogether(const Ref<SceneObject>& giver, const Ref<SceneObject>& target, float seconds)
{
    AddTween<TweenRotation>(giver, Vec3{}, {0, 360, 0}, {.duration = seconds});
    AddTween<TweenPosition>(giver, std::nullopt, {0, giver->Position().y}, {.duration = seconds},
                            [giver] { giver->SetActive(false); });
    AddTween<TweenRotation>(target, Vec3{}, {0, -720, 0}, {.duration = 2 * seconds});
    AddTween<TweenPosition>(target, std::nullopt, {0, target->Position().y}, {.duration = seconds});
}

// ---- Checks before sacrificing a hero

bool CheckUnlocked(const Hero& sacrifice)
{
    if (sacrifice->m_IsDeleteLock)
        GL::Inst().ShowAlertPopup(CantLockHeroTitle, CantLockHeroMessage);
    return !sacrifice->m_IsDeleteLock;
}

void ConfirmLossOfItems(bool hasItems, Handler<> onYes)
{
    ConfirmIf(hasItems, ItemWarningTitle, ItemWarningHeroItem, std::move(onYes));
}
} // namespace GrowthViews
