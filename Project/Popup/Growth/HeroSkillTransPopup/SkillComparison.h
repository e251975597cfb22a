#pragma once

class View;
struct HeroTransmission;

// Shows how the transferred skill would change the target hero. The template is Growth/SkillComparison.
void ShowSkillComparison(View page, const HeroTransmission& transmission);
