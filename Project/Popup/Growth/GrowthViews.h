// What the screens of training, union and transmission share. Include it in their sources only, not in their headers.
#pragma once

#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"

namespace GrowthViews
{
using namespace HeroViews;

inline constexpr int SKILL_SLOT_COUNT = 4;
// Skills have the slot IDs 0 to 3, properties have 4 to 9.
inline constexpr int PROPERTY_SLOT_COUNT = 6;
// Experience above this limit is shortened, for example to "1,000K". The drill popup has a higher limit.
inline constexpr int64_t COUNT_MAX_EXP = 999'999;
inline constexpr int64_t COUNT_MAX_EXP_DRILL = 999'999'999'999;

// `SkillIn` returns the skill in this slot, `PropertyIn` the property. Both return null if the slot isn't open yet, or
// if `hero` is null.
Ptr<HeroSkillData> SkillIn(const Hero& hero, int slotID);
Ptr<HeroSkillData> PropertyIn(const Hero& hero, int slotID);
// False for null, and for the placeholder in an emptied slot.
bool IsRealSkill(const Ptr<HeroSkillData>& skill);
bool HasRealSkill(const Hero& hero);
// Whether `given` would bring nothing in the place of `own`: both are of the same kind, and the level of `given` isn't
// higher. Of two levels, the higher one has the higher ID.
bool IsNoBetter(const HeroSkillData& given, const Ptr<HeroSkillData>& own);
// The experience that these heroes would pass on in a union.
int64_t UnionExperience(const std::vector<Hero>& heroes);
// In whole per cent, rounded down.
std::string PercentText(float share);

// ---- Showing a hero's portrait, experience, skills and properties
// The templates are in Prefabs/Popup/Growth/.

void ShowPortrait(View view, std::string_view path, const Hero& hero);
void ShowExperience(View bar, const HeroUnitData& hero, int64_t countMax = COUNT_MAX_EXP);
// Shows one moment of a hero's growth: the experience in the bar, and the level on the portrait.
void ShowGrowth(View bar, View portrait, const HeroUnitData::ExpProgress& progress, int64_t countMax = COUNT_MAX_EXP);
// `ShowSkill` and `ShowProperty` show an empty slot for null. The icon of a property depends only on its slot.
void ShowSkill(View icon, const Ptr<HeroSkillData>& skill);
void ShowProperty(View icon, const Ptr<HeroSkillData>& property, int slotID);
// Fills the template SkillSlots. Without `onTap`, a tap shows the skill's card.
void ShowSkillSlots(View slots, const Hero& hero, Handler<int> onTap = {});

// ---- Animations of gained experience and spinning cards

// Animates the bar and the level while the hero gains the experience `gain`. This takes one to two seconds.
Routine UpdateExpLevelUp(View bar, View portrait, Hero hero, int beforeLevel, int64_t beforeExp, int64_t gain,
                         int64_t countMax = COUNT_MAX_EXP);
// Both cards spin to the middle within `seconds`. There the giver's card disappears, and the target's card spins on for
// the same time.
void SpinTogether(const Ref<SceneObject>& giver, const Ref<SceneObject>& target, float seconds);

// ---- Checks before sacrificing a hero

// Returns whether the hero is unlocked. If the hero is locked, tells the player so.
bool CheckUnlocked(const Hero& sacrifice);
// If the sacrifice has items, asks the player whether to lose them. Otherwise calls `onYes` at once.
void ConfirmLossOfItems(bool hasItems, Handler<> onYes);
} // namespace GrowthViews
