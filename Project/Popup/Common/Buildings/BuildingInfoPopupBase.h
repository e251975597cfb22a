#pragma once

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"

class PopupCommonBuildingInfoUI;
class TerritoryData;

// The base of the popups of existing buildings. It shows the building's name and tip in the frame, and provides the
// first tab, so a popup's own template contains only the other tabs. The first tab shows the building's state and the
// buttons of BuildingActions.h; in a shrine, it shows only a picture and a description. The caller sets
// m_SelectedLandData.
//
//     class BarracksInfoPopup : public BuildingInfoPopupBase
//     {
//     public:
//         BarracksInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::BarracksInfoPopup, 2) {}
//
//     private:
//         void OnTabShown(int tab) override
//         {
//             BuildingInfoPopupBase::OnTabShown(tab);
//             m_Contents->ShowUnits(tab != STATE_TAB);
//         }
//     };
class BuildingInfoPopupBase : public TabbedFramePopupBase
{
public:
    static constexpr int STATE_TAB = 0;

    // `type` determines the titles of the tabs.
    explicit BuildingInfoPopupBase(GLEnum::PopupType type = {}, int tabCount = 1) : m_Type(type), m_TabCount(tabCount)
    {
    }

    const TerritoryData& Holding() const;

    Ptr<TerritoryLandData> m_SelectedLandData;

protected:
    void FindObjects() override;
    void SetCommonFrameUIData() override;
    // Shows or hides the state tab, and sets the building's tip again. An override calls this function first.
    void OnTabShown(int tabIndex) override;

private:
    void OnBuildingAction(BuildingAction action);

    GLEnum::PopupType m_Type;
    int m_TabCount;
    // Kept here because a demolition removes the building from the land while the popup is still open.
    std::string m_Name;
    std::string m_Tip;
    Ref<SceneObject> m_StateTabObj;
    // Null if the building is not in a shrine.
    Ref<PopupCommonBuildingInfoUI> m_HallInfo;
};
