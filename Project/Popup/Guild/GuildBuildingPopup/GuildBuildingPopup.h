#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class View;
struct GuildBuildingData;
struct MyGuildData;

// What the guild has built, for every member, and the levels that he activates for himself with his contribution. Its
// tabs are a GuildBuildingPopupType.
class GuildBuildingPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    bool IsStateTab() const;
    void OnListRead();
    void Redraw();
    void FillStateRow(View row, const Ptr<GuildBuildingData>& building);
    void FillActiveRow(View row, const Ptr<GuildBuildingData>& building);
    void OfferActivation(int buildingType, int contribution);
    void OnResetClick();

    Ref<PlainListUI> m_List;
    Ptr<MyGuildData> m_MyGuildData;
    // Their order holds until the tab is chosen again, so that no row moves from under the finger.
    std::vector<Ptr<GuildBuildingData>> m_Activable;
};
