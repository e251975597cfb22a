#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"

#include "Engine/Interface/Widget.h"
#include "Project/Popup/Heroes/HeroViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

using namespace HeroViews;

void LordSelectPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LordSelectPopup);
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], Message::NoLordAbleHeroMessage);
    m_LordRow = view["LordRow"]->Add<CastleHeroItemUI>();
    m_LordRow->m_StretchXWidth = view.Get<Widget>("ListUI")->Size().x;
    SetUpRow(*m_LordRow);
    m_LordRow->Node().SetActive(true);

    TerritoryData& holding = *CurrTerritory();
    for (Event<>* change : {&holding.HeroDataUpdatedCallBack, &holding.LordHeroUpdatedCallBack,
                            &holding.ArmUnitCountUpdatedCallBack, &holding.HeroItemDataUpdatedCallBack})
        change->Add(HANDLER(SetUIData));
    holding.HeroStatResetCallBack.Add(HANDLER(SetUIData));
    SetUIData();
}

void LordSelectPopup::SetUpRow(CastleHeroItemUI& row)
{
    row.m_ShowsMilitary = m_ShowsMilitary;
    row.m_TabChangeCallBack = HANDLER(SetUIData);
    row.m_CompletedHireLordHeroCallback = HANDLER(UpdateHireLordHero);
}

void LordSelectPopup::SetUIData()
{
    const TerritoryData& holding = *CurrTerritory();
    m_LordRow->UpdateItemUI(holding.GetLordHero());
    std::vector<Hero> candidates = holding.GetMovableHeroDataList(false);
    SortCandidates(candidates, holding);
    m_List->Show<CastleHeroItemUI>("HeroItemUI", candidates, [this](CastleHeroItemUI& row) { SetUpRow(row); });
}

void LordSelectPopup::UpdateHireLordHero()
{
    m_List->Clear();
    SetUIData();
    CurrTerritory()->HeroDeployBuildingUpdateCallBack.Raise();
}
