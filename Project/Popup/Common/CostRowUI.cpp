#include "Project/Popup/Common/CostRowUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CostRowUI, "cost-row");

namespace
{
constexpr float CELL_GAP = 20;

Costs InOrder(const std::array<int64_t, 9>& needs)
{
    using enum GLEnum::ReqResourceType;
    Costs costs;
    for (const GLEnum::ReqResourceType type : {Gold, Food, Wood, Iron, Water, Fire, Light, Wind, Earth})
        costs.push_back(Cost::Of(type, needs[costs.size()]));
    return costs;
}
} // namespace

// ---- Computing prices

Cost Cost::Of(GLEnum::ReqResourceType type, int64_t need)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return {SNConst::GetResourceIconSpriteName(type), need, holding ? holding->GetResCount(type) : 0};
}

Costs CostsOf(const BuildingData::LevelData& level)
{
    return InOrder({level.m_ReqGold, level.m_ReqFood, level.m_ReqWood, level.m_ReqIron, level.m_ReqWater,
                    level.m_ReqFire, level.m_ReqLight, level.m_ReqWind, level.m_ReqEarth});
}

Costs CostsOf(const TechnologyData& tech, int targetLevel)
{
    return InOrder({tech.GetReqGold(targetLevel), tech.GetReqFood(targetLevel), tech.GetReqWood(targetLevel),
                    tech.GetReqIron(targetLevel), tech.GetReqWater(targetLevel), tech.GetReqFire(targetLevel),
                    tech.GetReqLight(targetLevel), tech.GetReqWind(targetLevel), tech.GetReqEarth(targetLevel)});
}

bool CanPay(const Costs& costs)
{
    return std::ranges::none_of(costs, &Cost::IsShort);
}

// ---- The row of prices

void CostRowUI::Read(const Attributes& attributes)
{
    m_ShowsStock = attributes.Flag("shows-stock", m_ShowsStock);
    m_ShowsZero = attributes.Flag("shows-zero", m_ShowsZero);
    m_CountMax = attributes.Int("count-max", int(m_CountMax));
}

void CostRowUI::SetData(const Costs& costs)
{
    if (!m_Line)
        m_Line = Node().Find("Line");
    size_t used = 0;
    float x = 0;
    for (const Cost& cost : costs)
    {
        if (cost.need <= 0 && !m_ShowsZero)
            continue;
        const Cell& cell = CellAt(used++);
        std::string text =
            StringUtil::Colored(cost.IsShort() ? CLConst::LACK_RESOURCES_COLOR : CLConst::DEFAULT_RESOURCES_COLOR,
                                StringUtil::GetCountString(m_CountMax, cost.need));
        if (m_ShowsStock)
            text += " / " + StringUtil::GetCountString(m_CountMax, cost.have);
        cell.icon->SetSpriteName(cost.icon);
        cell.icon->Node().SetX(x);
        cell.count->SetText(text);
        x += cell.count->Node().Position().x + cell.count->PrintedSize().x + CELL_GAP;
    }
    for (size_t index = 0; index < m_Cells.size(); ++index)
        m_Cells[index].icon->Node().SetActive(index < used);
    m_Length = x - CELL_GAP;
    Fit();
}

CostRowUI::Cell& CostRowUI::CellAt(size_t index)
{
    if (index == m_Cells.size())
    {
        const Ref<SceneObject> cell = m_Line->Find("Res")->Copy();
        cell->SetName("Res" + std::to_string(index));
        m_Cells.push_back({cell->Get<Sprite>(), cell->InChildren<Label>()});
    }
    return m_Cells[index];
}

void CostRowUI::Fit()
{
    if (m_Length <= 0)
        return;
    const Ref<Widget> room = Node().Get<Widget>();
    const float scale = std::min(1.f, room->Size().x / m_Length);
    m_Line->SetScale(scale);
    m_Line->SetX(-m_Length * scale * FractionOf(room->GetPivot()).x);
}
