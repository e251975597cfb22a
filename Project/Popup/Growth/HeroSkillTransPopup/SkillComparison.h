#pragma once

class View;
struct HeroTransmission;

// Fills the template Growth/SkillComparison: how the skill would change the target hero's own values, and the hero's
// effects as a lord.
void ShowSkillComparison(View page, const HeroTransmission& transmission);
