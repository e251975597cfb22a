#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class View;
struct GuildBuildingData;
struct MyGuildData;

// Here an officer constructs buildings for the guild and manages its statue. The tabs are those of
// GuildBuildingMngType. The popup doesn't check whether the player is an officer: the server does.
class GuildBuildingMngPopup : public TabbedFramePopupBase
{
private:
    using Building = Ptr<GuildBuildingData>;

    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    void OnListRead();
    std::vector<Building> BuildingsOfTab() const;
    void Redraw();
    void ShowStock() const;
    void FillRow(View row, const Building& building);

    void FillWorkRow(const View& row, const Building& building);
    void FillBuildingRow(const View& row, const Building& building);
    void Build(int buildingType);
    void OfferFinish(int buildingType);

    void FillStatueRow(const View& row, const Building& statue);
    void ShowStatueDesc(const Building& statue);
    void OfferReset(const Building& statue, int resetType);

    Ref<PlainListUI> m_List;
    Ptr<MyGuildData> m_MyGuildData;
    // The shown buildings. On the tabs Passive and Active, a redraw keeps their order, so that no row moves away from
    // the finger.
    std::vector<Building> m_Rows;
};
