#include "Project/Popup/Growth/TrainingHeroInfoPopup/TrainingHeroInfoPopup.h"

#include "Project/Data/Hero/HeroTrainingTable.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Popup/Common/CommonSubTabUI.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Growth/HeroTrainingPopup/HeroTrainingPopup.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;
using Page = TrainingHeroInfoPopup::Page;

namespace
{
constexpr int TRAINING_TAB = int(GLEnum::TrainingHeroInfoType::Training);
constexpr const char* PANELS[] = {"CardUI", "SpecialUI", "ExpUI", "SkillUI"};

void Refuse(DisplayText title, Message message)
{
    GL::Inst().ShowAlertPopup(std::move(title), message);
}

std::string DrillTitle()
{
    return LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroTrainingPopup);
}

class HallRow : public RecyclerRow<TerritoryHeroData>
{
public:
    Ref<TrainingHeroInfoPopup> m_Hall;

protected:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.OnTap("BGSprite", HANDLER(OnBGClick));
        view.OnTap("Moving", {this, [this] { ShowMarchOf(m_Data); }});
        view.OnTap("Dispatching", {this, ShowSentHeroes});
        view.OnTap("Select", {this, [this] { m_Hall->ChooseTarget(m_Data); }});
        view.OnTap("Selecting", {this, [this] { m_Hall->ChooseTarget({}); }});
    }

    // Returns whether the hero can be chosen. If not, the row shows why: lord, on a march, or dispatched.
    bool ShowIfFree() const
    {
        const View view = Node();
        const bool isLord = CurrTerritory()->IsLordHero(*m_Data);
        view.Show("LordMark", isLord);
        view.Show("Moving", !isLord && IsMoving());
        view.Show("Dispatching", !isLord && !IsMoving() && IsSent());
        return !isLord && !IsMoving() && !IsSent();
    }

private:
    bool IsMoving() const { return AllMarches().IsMovingHero(*m_Data); }
    bool IsSent() const { return CurrTerritory()->IsDispatchingHero(*m_Data); }
    static void ShowSentHeroes() { HeroActionPopup::Show(HeroActionPopup::Tab::Dispatching); }

    void OnBGClick()
    {
        if (IsMoving())
            ShowMarchOf(m_Data);
        else if (IsSent())
            ShowSentHeroes();
        else
            ShowUnitsOf(m_Data);
    }
};

// A row of the training tab, with the cost of one drill card.
class TrainingSelectItemUI : public HallRow
{
    void FindObjects() override
    {
        HallRow::FindObjects();
        View(Node()).OnTap("Training", HANDLER(OnTrainingBtnClick));
    }

    void SetUIData() override
    {
        const View view = Node();
        ShowHeroRow(view, m_Data);
        ShowExperience(view.At("ExpBar"), *m_Data);

        const DrillPlan step(*m_Data, 1);
        view.Get<CostRowUI>("Costs")->SetData(
            {{SNConst::GetHeroDrillCardCountIconSpriteName(1), 1, CurrTerritory()->UICount(Stock::HeroDrill)},
             Cost::Of(GLEnum::ReqResourceType::Gold, step.gold)});
        view.Show("Item", !step.items.empty());
        for (const auto& [itemID, count] : step.items)
        {
            view.Get<PopupCommonItemProfileUI>("Item")->SetData(DM::Inst().GetHeroItemData(itemID));
            view.SetText("NeedLabel", HasItems(step) ? std::to_string(count) : Format("[FF0000]{0}[-]", count));
        }

        const bool isFree = ShowIfFree();
        const bool isSpecial = m_Hall->CurrentPage() == Page::Special;
        view.Show("Training", isFree && !isSpecial);
        view.Show("Select", isFree && isSpecial && !m_Hall->IsTarget(*m_Data));
        view.Show("Selecting", isFree && isSpecial && m_Hall->IsTarget(*m_Data));
    }

    static bool HasItems(const DrillPlan& step)
    {
        return std::ranges::all_of(step.items, [](const DrillPlan::ItemCountInfo& item)
                                   { return CurrTerritory()->GetTerritoryStorageItemCount(item.id) >= item.count; });
    }

