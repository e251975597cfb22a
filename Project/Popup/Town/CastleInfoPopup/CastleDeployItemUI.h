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
    // A hero who was assigned a short while ago is "Queued" until the next report of the holding, which doesn't count
    // this hero yet. For each hero in the row: this mark, and the time from which the hero counts.
    std::vector<std::pair<Ref<SceneObject>, DateTime>> m_ReadyMarks;
};
