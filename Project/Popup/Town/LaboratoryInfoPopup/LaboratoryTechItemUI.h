#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/List/RecyclerRow.h"

class TerritoryData;
struct TechnologyData;

// What a technology gives at this level, in words.
DisplayText TechEffectText(const TechnologyData& tech, int level);

// The row of a technology: the effect and cost of its next level, or its current research, or that it is complete.
class LaboratoryTechItemUI : public RecyclerRow<TechnologyData>
{
public:
    Ptr<TerritoryData> m_TerritoryData;

private:
    void FindObjects() override;
    void SetUIData() override;
    void SetCanResearchData(int level);
    int Level() const;
    int64_t ReqTime() const;

    void OnResearchBtnClick();
    void StartResearch(int techType);
    void OnLackBtnClick();
    void OnBGSprteBtnClick();
};