    void OnTrainingBtnClick()
    {
        const DrillPlan step(*m_Data, 1);
        if (CurrTerritory()->Count(Stock::Gold) < double(step.gold))
            Refuse(CantActionLackGoldTitle, CantActionLackGoldMessage);
        else if (CurrTerritory()->Count(Stock::HeroDrill) < 1)
            Refuse(LackHeroDrillTitle, LackHeroDrillMessage);
        else if (m_Data->m_Level >= Tuning().m_HeroMaxLevel)
            Refuse(HeroMaxLevelTitle, HeroMaxLevelMessage);
        else if (!HasItems(step))
            Refuse(LackItemTitle, LackItemMessage);
        else
            PopupMgr().ShowPopup<HeroTrainingPopup>()->m_HeroUnitData = m_Data;
    }
};

// A row of the second tab, with the experience and the skills that the hero could pass on.
class TrainingHeroItemUI : public HallRow
{
    void FindObjects() override
    {
        HallRow::FindObjects();
        View(Node()).OnTap("UnionSelect", {this, [this] { m_Hall->AddSource(m_Data); }});
        View(Node()).OnTap("UnionSelecting", {this, [this] { m_Hall->RemoveSource(m_Data); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        const TerritoryHeroData& hero = *m_Data;
        ShowHeroRow(view, m_Data);
        view.SetText("ExpLabel",
                     Words(Caption::UnionExpPoint, StringUtil::GetCountString(999'999'999, UnionExperience({m_Data}))));
        ShowSkillSlots(view.At("Skills"), m_Data);

        const bool isFree = ShowIfFree();
        const bool isSource = m_Hall->IsSource(hero);
        view.Show("Select", isFree && !isSource && !m_Hall->HasTarget());
        view.Show("Selecting", isFree && m_Hall->IsTarget(hero));
        view.Show("UnionSelect", isFree && !isSource && m_Hall->HasTarget() && !m_Hall->IsTarget(hero));
        view.Show("UnionSelecting", isFree && isSource);
        const bool isUnfit = m_Hall->CurrentPage() == Page::Skill
                                 ? !HasRealSkill(m_Data)
                                 : hero.IsNPCorUniqueHero() || CurrTerritory()->IsHeroCorpsData(hero.m_HiredID);
        view.Show("HeroLockSprite", hero.m_IsDeleteLock || isUnfit);
    }
};
} // namespace

// ---- Tabs and pages

void TrainingHeroInfoPopup::SetSubTab(int tab, int subTab)
{
    m_SubTabs[tab == TRAINING_TAB ? tab : TRAINING_TAB + 1] = subTab > 0;
}

Page TrainingHeroInfoPopup::CurrentPage() const
{
    const int tab = std::clamp(ActiveTab(), TRAINING_TAB, TRAINING_TAB + 1);
    return Page(2 * (tab - TRAINING_TAB) + m_SubTabs[size_t(tab)]);
}

View TrainingHeroInfoPopup::PanelOf(Page page) const
{
    return View(m_PopupPanelObj).At("HallUI").At(PANELS[int(page)]);
}

void TrainingHeroInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = View(m_PopupPanelObj).At("HallUI");
    m_List = PlainListUI::On(view["ListUI"], NoInfoHeroMessage);
    m_SubTabUI = view["SubTabUI"]->Add<CommonSubTabUI>();
    m_SubTabUI->m_TabBtnClickCallBack = HANDLER(OnSubTabClick);
    BindPanels();

    const TerritoryData& holding = Holding();
    holding.HeroDataUpdatedCallBack.Add(HANDLER(Redraw));
    holding.HeroStatResetCallBack.Add(HANDLER(Redraw));
    holding.HeroItemDataUpdatedCallBack.Add(HANDLER(Redraw));
}

void TrainingHeroInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    View(m_PopupPanelObj).Show("HallUI", tabIndex != STATE_TAB);
    if (tabIndex == STATE_TAB)
        return;
    if (tabIndex == TRAINING_TAB)
        m_SubTabUI->SetTabTitles({Words(Caption::TrainingCardUp), Words(Caption::TrainingCenter)});
    else
        m_SubTabUI->SetTabTitles({Words(Caption::TrainingExpTrans), Words(Caption::TrainingSkillTrans)});
    OpenPage();
}

void TrainingHeroInfoPopup::OnSubTabClick(int subTab)
{
    PlayButtonSound();
    SetSubTab(ActiveTab(), subTab);
    OpenPage();
}

