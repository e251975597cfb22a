#pragma once

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;

// Fills the template "Popup/Town/LordFiguresUI". Heroes who aren't the lord are compared with the lord.
void ShowLordFigures(const View& slate, float width, const TerritoryHeroData& hero, bool isMilitary, int64_t countMax);

// The row of a hero who is the lord of the current holding, or could become the lord. It shows the hero's effects as a
// lord, and has a button that makes the hero the lord. The template is "Popup/Town/CastleHeroItemUI". To show a single
// row without a list:
//
//     row = view["LordRow"]->Add<CastleHeroItemUI>([&](auto& row) { row.m_StretchXWidth = width; });
//     row->Node().SetActive(true);
//     row->UpdateItemUI(holding.GetLordHero());
class CastleHeroItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    // True if the row shows the effects on units, false for those on resources. The rows of a list share this value, so
    // that they switch together.
    std::shared_ptr<bool> m_ShowsMilitary = std::make_shared<bool>();
    Handler<> m_TabChangeCallBack;
    Handler<> m_CompletedHireLordHeroCallback;

protected:
    void FindObjects() override;
    void SetUIData() override;

private:
    void UpdateTimeData();
    void OnTabBtnClick();
    void OnHireBtnClick();
};

// The lord's row, which also shows the lord's greeting. The template is "Popup/Town/CastleLordHeroItemUI".
class CastleLordHeroItemUI : public CastleHeroItemUI
{
    void FindObjects() override;
    void SetUIData() override;
    void OnChangeBtnClick();
    void ChangeGreeting(const std::string& greeting);
    void SendGreeting(const std::string& greeting);
};
