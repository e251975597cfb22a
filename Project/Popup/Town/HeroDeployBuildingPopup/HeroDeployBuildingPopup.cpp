#include "Project/Popup/Town/HeroDeployBuildingPopup/HeroDeployBuildingPopup.h"

#include "Project/Data/Building/BuildingData.h"
#include "Project/Popup/Common/Buildings/HeroPosts.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"

using namespace HeroViews;

namespace
{
class HeroDeployItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    Ptr<BuildingData> m_BuildingData;
    Handler<Hero> m_OnSelect;
    Handler<> m_OnRelease;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.OnTap("SelectBtn", {this, [this] { m_OnSelect(m_Data); }});
        view.OnTap("SelectedBtn", m_OnRelease);
        view.OnTap("UnableBtn", {this, TellHeroIsBusy});
    }

    void SetUIData() override
    {
        const TerritoryData& holding = *CurrTerritory();
        const TerritoryHeroData& hero = *m_Data;
        const View view = Node();
        ShowHeroRow(view, m_Data);
        ShowState(view.At("State"), SNConst::GetHeroStateIconSpriteName(hero), hero.GetStateInfo(), hero.IsStandBy());
        view.Get<PopupCommonCorpsProfileUI>("Corps")->SetHero(m_Data);
        view.SetText("EffectsLabel", HeroPosts::EffectsOf(hero, *m_BuildingData));

        const bool isLord = holding.IsLordHero(hero);
        const bool isBusy = HasDuty(holding, hero);
        const bool isHere = holding.GetHeroLandBuildingType(hero.m_HiredID) == m_BuildingData->m_BuildingType;
        view.Show("SelectBtn", !isLord && !isBusy);
        view.Show("SelectedBtn", isHere);
        view.Show("LordMark", isLord && !isHere);
        view.Show("UnableBtn", isBusy && !isLord && !isHere);
    }
};
} // namespace

void HeroDeployBuildingPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroDeployBuildingPopup);
    m_CommonFrameUI->SetTitle(Words(CurrTerritory()->IsShrine() ? Caption::CanLordHire : Caption::CanHeadHire));
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], Message::NoSelectableHero);
    m_List->m_KeepsPlaces = true;
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(ShowHeroes));
    CurrTerritory()->HeroStatResetCallBack.Add(HANDLER(ShowHeroes));
    ShowHeroes();
}

void HeroDeployBuildingPopup::ShowHeroes()
{
    const TerritoryData& holding = *CurrTerritory();
    std::vector<Hero> heroes = holding.GetMovableHeroDataList(true);
    SortCandidates(heroes, holding);
    if (const Hero present = holding.GetDeployLandHeroData(m_BuildingData->m_BuildingType))
    {
        std::erase(heroes, present);
        heroes.insert(heroes.begin(), present);
    }

    m_List->Show<HeroDeployItemUI>("HeroItemUI", heroes,
                                   [this](HeroDeployItemUI& row)
                                   {
                                       row.m_BuildingData = m_BuildingData;
                                       row.m_OnSelect = HANDLER(OnSelect);
                                       row.m_OnRelease = HANDLER(OnRelease);
                                   });
}

void HeroDeployBuildingPopup::OnSelect(const Hero& hero)
{
    const auto onPosted = [this, hero]
    {
        FeedbackMgr().ShowFeedbackBuildingUI(m_BuildingData, hero);
        ClosePopup();
    };
    const auto post = [=, this] { HeroPosts::Deploy(*m_BuildingData, hero->m_HiredID, {this, onPosted}); };
    ConfirmIf(hero->GetAllArmUnitCount() > 0, Message::HeroSelectTitle, Message::HeroDeployPatrolNoArmUnit,
              {this, post});
}

void HeroDeployBuildingPopup::OnRelease()
{
    HeroPosts::OfferRelease(m_BuildingData, HANDLER(ClosePopup));
}
