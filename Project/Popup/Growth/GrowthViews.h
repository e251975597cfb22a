// What the screens of training, union and transmission share. For their sources, not their headers.
#pragma once

#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"

namespace GrowthViews
{
using namespace HeroViews;

inline constexpr int SKILL_SLOT_COUNT = 4;
// The properties follow the skills.
inline constexpr int PROPERTY_SLOT_COUNT = 6;
// Experience beyond it is told in thousands. A drill tells it to the last point.
inline constexpr int64_t COUNT_MAX_EXP = 999'999;
inline constexpr int64_t COUNT_MAX_EXP_DRILL = 999'999'999'999;

// What is open in a slot; none also without a hero.
Ptr<HeroSkillData> SkillIn(const Hero& hero, int slotID);
Ptr<HeroSkillData> PropertyIn(const Hero& hero, int slotID);
// Not the placeholder of an emptied slot.
bool IsRealSkill(const Ptr<HeroSkillData>& skill);
bool HasRealSkill(const Hero& hero);
// What these heroes would pass on in a union.
int64_t UnionExperience(const std::vector<Hero>& heroes);
// In whole per cent, rounded down.
std::string PercentText(float share);

// ---- Pieces of templates, from Prefabs/Popup/Growth/

void ShowPortrait(View view, std::string_view path, const Hero& hero);
void ShowExperience(View bar, const HeroUnitData& hero, int64_t countMax = COUNT_MAX_EXP);
// The bar and the portrait's level of a hero who is on his way from one state to another.
void ShowGrowth(View bar, View portrait, const HeroUnitData::ExpProgress& progress, int64_t countMax = COUNT_MAX_EXP);
// Both show the empty slot for none. A property's icon marks its slot.
void ShowSkill(View icon, const Ptr<HeroSkillData>& skill);
void ShowProperty(View icon, const Ptr<HeroSkillData>& property, int slotID);
// SkillSlots. Without `onTap` a tap shows the skill's card.
void ShowSkillSlots(View slots, const Hero& hero, Handler<int> onTap = {});

// ---- Sequences

// Runs the bar from where the hero stood by what he has gained, in one to two seconds.
Routine UpdateExpLevelUp(View bar, View portrait, Hero hero, int beforeLevel, int64_t beforeExp, int64_t gain,
                         int64_t countMax = COUNT_MAX_EXP);
// The giver's card spins to the middle in that time and is gone; the target's meets it, and spins on as long again.
void SpinTogether(const Ref<SceneObject>& giver, const Ref<SceneObject>& target, float seconds);

// ---- Questions

// False for a locked hero, and the player is told.
bool CheckUnlocked(const Hero& sacrifice);
// Asks first when a sacrifice would take items along.
void ConfirmLossOfItems(bool hasItems, Handler<> onYes);
} // namespace GrowthViews
