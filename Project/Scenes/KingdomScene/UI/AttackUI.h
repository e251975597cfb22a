#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct ActionData;

// The line of an attack or an interception: arrows that run towards the target, as far as the point where the two
// meet, and the army on its way. A tap on an enemy's army that comes for the current holding sets up its interception.
class AttackUI : public Component
{
public:
    static Ref<AttackUI> Make(SceneObject& parent, const Ptr<ActionData>& march, Vec2 from, Vec2 to);

    // With the march's newest record.
    void UpdateArrowLine(const Ptr<ActionData>& march);

private:
    void OnUpdate() override { SetUnitPos(); }
    void SetArrow(Vec2 from, Vec2 to);
    void SetUnitPos();
    void OnAttackUnitClick();

    Ptr<ActionData> m_ActionData;
    Ref<SceneObject> m_UnitObj;
    float m_ArrowSize = 0;
    float m_LineDistance = 0;
    // The share of the line up to the meeting point.
    float m_CrashProcess = 1;
};
