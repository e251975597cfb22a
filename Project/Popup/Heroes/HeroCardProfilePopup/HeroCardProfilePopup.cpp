#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/MiniItemStoragePopup/MiniItemStoragePopup.h"

using namespace HeroViews;

namespace
{
constexpr int64_t MAX_EXP_COUNT = 9'999'999;
constexpr int MAX_GAUGE = 4;
constexpr size_t FORMATIONS_A_LINE = 3;
constexpr Vec2 FORMATION_STEP{142, -42};

std::vector<std::string> TabTitles(GLEnum::PopupType type, int count)
{
    std::vector<std::string> titles;
    for (int tab = 0; tab < count; ++tab)
        titles.push_back(LocalStringMgr().GetPopupTabTitle(type, tab));
    return titles;
}

void ShowGauge(View gauge, int value)
{
    gauge.Repeat("Pip", MAX_GAUGE, {15, 0},
                 [&](View pip, size_t index) { pip[""]->SetAlpha(int(index) < value ? 1 : 0.18f); });
}
} // namespace

Ref<HeroCardProfilePopup> HeroCardProfilePopup::Show(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding)
{
    const Ref<HeroCardProfilePopup> card = PopupMgr().ShowPopup<HeroCardProfilePopup>();
    card->m_SelectedHeroUnitData = std::move(hero);
    card->m_CurrentTerritoryData = holding ? std::move(holding) : CurrTerritory();
    return card;
}

void HeroCardProfilePopup::InitDefaults()
{
    m_LeftTabWidth = 480;
    m_RightTabWidth = 530;
    m_LeftTabHeight = m_RightTabHeight = 680;
}

void HeroCardProfilePopup::InitScripts()
{
    for (const char* panel : {"TalentPanel", "InfoPanel"})
        Part(panel).Get<Panel>()->SetDepth(m_PopupPanel->Depth() + 1);
    m_CommentHeading = Part("CommentUI/Title").Get<Sprite>();

    Part("Equipment").Get<ItemGridUI>()->m_ItemSlotDataChangeCallBack = HANDLER(OnEquipmentChanged);
    Part("ItemUI").OnTap("StorageBtn", HANDLER(OnStorageBtnClick));
    BindActions();
    TwinTabFramePopupBase::InitScripts();
}

void HeroCardProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetLeftTabTitles(TabTitles(GLEnum::PopupType::HeroCardProfileMainPopup, int(LeftTab::Count)));
    m_CommonFrameUI->SetRightTabTitles(TabTitles(GLEnum::PopupType::HeroCardProfilePopup, int(RightTab::Count)));
    SetLeftActiveTab(m_LeftActivatedTab);
    SetRightActiveTab(m_RightActivatedTab);

    const TerritoryData& holding = *m_CurrentTerritoryData;
    for (const Event<>* change : {&holding.HeroDataUpdatedCallBack, &holding.HeroItemDataUpdatedCallBack,
                                  &holding.ArmUnitCountUpdatedCallBack, &holding.HeroHealingDataUpdatedCallBack})
        change->Add(HANDLER(ResetHeroData));
}

View HeroCardProfilePopup::Part(std::string_view path) const
{
    return View(m_PopupPanelObj).At("Card").At(path);
}

Ptr<TerritoryHeroData> HeroCardProfilePopup::Owned() const
{
    return m_SelectedHeroUnitData.As<TerritoryHeroData>();
}

void HeroCardProfilePopup::Arrange(std::string_view panel, bool fromTop) const
{
    Part(panel).Get<StackUI>("Page")->Arrange();
    const Ref<ScrollView> scroll = Part(panel).Get<ScrollView>();
    fromTop ? scroll->ResetPosition() : scroll->KeepInBounds();
}

// ---- Changing tabs, and updating and closing the card

void HeroCardProfilePopup::SetLeftActiveTab(LeftTab tab)
{
    m_LeftActivatedTab = tab;
    if (!m_LoadPopupComplete)
        return;
    m_CommonFrameUI->SetLeftActiveTab(int(tab));
    // When the player first opens the equipment, also show the hero's stats on the right page.
    if (tab == LeftTab::Item && !std::exchange(m_IsShowItemUI, true))
        SetRightActiveTab(RightTab::Detail);
    if (tab != LeftTab::Item)
        CloseStorage();
    DrawLeftPage();
}

