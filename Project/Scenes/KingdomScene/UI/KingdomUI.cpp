#include "Project/Scenes/KingdomScene/UI/KingdomUI.h"

#include "Engine/Core/Format.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/LandPositions.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Scenes/KingdomScene/KingdomScene.h"
#include "Project/Scenes/KingdomScene/UI/AttackUI.h"
#include "Project/Scenes/KingdomScene/UI/KingdomLandUI.h"

#include <array>

using GLEnum::KingdomActionType;
using GLEnum::KingdomLandIndex;
using GLEnum::LAND_POSITIONS;

namespace
{
// clang-format off
constexpr auto EDGE_POSITIONS = std::to_array<Vec2>({
    {-780, 850}, {-775, 850}, {780, 850}, {-765, 850}, {-760, 850}, {775, 850}, {770, 850}, {-780, -850}, {-770, -850},
    {780, -850}, {770, -850}, {-755, 850}, {765, 850}, {-760, -850}, {760, -850}});
// clang-format on

std::vector<Ptr<ActionData>> MarchesTo(KingdomLandIndex land, const KingdomActionData::ByLand& byLand, bool isEnemy)
{
    std::vector<Ptr<ActionData>> marches;
    for (const int64_t id : byLand.Get(land))
        marches.push_back(isEnemy ? AllMarches().GetEnemyData(id) : AllMarches().GetActionData(id));
    return marches;
}
} // namespace

void KingdomUI::OnCreate()
{
    const Ref<SceneObject> lands = Node().Find("LandUI");
    for (size_t i = 0; i < LAND_POSITIONS.size(); ++i)
        if (const Ptr<KingdomLandData> land = m_KingdomData->GetLandDataAtIndex(KingdomLandIndex(i)))
        {
            const Ref<SceneObject> tile = lands->Load(land->IsShrine()        ? "Prefabs/KingdomScene/LandCastle"
                                                      : land->IsResourceVil() ? "Prefabs/KingdomScene/LandVillage"
                                                                              : "Prefabs/KingdomScene/LandTerritory");
            tile->SetName(Format("Land{0:D2}", int(i)));
            tile->SetPosition(LAND_POSITIONS[i]);
            m_LandUIs[land->m_LandIndex] = tile->Add<KingdomLandUI>(
                [&](KingdomLandUI& ui)
                {
                    ui.m_KingdomData = m_KingdomData;
                    ui.m_LandData = land;
                });
        }
    UpdateActionUI();

    const UserInfoData& user = User();
    user.TerritoryInfoUpdatedCallBack.Add(HANDLER(UpdateLandUI));
    user.UserInfoDataUpdatedCallBack.Add(HANDLER(UpdateLandUI));
    user.ActionDataUpdatedCallBack.Add(HANDLER(UpdateActionUI));
    MarchNews::Inst().Started.Add(HANDLER(ShowActionEvent));
}

Ref<SceneObject> KingdomUI::GetLandObject(KingdomLandIndex index) const
{
    return m_LandUIs.contains(index) ? Ref<SceneObject>(m_LandUIs.at(index)->Node()) : nullptr;
}

std::set<KingdomLandIndex> KingdomUI::NormalLands(GLEnum::KingdomLandType landType) const
{
    std::set<KingdomLandIndex> lands;
    for (const Ptr<KingdomLandData>& land : m_KingdomData->GetLandDataList(landType))
        if (land->m_LandState == GLEnum::KingdomLandState::Normal)
            lands.insert(land->m_LandIndex);
    return lands;
}

// Moves the camera to the next land of this type. After the last one comes the first.
void KingdomUI::FocusObjectWithLandType(GLEnum::KingdomLandType landType)
{
    const std::set<KingdomLandIndex> lands = NormalLands(landType);
    if (lands.empty())
        return;
    const auto next = lands.upper_bound(m_FocusLandIndex);
    m_FocusLandIndex = next == lands.end() ? *lands.begin() : *next;
    m_KingdomScene->FocusKingdomCamera(GetLandObject(m_FocusLandIndex));
}

