#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;
using GLEnum::HeroSelectionType;

namespace
{
constexpr int64_t COUNT_MAX_PROP = 9'999'999;
constexpr int64_t COUNT_MAX_STAT = 999;

// For the choice of a commander, the row shows the hero's stats; otherwise it shows the hero's home.
class HeroSelectItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    Ptr<TerritorySimpleData> m_Summary;
    Hero m_Current;
    bool m_PicksCommander = false;
    Handler<Hero> m_OnSelect;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.Show("Stats", m_PicksCommander);
        view.Show("Home", !m_PicksCommander);
        if (CurrTerritory()->IsShrine())
            view.SetText("LordMark", Caption::IsLordHiring);
        view.SetText("UnableBtn", m_PicksCommander ? Caption::Unable : Caption::SelectHero);
        if (m_PicksCommander)
            view.OnTap("UnableBtn", {this, TellHeroIsBusy});
        view.OnTap("SelectBtn", {this, [this] { m_OnSelect(m_Data); }});
        view.OnTap("BGSprite", HANDLER(OnBGClick));
        view.On(ButtonTrigger::OnClick, "State", HANDLER(OnStateBtnClick));
        view.Get<PopupCommonHeroProfileUI>("Portrait")->SetProfileClickCallback(HANDLER(ShowProfileAction));
    }

    void SetUIData() override
    {
        const TerritoryData& holding = *CurrTerritory();
        const TerritoryHeroData& hero = *m_Data;
        const int64_t id = hero.m_HiredID;
        const View view = Node();
        ShowHeroRow(view, m_Data);
        view.SetText("UnitsLabel", Titled(Caption::ArmUnitCount, hero.GetCorpsUnitCount(), COUNT_MAX_PROP));
        if (m_PicksCommander)
        {
            view.SetText("SectionLabel",
                         Titled(Caption::ArmUnitType, StringUtil::GetArmSectionName(hero.m_ArmSectionType)));
            ShowStats(view.At("Stats"), hero.Stats(), COUNT_MAX_STAT);
        }
        DrawHome(view);

        const bool isSelected = m_Current && m_Current->m_HiredID == id;
        // A hero who takes part in a shrine's exploration can't be chosen. The exception is `m_Current`, who shows as
        // selected.
        const bool isElsewhere = m_Summary->IsArmyBaseHero(id) || (holding.IsShirineExploreHero(hero) && !isSelected);
        const bool isBlocked = IsMoving() || IsDispatched() || isElsewhere || holding.IsHeroDeployedBuilding(id) ||
                               holding.IsPatrolHero(id) || holding.IsTrainingHero(id);
        const bool isLord = !m_PicksCommander && holding.IsLordHero(hero);
        view.Show("LordMark", isLord);
        view.Show("UnableBtn", !isLord && isBlocked);
        view.Show("SelectedMark", !isLord && !isBlocked && isSelected);
        view.Show("SelectBtn", !isLord && !isBlocked && !isSelected);
    }

    void DrawHome(View view) const
    {
        const auto home = m_Summary->GetTerrInfoData(m_Data->m_TerritoryID);
        view.Show("State", bool(home));
        view.SetSprite("LandSprite", home ? SNConst::GetTerritoryLandProfileSpriteName(home->m_LandType) : "");
        view.SetText("HomeLabel", home ? Titled(Caption::KingdomTerrNameShort, Literal(home->Name())) : "");
        view.SetText("AddressLabel", home ? Titled(Caption::KingdomAddrShort, home->Address()) : "");
        if (!home)
            return;
        const bool isSent = m_Summary->IsDispatchHero(m_Data->m_HiredID);
        const bool governs = home->m_LordHeroHiredID == m_Data->m_HiredID;
        // `GetHeroStateNameString` doesn't distinguish the governors of towns from those of shrines, but this list
        // does.
        const bool isManager = governs && !isSent && home->m_LandType == GLEnum::KingdomLandType::Territory;
        ShowState(view.At("State"), SNConst::GetHeroStateIconSpriteName(*home, *m_Data, isSent),
                  isManager ? DisplayText(Caption::IsHeadHiring)
                            : StringUtil::GetHeroStateNameString(*home, *m_Data, isSent),
                  !IsMoving() && !isSent && !governs);
        view.Get<TouchArea>("State")->SetEnabled(IsMoving() || IsDispatched());
        view.Show("WayOn", IsMoving() && !IsDispatched());
        view["WayOn"]->SetX(view.Get<Label>("StateLabel")->PrintedSize().x);
    }

    bool IsMoving() const { return AllMarches().IsMovingHero(*m_Data); }

    bool IsDispatched() const
    {
        return m_Summary->IsDispatchHero(m_Data->m_HiredID) || CurrTerritory()->IsDispatchingHero(*m_Data);
    }

    void OnStateBtnClick()
    {
        PlayButtonSound();
        if (!IsDispatched())
            ShowMarchOf(m_Data);
    }

    void OnBGClick()
    {
        if (m_Data->m_TerritoryID == CurrTerritory()->m_TerritoryID)
            ShowUnitsOf(m_Data);
    }

    void ShowProfileAction()
    {
        ShowCardOrOfferVisit(m_Data,
                             [home = m_Data->m_TerritoryID] { HoldingSwitch::RequestSetCurrentTerritory(home); });
    }
};
} // namespace