void HeroCardProfilePopup::SetRightActiveTab(RightTab tab)
{
    m_RightActivatedTab = tab;
    if (!m_LoadPopupComplete)
        return;
    m_CommonFrameUI->SetRightActiveTab(int(tab));
    CloseStorage();
    DrawRightPage();
    Arrange("InfoPanel", true);
}

void HeroCardProfilePopup::OnLeftTabBtnClick(int tabIndex)
{
    PlayButtonSound();
    SetLeftActiveTab(LeftTab(tabIndex));
}

void HeroCardProfilePopup::OnRightTabBtnClick(int tabIndex)
{
    PlayButtonSound();
    SetRightActiveTab(RightTab(tabIndex));
}

// If the hero has left, the card stays as it was.
void HeroCardProfilePopup::ResetHeroData()
{
    const Hero current = Owned() ? m_CurrentTerritoryData->GetHeroData(Owned()->m_HiredID) : nullptr;
    if (!current)
        return;
    m_SelectedHeroUnitData = current;
    DrawLeftPage();
    DrawRightPage();
}

void HeroCardProfilePopup::UpdatePopup()
{
    TwinTabFramePopupBase::UpdatePopup();
    const bool sees = IsPopupShown() && m_CommentHeading->IsVisible();
    if (!std::exchange(m_SeesComments, sees) && sees && !m_IsLoadCommentUI)
        AskForComments();
}

void HeroCardProfilePopup::OnStorageBtnClick()
{
    if (m_StoragePopup)
        return;
    m_StoragePopup = PopupMgr().ShowPopup<MiniItemStoragePopup>();
    m_StoragePopup->m_TerritoryHeroData = Owned();
}

void HeroCardProfilePopup::CloseStorage()
{
    if (m_StoragePopup)
        m_StoragePopup->ClosePopup();
}

void HeroCardProfilePopup::OnHiding()
{
    CloseStorage();
    const Hero hero = Owned();
    if (!m_IsShowItemUI || !hero)
        return;
    m_CurrentTerritoryData->SetLookHeroItem(*hero);
    m_CurrentTerritoryData->SendLookedItemGainedIDListData();
    m_CurrentTerritoryData->MovesOf(hero->m_HiredID).CheckHeroItemTransData();
    // Raise this event when the card closes, not after each change of an item. Otherwise HeroItemBreakPopup would close
    // before it has shown its result.
    m_CurrentTerritoryData->HeroDataUpdatedCallBack.Raise();
}

// ---- Left page: name, talents and equipment

void HeroCardProfilePopup::DrawLeftPage()
{
    const bool showsItems = m_LeftActivatedTab == LeftTab::Item;
    const View page = Part("MainUI");
    page.Show("HeroInfo", !showsItems);
    page.Show("ItemUI", showsItems);
    page.Show("NewItemMarkSprite", Owned() && m_CurrentTerritoryData->IsNewHeroItemInHero(Owned()->m_HiredID));
    if (showsItems)
        return DrawEquipment();
    DrawIdentity();
    DrawTalents();
}

void HeroCardProfilePopup::DrawIdentity() const
{
    const HeroUnitData& hero = *m_SelectedHeroUnitData;
    const View view = Part("HeroInfo");
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(m_SelectedHeroUnitData, m_CurrentTerritoryData);
    view.SetText("NameLabel", NameOfHero(m_SelectedHeroUnitData));
    view.SetSprite("SectionMark", SNConst::GetArmMarkSpriteName(hero.m_ArmSectionType));
    view.SetText("SectionLabel", StringUtil::GetArmSectionName(hero.m_ArmSectionType));
    view.SetText("LevelLabel", Titled(Caption::HeroLevel, std::to_string(hero.m_Level)));

    const int64_t needed = hero.ExpPointMax();
    view.Show("ExpBar", bool(Owned()));
    view.Get<Slider>("ExpBar")->SetValueQuietly(needed > 0 ? float(double(hero.m_ExpPoint) / double(needed)) : 0);
    view.SetText("ExpBar", StringUtil::GetCountString(MAX_EXP_COUNT, hero.m_ExpPoint));

    view.SetText("RegionLabel", Titled(Caption::HeroRegion, hero.RegionName()));
    view.SetSprite("PositionSprite", SNConst::HeroLikePositionIconSpriteName(hero.m_LikePosition));
    ShowGauge(view.At("Courage"), hero.m_ProCourage);
    ShowGauge(view.At("Intellect"), hero.m_ProIntellect);
}