void TrainingHeroInfoPopup::OpenPage()
{
    m_SubTabUI->SetActiveTab(int(CurrentPage()) % 2);
    for (const Page page : {Page::Card, Page::Special, Page::Exp, Page::Skill})
        PanelOf(page).Show("", page == CurrentPage());
    ResetTransInfo();
    m_List->Clear();
    Redraw();
}

void TrainingHeroInfoPopup::ResetTransInfo()
{
    m_TargetHeroHiredID = -1;
    m_SourceHeroHiredIDList.clear();
}

void TrainingHeroInfoPopup::ClearDeployData()
{
    if (ActiveTab() != TRAINING_TAB)
        return;
    ResetTransInfo();
    Redraw();
}

void TrainingHeroInfoPopup::Redraw()
{
    if (ActiveTab() == STATE_TAB)
        return;
    // Heroes who have been sacrificed, or dismissed through their card, can't stay chosen.
    if (!Target())
        m_TargetHeroHiredID = -1;
    std::erase_if(m_SourceHeroHiredIDList, [this](int64_t hiredID) { return !Holding().GetHeroData(hiredID); });
    ShowPanel();
    ShowHeroes();
}

void TrainingHeroInfoPopup::ShowHeroes()
{
    const std::vector<Hero> heroes = Holding().GetTrainingableHeroDataList(CurrentPage() == Page::Special);
    const auto setUp = [this](HallRow& row) { row.m_Hall = this; };
    if (ActiveTab() == TRAINING_TAB)
        m_List->Show<TrainingSelectItemUI>("TrainingSelectItemUI", heroes, setUp);
    else
        m_List->Show<TrainingHeroItemUI>("TrainingHeroItemUI", heroes, setUp);
}

// ---- Choosing the hero to train, and the heroes who give experience or a skill

Hero TrainingHeroInfoPopup::Target() const
{
    return Holding().GetHeroData(m_TargetHeroHiredID);
}

std::vector<Hero> TrainingHeroInfoPopup::Sources() const
{
    return Holding().GetHeroData(m_SourceHeroHiredIDList);
}

bool TrainingHeroInfoPopup::IsTarget(const TerritoryHeroData& hero) const
{
    return hero.m_HiredID == m_TargetHeroHiredID;
}

bool TrainingHeroInfoPopup::IsSource(const TerritoryHeroData& hero) const
{
    return std::ranges::count(m_SourceHeroHiredIDList, hero.m_HiredID) > 0;
}

void TrainingHeroInfoPopup::ChooseTarget(const Hero& hero)
{
    if (hero && CurrentPage() == Page::Exp && hero->m_Level >= Tuning().m_HeroMaxLevel)
        return Refuse(HeroMaxLevelTitle, HeroMaxLevelMessage);
    m_TargetHeroHiredID = hero ? hero->m_HiredID : -1;
    Redraw();
}

void TrainingHeroInfoPopup::AddSource(const Hero& hero)
{
    if (IsSource(*hero) || !CheckUnlocked(hero))
        return;
    if (Holding().IsLordHero(*hero) || Holding().IsHeroDeployedBuilding(hero->m_HiredID))
        return Refuse(CantUnhireLordHeroTitle, CantUnhireLordHeroMessage);
    if (CurrentPage() == Page::Skill)
    {
        if (!HasRealSkill(hero))
            return Refuse(DrillTitle(), SourceHeroNotSkill);
        m_SourceHeroHiredIDList.clear();
    }
    else if (Holding().IsHeroCorpsData(hero->m_HiredID))
        return Refuse(CantUnhireLordHeroTitle, CantUnhireLordHeroMessage);
    else if (hero->IsNPCHero())
        return Refuse(CantUnhireDefaultHeroTitle, CantUnhireDefaultHeroMessage);
    else if (hero->IsUniqueHero())
        return Refuse(CantUnhireUniqueHeroTitle, CantUnhireUniqueHeroMessage);
    else if (m_SourceHeroHiredIDList.size() >= MAX_EXP_COUNT)
        return Refuse(DrillTitle(), SelectableHeroCountIsOver);
    m_SourceHeroHiredIDList.push_back(hero->m_HiredID);
    Redraw();
}

void TrainingHeroInfoPopup::RemoveSource(const Hero& hero)
{
    std::erase(m_SourceHeroHiredIDList, hero->m_HiredID);
    Redraw();
}
