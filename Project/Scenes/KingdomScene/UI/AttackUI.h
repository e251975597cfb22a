#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct ActionData;

// Shows an attack or an interception on the map: the marching army, and a line of arrows towards its target. The player
// can tap an army that attacks the current holding, to intercept it.
class AttackUI : public Component
{
public:
    static Ref<AttackUI> Make(SceneObject& parent, const Ptr<ActionData>& march, Vec2 from, Vec2 to);

    // Call it with the new data whenever the march has changed.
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
    // The part of the way that this army covers before it meets another one, or 1 if it meets none.
    float m_CrashProcess = 1;
};
