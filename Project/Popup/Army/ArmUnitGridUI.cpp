#include "Project/Popup/Army/ArmUnitGridUI.h"

#include "Engine/Interface/Grid.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Army/IArmCorpsData.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(ArmUnitGridUI, "unit-grid");

namespace
{
constexpr Vec2 CELL{152, 152};
// Moves the portrait up, to leave space for the unit's name.
constexpr Vec2 PORTRAIT_LIFT{0, 14};
} // namespace

void ArmUnitGridUI::SetData(const Ptr<IArmCorpsData>& corps)
{
    std::vector<Ptr<ArmUnitData>> units = corps->GetArmUnitList();
    std::ranges::sort(units, {}, [](const Ptr<ArmUnitData>& unit) { return unit->m_UnitType; });
    SetData(corps, std::move(units));
}

void ArmUnitGridUI::SetData(const Ptr<IArmCorpsData>& corps, std::vector<Ptr<ArmUnitData>> units)
{
    m_Cells.clear();
    const auto fill = [&](View cell, size_t index)
    {
        const Ptr<ArmUnitData> unit = units[index];
        const auto portrait = m_Cells.emplace_back(cell.Get<PopupCommonArmUnitProfileUI>());
        portrait->Node().SetName("Unit" + std::to_string(unit->m_UnitType));
        portrait->SetData(unit, corps);
        if (m_OnTap)
            portrait->OnTap({this, [this, unit] { m_OnTap.CallIfAlive(unit); }});
        else
            portrait->OpenProfileOnTap();
    };
    View(Node().Find("ItemPanel")).Repeat("MilitaryArmUnitItemUI", units.size(), {}, fill);
    Arrange();
}

void ArmUnitGridUI::OnStart()
{
    Arrange();
}

void ArmUnitGridUI::Arrange()
{
    const Ref<ScrollView> scroll = Node().Find<ScrollView>("ItemPanel");
    const bool isLine = scroll->m_Axis == ScrollAxis::Horizontal;
    const Vec2 scale = scroll->Node().Find("MilitaryArmUnitItemUI")->Scale();
    const Vec2 cell = CELL * scale;
    const Grid grid{isLine ? cell.x * float(m_Cells.size()) : Node().Get<Widget>()->Size().x, cell};
    for (size_t index = 0; index < m_Cells.size(); ++index)
        m_Cells[index]->Node().SetPosition(grid.PlaceOf(int(index)) + PORTRAIT_LIFT * scale);
    if (Node().IsActive())
        scroll->KeepInBounds();
}
