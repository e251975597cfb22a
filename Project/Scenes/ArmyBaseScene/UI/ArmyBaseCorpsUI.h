#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Spline;
class SplineFollower;
class SplineLine;
struct ActionData;

// An army on a route. It covers the whole route in the time that its march had left when it was made, and keeps that
// pace. Before the player's own armies, arrows show what is left of the march.
class ArmyBaseCorpsUI : public Component
{
public:
    static Ref<SceneObject> Make(SceneObject& parent, const Ptr<ActionData>& march, const Spline& route);

private:
    void OnUpdate() override;

    Ptr<ActionData> m_ActionData;
    int64_t m_RemainSeconds = 0;
    Ref<SplineFollower> m_Follower;
    Ref<SplineLine> m_NaviLine;
};
