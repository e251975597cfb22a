#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class View;
struct GuildBuildingData;
struct MyGuildData;

// Where an officer builds for the guild and keeps its statue. Its tabs are a GuildBuildingMngType. Whether he may is
// for the server to say.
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
    // On the tabs of buildings their order holds, so that no row moves from under the finger.
    std::vector<Building> m_Rows;
};
