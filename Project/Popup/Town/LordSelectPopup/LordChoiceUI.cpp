#include "Project/Popup/Town/LordSelectPopup/LordChoiceUI.h"

#include "Engine/Interface/Widget.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

using namespace HeroViews;

namespace
{
constexpr float HEIGHT = 572;
constexpr float LORD_HEIGHT = 168;
} // namespace

void LordChoiceUI::OnCreate()
{
    m_List = PlainListUI::On(View(Node())["ListUI"], Message::NoLordAbleHeroMessage);
    m_List->m_KeepsPlaces = true;
    const TerritoryData& holding = *CurrTerritory();
    // In a shrine, show the heroes' effects on units first, since a shrine yields no resources.
    *m_ShowsMilitary = holding.IsShrine();
    for (const Event<>* change : {&holding.HeroDataUpdatedCallBack, &holding.LordHeroUpdatedCallBack,
                                  &holding.ArmUnitCountUpdatedCallBack, &holding.HeroItemDataUpdatedCallBack})
        change->Add(HANDLER(SetUIData));
    holding.HeroStatResetCallBack.Add(HANDLER(SetUIData));
}

void LordChoiceUI::Show(bool withLord)
{
    Node().SetActive(true);
    const View view = Node();
    if (!m_LordRow)
    {
        m_LordRow = view["LordRow"]->Add<CastleHeroItemUI>();
        m_LordRow->m_StretchXWidth = view.Get<Widget>("ListUI")->Size().x;
        SetUpRow(*m_LordRow);
    }
    m_LordRow->Node().SetActive(withLord);

    const float taken = withLord ? LORD_HEIGHT : 0;
    m_List->Clear();
    view["ListUI"]->SetY(-taken);
    view.Get<CommonListUI>("ListUI")->SetHeight(HEIGHT - taken);
    SetUIData();
}

void LordChoiceUI::SetUpRow(CastleHeroItemUI& row)
{
    row.m_ShowsMilitary = m_ShowsMilitary;
    row.m_TabChangeCallBack = HANDLER(SetUIData);
    row.m_CompletedHireLordHeroCallback = HANDLER(UpdateHireLordHero);
}

void LordChoiceUI::SetUIData()
{
    if (!Node().IsActive())
        return;
    const TerritoryData& holding = *CurrTerritory();
    m_LordRow->UpdateItemUI(holding.GetLordHero());
    std::vector<Hero> candidates = holding.GetMovableHeroDataList(false);
    if (m_RanksCandidates)
        SortCandidates(candidates, holding);
    m_List->Show<CastleHeroItemUI>("HeroItemUI", candidates, [this](CastleHeroItemUI& row) { SetUpRow(row); });
    m_OnListed.CallIfAlive(!candidates.empty());
}

void LordChoiceUI::UpdateHireLordHero()
{
    m_List->Clear();
    SetUIData();
    CurrTerritory()->HeroDeployBuildingUpdateCallBack.Raise();
}
