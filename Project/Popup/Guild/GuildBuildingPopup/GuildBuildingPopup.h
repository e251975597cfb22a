#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class View;
struct GuildBuildingData;
struct MyGuildData;

// Shows what the guild has built. Members can also spend their contribution to activate effects for themselves. The
// tabs are those of GuildBuildingPopupType.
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
    // The buildings that can be activated. A redraw keeps their order, so that no row moves away from the finger.
    std::vector<Ptr<GuildBuildingData>> m_Activable;
};
