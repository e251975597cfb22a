#include "Project/Popup/Common/Corps/PopupCommonCorpsSlotUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsHeroUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

#include <numbers>

using namespace GLEnum;

REGISTER_COMPONENT(UIHeroCorpsContainer, "corps-container");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonCorpsSlotUI, "corps-slot");

Ref<PopupCommonCorpsHeroUI> UIHeroCorpsContainer::GetItem() const
{
    return (m_Content ? *m_Content : Node()).InChildren<PopupCommonCorpsHeroUI>();
}

// ---- The slot's position in the formation

void PopupCommonCorpsSlotUI::OnCreate()
{
    View(Node()).On(ButtonTrigger::OnClick, "", HANDLER(OnSelectClick));
}

void PopupCommonCorpsSlotUI::SetPlace(int slotID, ArmSectionType section, HeroLikePosition position)
{
    m_SlotID = slotID;
    m_ArmSectionType = section;
    m_HeroLikePosition = position;
    const View view = View(Node()).At("EmptyUI");
    const bool hasPosition = position != HeroLikePosition::None;
    view.SetSprite("IconSprite", IsCommanderSlot() ? "Icon_Commander" : SNConst::GetArmMarkSpriteName(section));
    view.SetSprite("PositionSprite", hasPosition ? SNConst::HeroLikePositionIconSpriteName(position) : "");
    view.SetText("PositionLabel", hasPosition ? StringUtil::GetPositionName(position) : "");
    if (const Ref<PopupCommonCorpsHeroUI> card = GetItem())
        card->UpdateUI();
}

ArmSectionType PopupCommonCorpsSlotUI::Section() const
{
    return IsCommanderSlot() && Hero() ? Hero()->m_ArmSectionType : m_ArmSectionType;
}

// ---- The hero in the slot

Ref<PopupCommonCorpsHeroUI> PopupCommonCorpsSlotUI::SetHero(Ptr<TerritoryHeroData> hero)
{
    // If the player is dragging a card out of this slot, a new hero replaces the dragged card. Without a new hero, the
    // dragged card may still return to this slot.
    if (hero)
        DropCarried();
    SetPreview(nullptr);
    if (const Ref<PopupCommonCorpsHeroUI> card = GetItem(); card && !hero)
        Destroy(card->Node());
    if (hero && !GetItem())
        GL::LoadCommonCorpsHeroUI(Node());
    if (hero)
        GetItem()->SetData(std::move(hero));
    UpdateUI();
    return GetItem();
}

Ptr<TerritoryHeroData> PopupCommonCorpsSlotUI::Hero() const
{
    const Ref<PopupCommonCorpsHeroUI> card = GetItem();
    return card ? card->Hero() : nullptr;
}

void PopupCommonCorpsSlotUI::CheckContainerItemChange()
{
    SetPreview(nullptr);
    UpdateUI();
    m_ItemSlotDataChangeCallBack.CallIfAlive(this);
}

void PopupCommonCorpsSlotUI::UpdateUI()
{
    Node().Find("EmptyUI")->SetActive(!GetItem());
}

void PopupCommonCorpsSlotUI::CheckHeroGoodness(const Ptr<TerritoryHeroData>& commander,
                                               const std::vector<Ptr<TerritoryHeroData>>& heroes)
{
    m_GoodnessPoint = 0;
    if (!Hero() || !commander)
        return;
    const auto position = IsCommanderSlot() ? std::nullopt : std::optional(m_HeroLikePosition);
    m_GoodnessPoint = HeroCorpsData::Goodness(*Hero(), position, *commander, heroes);
    GetItem()->UpdateGoodnessPoint(m_GoodnessPoint);
}

std::pair<ArmSectionType, float> PopupCommonCorpsSlotUI::GetSectionBuff() const
{
    const Ptr<TerritoryHeroData> hero = Hero();
    if (!hero)
        return {ArmSectionType::None, 0};
    const ArmSectionType section = Section();
    const float base = section == hero->m_ArmSectionType ? Tuning().m_SameArmSectionATKBuff : 0;
    return {section, base + HeroCorpsData::CalAppendStat(section, *hero) * m_GoodnessPoint};
}

// ---- Preview of the chosen hero in an empty slot

void PopupCommonCorpsSlotUI::SetPreview(const Ptr<TerritoryHeroData>& hero)
{
    const Ref<SceneObject> preview = Node().Find("PreviewUI");
    m_Pulsing.Stop();
    preview->SetActive(hero && !GetItem());
    if (!preview->IsActiveSelf())
        return;
    ShowHeroFace(*preview->Get<Sprite>(), *hero);
    View(preview).SetSprite("ArmMarkSprite", SNConst::GetArmMarkSpriteName(hero->m_ArmSectionType));
    m_Pulsing = StartRoutine(Pulse(preview));
}

Routine PopupCommonCorpsSlotUI::Pulse(Ref<SceneObject> preview)
{
    constexpr float PREVIEW_BLINK_DURATION = 2;
    for (float seconds = 0;; seconds += App().Time().Delta(Clock::Real))
    {
        preview->SetAlpha(0.5f +
                          0.4f * std::abs(std::sin(std::numbers::pi_v<float> * seconds / PREVIEW_BLINK_DURATION)));
        co_await NextFrame();
    }
}

void PopupCommonCorpsSlotUI::OnSelectClick()
{
    if (m_Pulsing.IsRunning())
        m_ItemSlotSelectCallBack.CallIfAlive(this);
}
