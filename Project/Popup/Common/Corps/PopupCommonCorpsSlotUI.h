#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/DragDrop/SlotDragDrop.h"

class PopupCommonCorpsHeroUI;
struct TerritoryHeroData;

// Where the cards of heroes are dropped. By itself it is the list of candidates, which takes any number; the screen
// lays them out when it is told of a change:
//
//   <sprite name="ListUI" style="row" touch="yes"> <corps-container content="Cards"/> ... <object name="Cards"/>
class UIHeroCorpsContainer : public SlotContainer
{
public:
    // The first card; none when there is none.
    Ref<PopupCommonCorpsHeroUI> GetItem() const;

    void CheckContainerItemChange() override { m_ContainerItemChangeCallBack.CallIfAlive(bool(GetItem())); }

    // With whether it holds a card.
    Handler<bool> m_ContainerItemChangeCallBack;
};

// One position of a formation, 88 wide (CommonCorpsSlotUI). A card that is dropped on a taken one swaps with its hero.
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
    // That of the position; the commander brings his own.
    GLEnum::ArmSectionType Section() const;

    // Gives the hero's card. None empties the slot, and gives none. The screen is not told.
    Ref<PopupCommonCorpsHeroUI> SetHero(Ptr<TerritoryHeroData> hero);
    Ptr<TerritoryHeroData> Hero() const;

    // A hero who could stand here, pulsing in the empty slot; a tap on it selects the slot. None takes him away.
    void SetPreview(const Ptr<TerritoryHeroData>& hero);

    // How well its hero suits this place, the commander and the heroes on the positions; his card shows it.
    void CheckHeroGoodness(const Ptr<TerritoryHeroData>& commander, const std::vector<Ptr<TerritoryHeroData>>& heroes);
    // What he adds to the corps, by the goodness last checked; (None, 0) while it is empty.
    std::pair<GLEnum::ArmSectionType, float> GetSectionBuff() const;

    void CheckContainerItemChange() override;

    // A card has been dragged in or out.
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