void HeroCardProfilePopup::DrawTalents() const
{
    const HeroUnitData& hero = *m_SelectedHeroUnitData;
    const View view = Part("TalentPanel");

    const auto formations = HeroUnitData::FormationOrder();
    const auto leads = hero.FormationDict();
    const auto drawFormation = [&](View chip, size_t index)
    {
        const bool isActive = leads.Get(formations[index]);
        chip.Show("Active", isActive);
        chip.Show("Idle", !isActive);
        chip.SetText(isActive ? "Active" : "Idle", StringUtil::GetFormationName(formations[index]));
    };
    view.Repeat("Formation", formations.size(), FORMATION_STEP, drawFormation, FORMATIONS_A_LINE);
    const size_t lines = (formations.size() + FORMATIONS_A_LINE - 1) / FORMATIONS_A_LINE;
    view.Get<Widget>("Formations")->SetHeight(int(float(lines) * -FORMATION_STEP.y));

    const Hero owned = Owned();
    const auto talents = owned ? InSlots(owned->GetLearnedPropertyDataList(true)) : hero.GetBasicPropertyDataList(true);
    const size_t opened = ShowSkillRows(view.At("Properties"), talents, true);
    HeroUnitData::BasicSkills locked = hero.GetLockedBasicPropertyDataList();
    std::erase_if(locked, [](const auto& entry) { return !entry->HeroSkillData(); });
    view.Repeat("Locked", locked.size(), {},
                [&](View row, size_t index)
                {
                    row.SetText("TitleLabel", locked[index]->HeroSkillData()->Name());
                    row.SetText("OpensLabel", Words(Message::OpenLevelMessage, locked[index]->m_HeroLevel));
                });
    view.Show("NoPropertyLabel", opened + locked.size() == 0);
    Arrange("TalentPanel", false);
}

void HeroCardProfilePopup::DrawEquipment() const
{
    const View view = Part("ItemUI");
    const Hero hero = Owned();
    view.Get<ItemGridUI>("Equipment")->SetData(m_SelectedHeroUnitData);
    view.Get<ItemGridUI>("Inventory")->SetData(m_SelectedHeroUnitData);
    view.Show("StorageBtn", hero && hero->IsHere() && m_CurrentTerritoryData->IsExistItemStorage());
    view.Show("Summary", bool(hero));
    if (hero)
        DrawSummary();
}

void HeroCardProfilePopup::DrawSummary() const
{
    std::map<int, Ptr<ItemGainedData>> worn;
    for (const auto& [slot, entry] : m_CurrentTerritoryData->GetHeroEquipItemDataDict(*Owned()))
        if (entry->m_ItemGainedData && entry->m_ItemGainedData->m_HeroItemData)
            worn[slot] = entry->m_ItemGainedData;

    const View view = Part("Summary");
    view.Show("EmptyLabel", worn.empty());
    view.Repeat("Worn", worn.size(), {0, -27},
                [&](View line, size_t index)
                {
                    const ItemGainedData& item = *std::next(worn.begin(), long(index))->second;
                    const std::string name = item.m_HeroItemData->Name();
                    const int enchant = item.m_EnchantValue;
                    line.SetSprite("IconSprite", SNConst::GetItemSpriteName(item.m_HeroItemData->m_ItemType));
                    line.SetText("ItemLabel", enchant < 1 ? name : Words(Message::ItemSummaryFormat, name, enchant));
                });
}

void HeroCardProfilePopup::OnEquipmentChanged()
{
    DrawSummary();
    DrawRightPage();
}
