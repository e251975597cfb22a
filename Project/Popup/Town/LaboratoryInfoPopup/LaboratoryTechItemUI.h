#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/List/RecyclerRow.h"

class TerritoryData;
struct TechnologyData;

DisplayText TechEffectText(const TechnologyData& tech, int level);

// The row of a technology, with its effect and a button to research its next level.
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
