#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Data/Building/BuildingData.h"

class Label;
class Sprite;
struct TechnologyData;

// One part of a price: its icon in the interface atlas, what is needed and what is there.
struct Cost
{
    // Against the current holding's stock, or the player's diamonds and elements.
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

// A price in a line, without what costs nothing, and red where the player is short; or a stock, of which all is needed.
// A line that is longer than the widget is set smaller.
//
//     <use template="Popup/Common/CostRowUI" name="Costs" at="128 -38" size="600 36"/>
//     view.Get<CostRowUI>("Costs")->SetData({Cost::Of(Gold, 500), Cost::Of(Wood, 200)});
//
// Its pivot aligns it. shows-stock="yes" writes "500 / 1,200", and shows-zero="yes" also what costs nothing now;
// count-max="999999" is the largest count written in full.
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

    // It may have been stretched meanwhile.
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
