#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Spline;
class SplineFollower;
class SplineLine;
struct ActionData;

// The marker of an army that marches along a route. For the player's own armies, arrows show the rest of the way.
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
