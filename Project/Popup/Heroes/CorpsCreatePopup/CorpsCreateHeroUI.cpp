#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreateHeroUI.h"

#include "Engine/Core/Sort.h"
#include "Engine/Interface/DragDrop.h"
#include "Engine/Interface/Grid.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Hero/CorpsDraft.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/CommonSubTabUI.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsSlotUI.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/FormationPlaces.h"
#include "Project/Popup/Heroes/CorpsHeroProfilePopup/CorpsHeroProfilePopup.h"
#include "Project/Popup/List/CellsInSight.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;
using enum Message;

namespace
{
constexpr Vec2 SLOT_GAP{92, 97};
constexpr Vec2 CARD_CELL{94, 100};
// The part of the screen's width that the list of buffs can't use.
constexpr float BESIDE_BUFFS = 472;
constexpr float BUFF_LINE = 27;
constexpr size_t BUFFS_IN_A_LINE = 3;

// Indexed by ArmSectionType.
constexpr Message BUFF_MESSAGES[] = {InfantryCorpsAtkBuff,   CavalryCorpsAtkBuff,   ArcheryCorpsAtkBuff,
                                     WizardryCorpsAtkBuff,   SiegeUnitCorpsAtkBuff, SpecialForcesCorpsAtkBuff,
                                     TransperCorpsConvoyBuff};

ConfigData::Int SortOrder()
{
    return Config().SortOrder(SortOrderType::CorpsHero);
}

int FirstKey(const TerritoryHeroData& hero, SortOrderCorpsHero order)
{
    switch (order)
    {
    case SortOrderCorpsHero::HeroType: return int(hero.m_ArmSectionType);
    case SortOrderCorpsHero::HeroPosition: return int(hero.m_LikePosition);
    case SortOrderCorpsHero::HeroRegion: return hero.m_RegionType;
    case SortOrderCorpsHero::HeroProCourage: return hero.m_ProCourage;
    case SortOrderCorpsHero::HeroProIntellect: return hero.m_ProIntellect;
    default: return 0;
    }
}

int CompareCandidates(const TerritoryHeroData& a, const TerritoryHeroData& b, SortOrderCorpsHero order)
{
    const auto key = [order](const TerritoryHeroData& hero)
    { return std::tuple(FirstKey(hero, order), -hero.m_Grade, -hero.m_Level, hero.m_ArmSectionType); };
    const int byKey = Compare(key(a), key(b));
    return byKey != 0 ? byKey : a.CompareTo(b);
}
} // namespace

void CorpsCreateHeroUI::OnCreate()
{
    const View view = Node();
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(PopupType::CorpsCreatePopup, 0));
    view.Show("TipLabel", !m_IsViewOnly);
    view.OnTap("Sort", HANDLER(OnSortButtonClick));
    view["SubTabs"]->Add<CommonSubTabUI>(
        [this](CommonSubTabUI& tabs)
        {
            tabs.m_TabTitles = {DisplayText(Caption::CorpsNormal), DisplayText(Caption::CorpsFavorite)};
            tabs.m_TabBtnClickCallBack = HANDLER(ShowSubTab);
        });
    m_Cards = view["Cards"];
    view.Get<UIHeroCorpsContainer>("Candidates")->m_ContainerItemChangeCallBack = HANDLER(ArrangeList);

    m_Slots = {view.Get<PopupCommonCorpsSlotUI>("CommanderSlot")};
    m_Slots.front()->SetCommanderPlace();
    view.Repeat("Slot", std::tuple_size_v<FormationPlaces> - 1, {},
                [this](View cell, size_t)
                {
                    const auto slot = m_Slots.emplace_back(cell.Get<PopupCommonCorpsSlotUI>());
                    slot->m_ItemSlotDataChangeCallBack = HANDLER(OnSlotChanged);
                    slot->m_ItemSlotSelectCallBack = HANDLER(OnPreviewChosen);
                });
}

// ---- Drawing the corps and the list of heroes

void CorpsCreateHeroUI::Refresh()
{
    m_Draft->RemoveGoneHeroes();
    FillList();
    FillSlots();
    DrawSummary();
    DrawButtons();
}

void CorpsCreateHeroUI::ShowNewStats()
{
    for (const Ref<PopupCommonCorpsHeroUI>& card : Node().AllBelow<PopupCommonCorpsHeroUI>())
        card->UpdateUI();
    DrawSummary();
}

void CorpsCreateHeroUI::FillList()
{
    DestroyChildren(m_Cards);
    m_Unseen = m_Draft->Holding().GetTerritoryCorpsHeroDataList(m_Draft->m_HeroCorpsData.Get(), false);
    std::erase_if(m_Unseen, [this](const auto& hero) { return m_Draft->IsCorpsHero(hero->m_HiredID); });
    LeaveOutCarried();
    ArrangeList();
}

