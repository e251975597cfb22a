#include "Project/Popup/Common/Portraits/SmallPortraits.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Popup/Army/ArmUnitProfilePopup/ArmUnitProfilePopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/TechProfilePopup/TechProfilePopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonArmUnitProfileUI, "unit-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonTechProfileUI, "tech-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonBoardProfileUI, "board-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonShopItemProfileUI, "shop-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonEventItemProfileUI, "event-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonRewardItemProfileUI, "reward-portrait");

namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;
constexpr int64_t MAX_ITEM_COUNT = 9'999;
} // namespace

// ---- Portraits of units

void PopupCommonArmUnitProfileUI::FindObjects()
{
    m_ArmSectionSprite = Node().Find<Sprite>("ArmSectionSprite");
}

void PopupCommonArmUnitProfileUI::SetData(const Ptr<ArmUnitData>& unit, const Ptr<IArmCorpsData>& corps,
                                          int64_t additionalCount)
{
    m_ArmUnitData = unit;
    m_ArmCorpsData = corps;
    m_AdditionalCount = additionalCount;
    if (!ShowIf(bool(unit)))
        return;
    SetPicture(GL::Inst().LoadResMgrArmUnitProfileAtlas(), unit->m_ProfileSpriteName);
    SetName(unit->Name());
    SetCaption(corps ? StringUtil::GetCountString(COUNT_MAX, corps->GetArmUnitCount(unit->m_UnitType) + additionalCount)
                     : "");
    const bool hasSection = unit->m_ArmSectionType != GLEnum::ArmSectionType::None;
    m_ArmSectionSprite->Node().SetActive(hasSection);
    if (hasSection)
        m_ArmSectionSprite->SetSpriteName(SNConst::GetArmMarkSpriteName(unit->m_ArmSectionType));
}

void PopupCommonArmUnitProfileUI::SetData(const Ptr<ArmUnitData>& unit, int64_t count)
{
    SetData(unit, nullptr, count);
    if (unit)
        SetCaption(StringUtil::GetCountString(COUNT_MAX, count));
}

void PopupCommonArmUnitProfileUI::ShowProfilePopup()
{
    const auto popup = PopupMgr().ShowPopup<ArmUnitProfilePopup>();
    popup->m_SelectedArmUnitData = m_ArmUnitData;
    popup->m_SelectedArmCorpsData = m_ArmCorpsData;
    popup->m_AdditionalCount = m_AdditionalCount;
    popup->m_ArmUnitDeleteType = m_ArmUnitDeleteType;
}

// ---- Pictures of technologies

void PopupCommonTechProfileUI::SetData(const Ptr<TechnologyData>& tech)
{
    m_TechData = tech;
    if (!ShowIf(bool(tech)))
        return;
    const Ptr<TerritoryData> holding = CurrTerritory();
    SetPicture(GL::Inst().LoadResMgrTechProfileAtlas(), tech->m_ProfileSpriteName);
    SetName(tech->Name());
    SetLevel(std::to_string(holding ? holding->GetTechnologyLevel(tech->m_TechnologyType) : 0));
}

void PopupCommonTechProfileUI::ShowProfilePopup()
{
    PopupMgr().ShowPopup<TechProfilePopup>()->m_SelectedTechData = m_TechData;
}

// ---- Pictures for links to web pages

void PopupCommonBoardProfileUI::SetData(const Ptr<ManageInfoData::BoardData>& board)
{
    if (!ShowIf(bool(board)))
        return;
    SetPicture(GL::Inst().LoadResMgrQuestNBoardProfileAtlas(), board->m_ProfileSpriteName);
    SetName(board->BoardTitle());
}

// ---- Pictures of shop items

void PopupCommonShopItemProfileUI::FindObjects()
{
    m_RibbonLabel = Node().Find<Label>("RibbonUI/TypeLabel");
}

void PopupCommonShopItemProfileUI::SetData(const Ptr<IShopItemData>& item, std::string_view ribbon)
{
    if (!ShowIf(bool(item)))
        return;
    SetPicture(GL::Inst().LoadResMgrShopItemProfileAtlas(), item->m_ProfileSprite);
    SetName(item->Name());
    m_RibbonLabel->SetText(ribbon);
    m_RibbonLabel->Node().Parent()->SetActive(!ribbon.empty());
}

// ---- Pictures of events

void PopupCommonEventItemProfileUI::Draw(const std::string& spriteName, const std::string& title)
{
    SetPicture(GL::Inst().LoadResMgrEventProfileAtlas(), spriteName);
    SetName(title);
}

// ---- Pictures of reward items

void PopupCommonRewardItemProfileUI::FindObjects()
{
    m_IconSprite = Node().Find<Sprite>("IconSprite");
    m_FrameSprite = Node().Find<Sprite>("Frame");
}

void PopupCommonRewardItemProfileUI::SetData(const Ptr<HeroItemData>& item, int64_t count, bool showsItemType)
{
    if (!ShowIf(bool(item)))
        return;
    SetPicture(GL::Inst().LoadResMgrItemProfileAtlas(), item->m_ProfileSpriteName);
    SetName(item->Name());
    SetCaption(count > 1 ? StringUtil::GetCountString(MAX_ITEM_COUNT, count) : "");
    m_FrameSprite->SetSpriteName(SNConst::GetItemGradeSpriteName(item->m_ItemGrade));
    const bool isMarked = showsItemType && item->m_ItemCategory == GLEnum::ItemCategory::Equipment;
    m_IconSprite->Node().SetActive(isMarked);
    if (isMarked)
        m_IconSprite->SetSpriteName(SNConst::GetItemSpriteName(item->m_ItemType));
}
