#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/DragDrop/SlotDragDrop.h"

class PopupCommonCorpsHeroUI;
struct TerritoryHeroData;

// A container into which heroes' cards can be dropped. It doesn't arrange the cards. The popup must do so after each
// change.
//
//   <sprite name="ListUI" style="row" touch="yes"> <corps-container content="Cards"/> ... <object name="Cards"/>
class UIHeroCorpsContainer : public SlotContainer
{
public:
    // The first card, or null if the container is empty.
    Ref<PopupCommonCorpsHeroUI> GetItem() const;

    void CheckContainerItemChange() override { m_ContainerItemChangeCallBack.CallIfAlive(bool(GetItem())); }

    // Called when a card has been dragged into or out of the container. Receives true if the container holds a card.
    Handler<bool> m_ContainerItemChangeCallBack;
};

// The slot for one hero of a formation. If the player drops a card on an occupied slot, the two cards swap places. The
// commander's slot doesn't accept cards from the player. The template is "Popup/Common/CommonCorpsSlotUI".
//
//   slot->SetPlace(3, position->m_ArmSection, position->m_PostionType);      or SetCommanderPlace()
//   slot->SetHero(hero)->m_ItemClickInfoCallBack = HANDLER(ShowHero);
//   slot->m_ItemSlotDataChangeCallBack = HANDLER(OnSlotChanged);
class PopupCommonCorpsSlotUI : public UIHeroCorpsContainer
{
public:
    PopupCommonCorpsSlotUI() { m_IsDummy = false; }

    void SetPlace(int slotID, GLEnum::ArmSectionType section, GLEnum::HeroLikePosition position);
    void SetCommanderPlace() { SetPlace(-1, GLEnum::ArmSectionType::None, GLEnum::HeroLikePosition::None); }
    bool IsCommanderSlot() const { return m_SlotID == -1; }
    // The arm section of this position. The commander's slot has the arm section of the commander.
    GLEnum::ArmSectionType Section() const;

    // Puts the hero's card into the slot, and returns the card. If `hero` is null, empties the slot and returns null.
    Ref<PopupCommonCorpsHeroUI> SetHero(Ptr<TerritoryHeroData> hero);
    Ptr<TerritoryHeroData> Hero() const;

    // Shows a hero who could take this position, pulsing in the empty slot. A tap on the preview selects the slot. A
    // null hero removes the preview.
    void SetPreview(const Ptr<TerritoryHeroData>& hero);

    // Computes how well the slot's hero suits this position, the commander and the heroes in the other positions. The
    // hero's card shows the result.
    void CheckHeroGoodness(const Ptr<TerritoryHeroData>& commander, const std::vector<Ptr<TerritoryHeroData>>& heroes);
    // The bonus that the slot's hero gives the corps, based on the last CheckHeroGoodness. (None, 0) while the slot is
    // empty.
    std::pair<GLEnum::ArmSectionType, float> GetSectionBuff() const;

    void CheckContainerItemChange() override;

    // Called when a card has been dragged into or out of the slot.
    Handler<Ref<PopupCommonCorpsSlotUI>> m_ItemSlotDataChangeCallBack;
    Handler<Ref<PopupCommonCorpsSlotUI>> m_ItemSlotSelectCallBack;

private:
    void OnCreate() override;
    void OnSelectClick();
    void UpdateUI();
    Routine Pulse(Ref<SceneObject> preview);

    GLEnum::ArmSectionType m_ArmSectionType = GLEnum::ArmSectionType::None;
    GLEnum::HeroLikePosition m_HeroLikePosition = GLEnum::HeroLikePosition::None;
    float m_GoodnessPoint = 0;
    RoutineHandle m_Pulsing;
};