void KingdomUI::UpdateLandUI()
{
    for (const auto& [index, tile] : m_LandUIs)
        tile->UpdateLandUI();
}

void KingdomUI::ShowActionEvent(const Ptr<KingdomActionReqData>& march)
{
    const Ptr<KingdomLandData>& target = march->m_TargetLandData;
    if (target && target->m_Kingdom.m_KingdomID == m_KingdomData->m_KingdomID &&
        m_LandUIs.contains(target->m_LandIndex))
        m_LandUIs.at(target->m_LandIndex)->SetActionEvent(march->m_ActionType);
}

// ---- Showing marches on the map

void KingdomUI::UpdateActionUI()
{
    const int64_t kingdomID = m_KingdomData->m_KingdomID;
    const KingdomActionData::ByLand own = AllMarches().GetCurKingdomActionDataList(kingdomID);
    const KingdomActionData::ByLand enemy = AllMarches().GetCurKingdomEnemyDataList(kingdomID);
    const KingdomActionData::ByLand leaving = AllMarches().GetEtcKingdomActionDataList(kingdomID);

    std::map<int64_t, Ref<AttackUI>> shown;
    for (const auto& [index, tile] : m_LandUIs)
    {
        const Marches bound = MarchesTo(index, own, false);
        tile->UpdateActionUI(bound);
        if (tile->m_LandData->IsTerritory() || tile->m_LandData->IsShrine())
        {
            ShowLines(bound, shown);
            ShowLines(MarchesTo(index, enemy, true), shown);
        }
    }
    for (size_t edge = 0; edge < EDGE_POSITIONS.size(); ++edge)
        ShowLines(MarchesTo(KingdomLandIndex(edge), leaving, false), shown);

    for (const auto& [id, line] : std::exchange(m_AttackUIList, shown))
        if (!shown.contains(id))
            Destroy(line->Node());
}

// Shows the visible attacks and interceptions among these marches as lines on the map. If several come from the same
// holding of the player, only the one that arrives first gets a line. All enemies together get one line. Lines that are
// already on the map stay.
void KingdomUI::ShowLines(const Marches& marches, std::map<int64_t, Ref<AttackUI>>& shown)
{
    std::map<int64_t, Ptr<ActionData>> soonest;
    for (const Ptr<ActionData>& march : marches)
    {
        if (const auto line = m_AttackUIList.find(march->m_ActionID); line != m_AttackUIList.end())
            shown.insert(*line).first->second->UpdateArrowLine(march);

        const KingdomLandData& start = *march->m_StartLandData;
        const bool isSeen = march->m_IsEnemyData ? start.m_LandType != GLEnum::KingdomLandType::Hell
                                                 : start.m_Kingdom.m_KingdomID == m_KingdomData->m_KingdomID;
        const KingdomActionType type = march->m_ActionType;
        if (!isSeen || (type != KingdomActionType::Attack && type != KingdomActionType::Intercept))
            continue;
        Ptr<ActionData>& first = soonest[march->m_IsEnemyData ? -1 : start.m_TerritoryID];
        if (!first || march->RemainingSeconds() < first->RemainingSeconds())
            first = march;
    }
    for (const auto& [holding, march] : soonest)
        if (!shown.contains(march->m_ActionID))
            shown[march->m_ActionID] =
                AttackUI::Make(*Node().Find("Marches"), march, PositionOf(*march->m_StartLandData),
                               PositionOf(*march->m_TargetLandData));
}

Vec2 KingdomUI::PositionOf(const KingdomLandData& land) const
{
    const size_t index = size_t(land.m_LandIndex);
    if (land.m_Kingdom.m_KingdomID != m_KingdomData->m_KingdomID)
        return EDGE_POSITIONS[index % EDGE_POSITIONS.size()];
    return index < LAND_POSITIONS.size() ? LAND_POSITIONS[index] : Vec2{};
}
