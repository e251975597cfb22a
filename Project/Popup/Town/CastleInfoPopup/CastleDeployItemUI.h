#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/Building/DeployBuildingData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;

// The row of a post in the current holding, which is the lord's seat, the patrol or a building. It shows the hero who
// has the post, and the hero's effects.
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
    // The "Queued" marks, each with the time when its hero got the post. A mark disappears when the holding's next
    // report has arrived.
    std::vector<std::pair<Ref<SceneObject>, DateTime>> m_ReadyMarks;
};
