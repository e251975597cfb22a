#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;

// A row with the hero who is assigned to a building, and the hero's effects. The patrol has such a row, too.
class CastleDeployItemUI : public RecyclerRow<DeployBuildingData>
{
    void FindObjects() override;
    void SetUIData() override;
    void OnUpdate() override;
    void DrawPatrol(const View& view);
    void OnChangeBtnClick();
    void OnReleaseBtnClick();
    void OnTabBtnClick();
    bool IsLordsSeat() const;
    bool IsPatrol() const;

    bool m_ShowsMilitary = false;
    // For each hero in this row: the "Queued" mark, and the time from which the hero counts for the holding's reports.
    // The mark is shown if the next report is due before that time.
    std::vector<std::pair<Ref<SceneObject>, DateTime>> m_ReadyMarks;
};
