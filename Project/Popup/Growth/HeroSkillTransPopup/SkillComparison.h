#pragma once

class View;
struct HeroTransmission;

// Fills Growth/SkillComparison: the target's own values, and his worth as a lord, before and after he has the skill.
void ShowSkillComparison(View page, const HeroTransmission& transmission);
