#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseCorpsUI.h"

#include "Engine/Interface/Spline.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Scenes/MapSigns.h"

Ref<SceneObject> ArmyBaseCorpsUI::Make(SceneObject& parent, const Ptr<ActionData>& march, const Spline& route)
{
    const Ref<SceneObject> object =
        parent.Load(march->m_ActionType == GLEnum::KingdomActionType::Intercept ? "Prefabs/ArmyBaseScene/DefenceUI"
                                                                                : "Prefabs/ArmyBaseScene/AttackUI");
    if (march->m_IsEnemyData)
        object->SetName("Enemy" + object->Name());

    const View view(object);
    ShowArmy(view["ActionUnit"], *march, route.At(1).x > route.At(0).x);
    view.Get<CountdownUI>("TimeLabel")->Start(march->m_StartTime, march->m_ReqTime);

    const Ref<ArmyBaseCorpsUI> corps = object->Add<ArmyBaseCorpsUI>();
    corps->m_ActionData = march;
    corps->m_RemainSeconds = march->RemainingSeconds();
    corps->m_Follower = view["ActionUnit"]->Add<SplineFollower>();
    corps->m_Follower->Follow(route, float(corps->m_RemainSeconds));
    corps->m_NaviLine = view.Get<SplineLine>("NaviLine");
    corps->m_NaviLine->SetSpline(route);
    corps->m_NaviLine->SetEnabled(!march->m_IsEnemyData);
    corps->OnUpdate();
    return object;
}

void ArmyBaseCorpsUI::OnUpdate()
{
    m_NaviLine->SetFrom(m_ActionData->ProgressValue());
    // While the game is minimised, the march continues but the marker stops. So the marker catches up here. One second
    // is subtracted because the remaining seconds of the march are rounded up.
    m_Follower->CatchUp(double(m_RemainSeconds - m_ActionData->RemainingSeconds() - 1));
}
