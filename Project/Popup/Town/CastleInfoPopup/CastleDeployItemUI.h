#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;

// A post of the current holding with who is there and what he brings: the lord's seat, the patrol or a building.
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
    // "Queued" stands on a hero until a report has come after this time.
    std::vector<std::pair<Ref<SceneObject>, DateTime>> m_ReadyMarks;
};