// While the player drags a hero's card, the list doesn't show this hero. If the hero can no longer join the corps,
// destroys the dragged card.
void CorpsCreateHeroUI::LeaveOutCarried()
{
    const Ref<SceneObject> finger = DragRoot::Current();
    const auto card = finger ? finger->InChildren<PopupCommonCorpsHeroUI>() : nullptr;
    const auto isCarried = [&](const auto& hero) { return hero->m_HiredID == card->Hero()->m_HiredID; };
    if (card && std::erase_if(m_Unseen, isCarried) == 0)
        Destroy(card->Node());
}

void CorpsCreateHeroUI::FillSlots()
{
    const FormationPlaces& places = PlacesOfSlots(m_Draft->m_SelectFormation);
    const Ptr<FormationData> formation = DM::Inst().GetFormationData(m_Draft->m_SelectFormation);
    m_Slots.front()->Node().SetPosition(places.front() * SLOT_GAP);
    SetUpCard(*m_Slots.front()->SetHero(m_Draft->m_CommanderHeroData));
    for (size_t index = 1; index < m_Slots.size(); ++index)
    {
        PopupCommonCorpsSlotUI& slot = *m_Slots[index];
        const int positionID = int(index) - 1;
        const auto position = formation ? formation->GetPositionData(positionID) : nullptr;
        const int64_t* hiredID = m_Draft->m_CorpsHeroDict.Find(positionID);
        slot.Node().SetActive(bool(position));
        slot.Node().SetPosition(places[index] * SLOT_GAP);
        if (position)
            slot.SetPlace(positionID, position->m_ArmSection, position->m_PostionType);
        if (const auto card = slot.SetHero(hiredID ? m_Draft->Holding().GetHeroData(*hiredID) : nullptr))
            SetUpCard(*card);
    }
}

void CorpsCreateHeroUI::SetUpCard(PopupCommonCorpsHeroUI& card)
{
    card.Node().SetName("Hero" + std::to_string(card.Hero()->m_ID));
    card.SetUIType(m_SubTabIndex);
    card.m_ItemClickInfoCallBack = HANDLER(ShowHero);
    card.Node().Get<DragItem>()->m_Interactable = !m_IsViewOnly;
}

void CorpsCreateHeroUI::ArrangeList()
{
    struct Candidate
    {
        Ptr<TerritoryHeroData> hero;
        Ref<SceneObject> card;
    };
    std::vector<Candidate> candidates;
    for (const Ref<PopupCommonCorpsHeroUI>& card : m_Cards->AllBelow<PopupCommonCorpsHeroUI>())
        candidates.push_back({card->Hero(), &card->Node()});
    for (const Ptr<TerritoryHeroData>& hero : m_Unseen)
        candidates.push_back({hero});
    const auto order = SortOrderCorpsHero(SortOrder().Get());
    StableSort(candidates, [order](auto& a, auto& b) { return CompareCandidates(*a.hero, *b.hero, order); });

    const View list = View(Node()).At("ListUI");
    const Grid grid{list.Get<Widget>()->Size().x / m_Cards->Scale().x, CARD_CELL};
    std::vector<Vec2> places;
    for (const auto& [hero, card] : candidates)
    {
        places.push_back(grid.PlaceOf(int(places.size())));
        if (card)
            card->SetPosition(places.back());
    }
    const auto make = [=, this](size_t index)
    {
        if (std::erase(m_Unseen, candidates[index].hero) > 0)
            AddCard(candidates[index].hero, places[index]);
    };
    m_Cards->GetOrAdd<CellsInSight>()->Await(places, CARD_CELL, make);
    list.Get<CommonListUI>()->ShowEmptyMessage(candidates.empty(), HeroCorpsNoHero);
    list.Get<ScrollView>("ItemPanel")->KeepInBounds();
}

void CorpsCreateHeroUI::AddCard(const Ptr<TerritoryHeroData>& hero, Vec2 place)
{
    const auto card = GL::LoadCommonCorpsHeroUI(m_Cards)->Get<PopupCommonCorpsHeroUI>();
    card->Node().SetPosition(place);
    card->SetData(hero);
    SetUpCard(*card);
}

