// A hero as the lord of the current holding, or as a candidate. The castle, the choice of a lord and the shrine show
// them.
#pragma once

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/List/RecyclerRow.h"

class View;

// Fills a "Popup/Town/LordFiguresUI" of this width. Of another hero than the lord it tells what would change.
void ShowLordFigures(const View& slate, float width, const TerritoryHeroData& hero, bool isMilitary, int64_t countMax);

// "Popup/Town/CastleHeroItemUI": what he would bring, and the button that appoints him. Without a hero it is empty.
// Outside a list:
//
//     row = view["LordRow"]->Add<CastleHeroItemUI>([&](auto& row) { row.m_StretchXWidth = width; });
//     row->Node().SetActive(true);
//     row->UpdateItemUI(holding.GetLordHero());
class CastleHeroItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    // Yields or arms. A tap turns the page; rows that share this turn together, once the owner draws them again.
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

// "Popup/Town/CastleLordHeroItemUI": the lord with his greeting, which in a town the player may change.
class CastleLordHeroItemUI : public CastleHeroItemUI
{
    void FindObjects() override;
    void SetUIData() override;
    void OnChangeBtnClick();
    void ChangeGreeting(const std::string& greeting);
    void SendGreeting(const std::string& greeting);
};
