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
    // Shows the panel above `worldPosition`, or below it if there is not enough space. Does nothing if `skill` is null.
    static void Show(const Ptr<HeroSkillData>& skill, Vec2 worldPosition);

    // Fills this panel. Its upper left corner stays in place, and its height depends on the text.
    void SetData(const HeroSkillData& skill);
};
