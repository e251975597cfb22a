#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/List/RecyclerRow.h"

class TerritoryData;
struct TechnologyData;

// What a technology gives at this level, in words.
DisplayText TechEffectText(const TechnologyData& tech, int level);

// A technology in the laboratory: what its next level gives and costs, or its research, or that it is at its highest.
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
