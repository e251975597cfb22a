#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseRouteUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Interface/Spline.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseCorpsUI.h"

using GLEnum::KingdomActionType;

namespace
{
using Marches = std::vector<Ptr<ActionData>>;

constexpr float EFFECT_TIME = 0.3f;
constexpr int EFFECT_STEPS = 4;
constexpr float ALPHA_GAP = 0.085f;
constexpr float MAX_ALPHA = 0.85f;
constexpr float MIN_ALPHA = 0.35f;

// The three dim bands on a route's line. With each step, they move along the line by a tenth of its length.
std::vector<SplineLine::Band> BandsAt(int step)
{
    std::vector<SplineLine::Band> bands;
    for (const float place : {0.f, 0.3f, 0.6f})
    {
        const float start = place + 0.1f * float(step);
        bands.push_back({start, MAX_ALPHA});
        bands.push_back({start + ALPHA_GAP, MIN_ALPHA});
    }
    bands.push_back({1, MAX_ALPHA});
    return bands;
}

bool IsArmyOnTheMap(const ActionData& march)
{
    using enum KingdomActionType;
    const KingdomActionType type = march.m_ActionType;
    return (type == Attack || type == BaseAttack || type == Intercept) &&
           march.m_StartLandData->m_Kingdom.m_KingdomID == march.m_TargetLandData->m_Kingdom.m_KingdomID;
}

Marches SoonestOfEachBase(const Marches& marches)
{
    std::map<std::pair<bool, GLEnum::KingdomLandIndex>, Ptr<ActionData>> groups;
    for (const Ptr<ActionData>& march : marches)
        if (IsArmyOnTheMap(*march))
        {
            const KingdomLandData& base = march->m_IsEnemyData ? *march->m_TargetLandData : *march->m_StartLandData;
            Ptr<ActionData>& first = groups[{march->m_IsEnemyData, base.m_LandIndex}];
            if (!first || march->RemainingSeconds() < first->RemainingSeconds())
                first = march;
        }
    Marches soonest;
    for (const auto& [group, march] : groups)
        soonest.push_back(march);
    return soonest;
}
} // namespace

Routine ArmyBaseRouteUI::Pulse()
{
    const std::vector<Ref<SplineLine>> lines = Node().Find("Route")->AllBelow<SplineLine>();
    for (int step = 0;; step = (step + 1) % EFFECT_STEPS)
    {
        const std::vector<SplineLine::Band> bands = BandsAt(step);
        for (const Ref<SplineLine>& line : lines)
            line->SetBands(bands);
        co_await Seconds(EFFECT_TIME);
    }
}

// A route's line is named after the IDs of its two ends, the lower first, and is used in both directions.
std::optional<Spline> ArmyBaseRouteUI::GetSpineData(int startLandID, int targetLandID) const
{
    const auto [low, high] = std::minmax(startLandID, targetLandID);
    const Ref<SplineLine> line = Node().Find<SplineLine>(Format("Route/{0}-{1}", low, high));
    if (!line)
        return std::nullopt;
    return startLandID == low ? line->GetSpline() : line->GetSpline().Reversed();
}

void ArmyBaseRouteUI::CreateActionDataUI(const Marches& marches)
{
    std::map<int64_t, Ref<SceneObject>> ended = std::exchange(m_Markers, {});
    for (const Ptr<ActionData>& march : marches)
        m_Markers.insert(ended.extract(march->m_ActionID));
    for (const auto& [id, marker] : ended)
        Destroy(marker);

    for (const Ptr<ActionData>& march : SoonestOfEachBase(marches))
    {
        if (m_Markers.contains(march->m_ActionID))
            continue;
        if (const std::optional<Spline> route =
                GetSpineData(int(march->m_StartLandData->m_LandIndex), int(march->m_TargetLandData->m_LandIndex)))
            m_Markers[march->m_ActionID] = ArmyBaseCorpsUI::Make(*Node().Find("Marches"), march, *route);
        else
            Log::Warning("ArmyBaseRouteUI - Not found RouteData");
    }
}