void HeroSelectPopup::SetCommonFrameUIData()
{
    constexpr auto TYPE = GLEnum::PopupType::HeroSelectPopup;
    m_CommonFrameUI->SetTexts(TYPE);
    // This popup has two tips. The second one is for the choice of a commander.
    if (m_HeroSelectionType == HeroSelectionType::CorpsComdHero)
        m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(TYPE, 1));
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoInfoHeroMessage);
    View(m_PopupPanelObj).OnTap("SortBtn", HANDLER(OnSortBtnClick));

    const TerritoryData& holding = *CurrTerritory();
    for (const Event<>* change :
         {&holding.HeroDataUpdatedCallBack, &holding.ArmUnitCountUpdatedCallBack, &holding.HeroItemDataUpdatedCallBack})
        change->Add(HANDLER(SetHeroManageListItem));
    holding.HeroStatResetCallBack.Add(HANDLER(SetHeroManageListItem));

    const auto onSummary = [this](const TerritoryHeroListAllCBData& result)
    {
        m_TerritorySimpleData = result.TerritorySimpleData;
        SetHeroManageListItem();
    };
    HttpNetMgr().TerritoryHeroListAll(
        Reply<TerritoryHeroListAllCBData>().Then({this, onSummary}).Failed(HANDLER(ClosePopup)).Behind(Cover::Quiet));
}

void HeroSelectPopup::OnSortBtnClick()
{
    ChooseHeroOrder({this, [this]
                     {
                         m_List->Clear();
                         SetHeroManageListItem();
                     }});
}

void HeroSelectPopup::SetHeroManageListItem()
{
    if (!m_TerritorySimpleData)
        return;
    m_List->Show<HeroSelectItemUI>("HeroItemUI", Candidates(),
                                   [this](HeroSelectItemUI& row)
                                   {
                                       row.m_Summary = m_TerritorySimpleData;
                                       row.m_Current = m_CurSelectedHeroData;
                                       row.m_PicksCommander = m_HeroSelectionType == HeroSelectionType::CorpsComdHero;
                                       row.m_OnSelect = HANDLER(OnSelect);
                                   });
}

std::vector<Hero> HeroSelectPopup::Candidates() const
{
    const TerritoryData& holding = *CurrTerritory();
    if (m_HeroSelectionType == HeroSelectionType::CorpsComdHero)
        return holding.GetTerritoryCorpsCommanderableHeroDataList(m_CurSelectedHeroData.Get(), false);

    std::vector<Hero> heroes = holding.GetTerritoryMovableHeroDataList(*m_TerritorySimpleData, false, false, false);
    std::ranges::copy(holding.GetTerritoryHeroDataList(*m_TerritorySimpleData, true), std::back_inserter(heroes));
    return heroes;
}

void HeroSelectPopup::OnSelect(const Hero& hero)
{
    const auto goOn = [this, hero]
    {
        if (m_HeroSelectionType == HeroSelectionType::NoArmCorp && hero->GetAllArmUnitCount() > 0)
            Confirm(HeroSelectTitle, HeroSelectRequireNoArmUnit, {this, [this, hero] { UnSetArm(hero); }});
        else
            Choose(hero);
    };
    ConfirmIf(hero->IsInventoryFull(), HeroSelectTitle, HeroSelectInventoryFull, {this, goOn});
}

void HeroSelectPopup::UnSetArm(const Hero& hero)
{
    Disarm(hero, {this, [this, hero] { Choose(hero); }}, HANDLER(ClosePopup));
}

void HeroSelectPopup::Choose(const Hero& hero)
{
    m_SelectHeroData = hero;
    ClosePopup();
}

void HeroSelectPopup::DestroyPopup()
{
    if (m_SelectHeroData)
        Report(SelectHeroCallBack, m_SelectHeroData);
    MainFramePopupBase::DestroyPopup();
}
