#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Data/Building/BuildingData.h"

class Label;
class Sprite;
struct TechnologyData;

// One part of a price: its icon in the interface atlas, the amount needed, and the amount that the player has.
struct Cost
{
    // `have` is taken from the current holding's stock, or from the player's diamonds and elements.
    static Cost Of(GLEnum::ReqResourceType type, int64_t need);
    bool IsShort() const { return have < need; }

    std::string icon;
    int64_t need = 0;
    int64_t have = 0;
};
using Costs = std::vector<Cost>;

Costs CostsOf(const BuildingData::LevelData& level);
Costs CostsOf(const TechnologyData& tech, int targetLevel);
bool CanPay(const Costs& costs);

// One line with the parts of a price. Parts that cost nothing are left out, and parts that the player can't pay are
// red. If the line is wider than the widget, it is scaled down.
//
//     <use template="Popup/Common/CostRowUI" name="Costs" at="128 -38" size="600 36"/>
//     view.Get<CostRowUI>("Costs")->SetData({Cost::Of(Gold, 500), Cost::Of(Wood, 200)});
//
// Attributes that a `use` can set:
//   pivot="right"        aligns the line to the right
//   shows-stock="yes"    also writes how much the player has: "500 / 1,200"
//   shows-zero="yes"     also shows parts that cost nothing
//   count-max="999999"   the largest amount that is written in full
class CostRowUI : public Component
{
public:
    void SetData(const Costs& costs);
    void Read(const Attributes& attributes) override;

private:
    struct Cell
    {
        Ref<Sprite> icon;
        Ref<Label> count;
    };

    // Scales the line again, since the widget's width may have changed after SetData.
    void OnStart() override { Fit(); }
    Cell& CellAt(size_t index);
    void Fit();

    Ref<SceneObject> m_Line;
    std::vector<Cell> m_Cells;
    float m_Length = 0;
    int64_t m_CountMax = 99'999;
    bool m_ShowsStock = false;
    bool m_ShowsZero = false;
};
