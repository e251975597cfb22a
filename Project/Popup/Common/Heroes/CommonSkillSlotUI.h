#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct HeroSkillData;

// A skill's icon, name and description, shown above a tapped button until the next tap or drag.
//
//   CommonSkillSlotUI::Show(skill, view["Skill0"]->WorldPosition());
class CommonSkillSlotUI : public Component
{
public:
    // Does nothing if `skill` is null. If there is not enough space above the button, the panel is shown below it.
    static void Show(const Ptr<HeroSkillData>& skill, Vec2 worldPosition);

    // Fills a panel that is part of a template (CommonSkillSlotUI). The upper left corner of the panel stays in place,
    // and its height depends on the text.
    void SetData(const HeroSkillData& skill);
};
