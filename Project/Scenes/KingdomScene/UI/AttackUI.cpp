#include "Project/Scenes/KingdomScene/UI/AttackUI.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Scenes/MapSigns.h"

#include <cmath>
#include <numbers>

using GLEnum::KingdomActionType;

namespace
{
constexpr float UNIT_LIFT = 15;

float GetCrashProcess(const ActionData& march)
{
    if (!march.AlreadyInterceptAttack())
        return 1;
    if (march.m_ActionType == KingdomActionType::Attack)
        return march.CrashProcess();
    // The interception meets the attack on the way. The attack has covered one part of the way by then, so the
    // interception covers the rest.
    const KingdomActionData& all = AllMarches();
    for (const Ptr<ActionData>& other : march.m_IsEnemyData ? all.GetActionDataList() : all.GetEnemyDataList())
        if (other->m_ActionID == march.m_SubActionID)
            return 1 - other->CrashProcess();
    return 1;
}
} // namespace

Ref<AttackUI> AttackUI::Make(SceneObject& parent, const Ptr<ActionData>& march, Vec2 from, Vec2 to)
{
    const Ref<SceneObject> object =
        parent.Load(march->m_ActionType == KingdomActionType::Attack ? "Prefabs/KingdomScene/AttackUI"
                                                                     : "Prefabs/KingdomScene/DefenceUI");
    if (march->m_IsEnemyData)
        object->SetName("Enemy" + object->Name());
    const Ref<AttackUI> line = object->Add<AttackUI>();
    line->SetArrow(from, to);
    line->UpdateArrowLine(march);
    ShowArmy(line->m_UnitObj, *march, to.x > from.x);
    return line;
}

// Puts the line's origin at the target. The army starts at a negative x and advances towards 0.
void AttackUI::SetArrow(Vec2 from, Vec2 to)
{
    const View view(Node());
    const Vec2 way = to - from;
    m_ArrowSize = view.Get<Sprite>("ArrowSprite")->Entry()->NaturalSize().x;
    m_LineDistance = std::max(way.Length() - 3 * m_ArrowSize, m_ArrowSize);
    const float angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    Node().SetPosition(Node().Position() + to);
    Node().SetAngles({0, 0, angle});

    m_UnitObj = view["ActionUnit"];
    m_UnitObj->SetAngles({0, 0, -angle});
    m_UnitObj->SetY(way.x > 0 ? UNIT_LIFT : -UNIT_LIFT);
}

void AttackUI::UpdateArrowLine(const Ptr<ActionData>& march)
{
    m_ActionData = march;
    m_CrashProcess = GetCrashProcess(*march);
    const View view(Node());
    const float arrows = std::ceil(m_CrashProcess * m_LineDistance / m_ArrowSize);
    const float missing = std::ceil((1 - m_CrashProcess) * m_LineDistance / m_ArrowSize);
    view.Get<Sprite>("ArrowSprite")->SetWidth(int(arrows * m_ArrowSize));
    const Ref<TweenPosition> running = view.Get<TweenPosition>("ArrowSprite");
    running->m_From = Vec2{-(2 + missing) * m_ArrowSize, 0};
    running->m_To = *running->m_From + Vec2{m_ArrowSize, 0};
    view.Get<CountdownUI>("TimeLabel")->Start(march->m_StartTime, march->m_ReqTime);
    // Only an enemy's attack on the current holding can be tapped. Taps on other armies go to the land below them.
    m_UnitObj->Get<TouchArea>()->SetEnabled(march->m_IsEnemyData && !march->AlreadyInterceptAttack() &&
                                            march->m_TargetLandData->IsCurrentTerritory());
    view.OnTap("ActionUnit", HANDLER(OnAttackUnitClick));
    SetUnitPos();
}

void AttackUI::SetUnitPos()
{
    const float way = std::max(std::ceil(m_LineDistance / m_ArrowSize - 2), 0.f);
    m_UnitObj->SetX(-(4 + (1 - m_CrashProcess * m_ActionData->ProgressValue()) * way) * m_ArrowSize);
}

void AttackUI::OnAttackUnitClick()
{
    KingdomActionPopup::ShowIntercept(*m_ActionData);
}
