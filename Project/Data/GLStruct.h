/*
 * Bundles the parts of a tab button and a character's two traits. The traits start at the
 * enumerators' zero value unless they are set.
 */
#pragma once

#include "Engine/Core/Ref.h"
#include "Project/Data/GLEnum/Heroes.h"

class Button;
class Label;
class SceneObject;
class Sprite;

namespace GLStruct
{
struct TabButton
{
    Ref<SceneObject> m_TabBtnObj;
    Ref<SceneObject> m_NewBtnObj; // the mark of new content
    Ref<Button> m_TabBtnScale;
    Ref<Sprite> m_TabBtnBGSprite;
    Ref<Label> m_TabBtnLabel;
};

struct HeroCharacter
{
    GLEnum::UnitSexType Sex{};
    GLEnum::UnitPersonalityType Personality{};
};
} // namespace GLStruct
