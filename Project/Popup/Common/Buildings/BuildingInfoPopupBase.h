#pragma once

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/Common/Buildings/BuildingActions.h"

class PopupCommonBuildingInfoUI;
class TerritoryData;

// The popup of a standing building: its name and tip in the frame, and on the first tab its state with the five
// buttons, which go to the scene; in a shrine only its picture and description. The base brings that tab along, so the
// popup's own template holds just the others. The opener sets m_SelectedLandData, and perhaps SetActiveTab.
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

    // The type gives the titles of the tabs.
    explicit BuildingInfoPopupBase(GLEnum::PopupType type = {}, int tabCount = 1) : m_Type(type), m_TabCount(tabCount)
    {
    }

    const TerritoryData& Holding() const;

    Ptr<TerritoryLandData> m_SelectedLandData;

protected:
    void FindObjects() override;
    void SetCommonFrameUIData() override;
    // Shows or hides the state, and puts the building's tip back. An override calls it first.
    void OnTabShown(int tabIndex) override;

private:
    void OnBuildingAction(BuildingAction action);

    GLEnum::PopupType m_Type;
    int m_TabCount;
    // A demolition empties the land while the popup is still there.
    std::string m_Name;
    std::string m_Tip;
    Ref<SceneObject> m_StateTabObj;
    // In a shrine.
    Ref<PopupCommonBuildingInfoUI> m_HallInfo;
};
