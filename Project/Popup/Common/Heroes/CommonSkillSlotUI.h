#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct HeroSkillData;

// A skill's icon, name and description over the button that was tapped, until the next tap or drag.
//
//   CommonSkillSlotUI::Show(skill, view["Skill0"]->WorldPosition());
class CommonSkillSlotUI : public Component
{
public:
    // Nothing without a skill. It stays on the screen: where there is no room above, it stands below.
    static void Show(const Ptr<HeroSkillData>& skill, Vec2 worldPosition);

    // For one that stands in a template (CommonSkillSlotUI); it grows downwards from its upper left corner.
    void SetData(const HeroSkillData& skill);
};