void CorpsCreateHeroUI::DrawSummary()
{
    const Ptr<TerritoryHeroData> commander = m_Draft->m_CommanderHeroData;
    const std::vector<Ptr<TerritoryHeroData>> members = m_Draft->Members();
    std::map<ArmSectionType, float> totals;
    int levels = 0;
    bool backsCommander = false;
    for (const Ref<PopupCommonCorpsSlotUI>& slot : m_Slots)
    {
        const Ptr<TerritoryHeroData> hero = slot->Hero();
        if (!hero)
            continue;
        slot->CheckHeroGoodness(commander, members);
        const auto [section, buff] = slot->GetSectionBuff();
        if (buff > 0 && size_t(section) < std::size(BUFF_MESSAGES))
            totals[section] += buff;
        levels += hero->m_Level;
        backsCommander |=
            hero != commander && section == commander->m_ArmSectionType && section == hero->m_ArmSectionType;
    }
    m_Slots.front()->GetItem()->EffectArmSection(backsCommander);

    const LocalStringManager& texts = LocalStringMgr();
    const View view = View(Node()).At("Summary");
    const float column = (GL::Inst().UICameraScreenSize().x - BESIDE_BUFFS) / BUFFS_IN_A_LINE;
    const auto fill = [&](View line, size_t index)
    {
        const auto [section, total] = *std::next(totals.begin(), ptrdiff_t(index));
        line.SetSprite("", SNConst::GetArmMarkSpriteName(section));
        line.SetText("Label", texts.GetMessageString(BUFF_MESSAGES[size_t(section)],
                                                     StringUtil::GetPercentString(total, 0, true, false)));
        line.Get<Label>("Label")->SetSize({column - 34, BUFF_LINE});
    };
    view.Repeat("Buff", totals.size(), {column, -BUFF_LINE}, fill, BUFFS_IN_A_LINE);
    const size_t lines = (totals.size() + BUFFS_IN_A_LINE - 1) / BUFFS_IN_A_LINE;
    view["Lines"]->SetY(BUFF_LINE * float(std::max<size_t>(lines, 1) - 1) / 2);
    const int count = int(members.size()) + 1;
    view.SetText("AverageLabel", texts.GetTitleValueString(Caption::CorpsAvgLevel, std::to_string(levels / count)));
    view.SetText("CountLabel", texts.GetTitleValueString(Caption::CorpsHeroCount, std::to_string(count)));
}

// A corps that has just been changed can't be changed again for a while.
void CorpsCreateHeroUI::DrawButtons()
{
    const View view = Node();
    const Ptr<HeroCorpsData> corps = m_Draft->m_HeroCorpsData;
    const bool waits = corps && !m_IsViewOnly && corps->AssignRemainTime() > TimeSpan();
    view.Show("Create", !waits);
    view.Show("Change", waits);
    view.SetText("Create", m_IsViewOnly ? Caption::OK : corps ? Caption::EditCorps : Caption::SetCorps);
    if (waits)
        view.Get<CountdownUI>("Change/TimeLabel")
            ->Start(corps->m_CreatedTime, Tuning().m_HeroCorpsAssignInterval, HANDLER(DrawButtons));
}

// ---- Placing heroes in the corps

void CorpsCreateHeroUI::OnSlotChanged(Ref<PopupCommonCorpsSlotUI> slot)
{
    ShowPreviews(nullptr);
    m_Draft->Place(slot->m_SlotID, slot->Hero());
    DrawSummary();
}

void CorpsCreateHeroUI::ShowPreviews(Ptr<TerritoryHeroData> hero)
{
    m_PreviewHero = std::move(hero);
    for (const Ref<PopupCommonCorpsSlotUI>& slot : m_Slots)
        slot->SetPreview(m_PreviewHero);
}

void CorpsCreateHeroUI::OnPreviewChosen(Ref<PopupCommonCorpsSlotUI> slot)
{
    m_Draft->Place(slot->m_SlotID, m_PreviewHero);
    Refresh();
}

void CorpsCreateHeroUI::ShowHero(Ptr<TerritoryHeroData> hero)
{
    const auto popup = PopupMgr().ShowPopup<CorpsHeroProfilePopup>();
    popup->m_HeroData = hero;
    if (hero == m_Draft->m_CommanderHeroData || m_Draft->Holding().IsArmyBase())
        return;
    if (!m_Draft->IsCorpsHero(hero->m_HiredID))
        popup->m_OnAssign = {this, [this, hero] { ShowPreviews(hero); }};
    else
        popup->m_OnDismiss = {this, [this, hero]
                              {
                                  m_Draft->RemoveCorpsHero(hero->m_HiredID);
                                  Refresh();
                              }};
}

// ---- Tabs and sort order of the hero list

void CorpsCreateHeroUI::ShowSubTab(int tabIndex)
{
    PlayButtonSound();
    m_SubTabIndex = tabIndex;
    View(Node()).Get<CommonSubTabUI>("SubTabs")->SetActiveTab(tabIndex);
    for (const Ref<PopupCommonCorpsHeroUI>& card : Node().AllBelow<PopupCommonCorpsHeroUI>())
        card->SetUIType(tabIndex);
}

void CorpsCreateHeroUI::OnSortButtonClick()
{
    const auto popup = PopupMgr().ShowPopup<SelectBoxPopup>();
    popup->m_TipString = SortHeroActionTipMessage;
    popup->m_CheckBoxItemList = {
        {"Icon_HeroRank", Caption::SortHeroRank},         {"Icon_UnitType", Caption::SortHeroType},
        {"Icon_Position", Caption::SortHeroPosition},     {"Icon_Region", Caption::SortHeroRegion},
        {"Icon_ProCourage", Caption::SortHeroProCourage}, {"Icon_ProIntellect", Caption::SortHeroProIntellect}};
    if (const size_t order = size_t(std::max(SortOrder().Get(), 0)); order < popup->m_CheckBoxItemList.size())
        popup->m_CheckBoxItemList[order].IsCheck = true;
    popup->m_SelectBoxCallback = {this, [this](const std::vector<int>& chosen)
                                  {
                                      if (!chosen.empty())
                                          SortOrder().Set(chosen.front());
                                      ArrangeList();
                                  }};
}
