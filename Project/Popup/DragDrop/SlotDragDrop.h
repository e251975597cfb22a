#pragma once
// The base classes for dragging items and heroes' cards from slot to slot.

#include "Project/Popup/DragDrop/UIDragDropContainerExtend.h"
#include "Project/Popup/DragDrop/UIDragDropItemExtend.h"

// A slot for one item, or, if m_IsDummy is true, the background behind many slots.
class SlotContainer : public UIDragDropContainerExtend
{
public:
    // Called when something has been added to or removed from the container.
    virtual void CheckContainerItemChange() = 0;

    int m_SlotID = 0;
    bool m_IsDummy = true;

protected:
    // Destroys the item that the player is dragging out of this slot. Call it before the slot is filled with another
    // item; otherwise the dragged item could return as a second one.
    void DropCarried() { Destroy(m_Carried); }

    // The item that the player is dragging out of this slot, or null.
    Ref<SceneObject> m_Carried;

private:
    friend class SlotDragItem;

    // When the screen closes, a dragged item must not stay under the finger.
    void OnDestroy() override { DropCarried(); }
};

// An item that the player can drag from one slot to another. While it is dragged, it is drawn above all popups. The
// screen needs no DragRoot, since this class creates one.
class SlotDragItem : public UIDragDropItemExtend
{
public:
    SlotDragItem() { m_Restriction = DragRestriction::PressAndHold; }

    void OnCreate() override;
    Ref<DragItem> StartDragging() override;
    void OnPress(bool down) override;
    void OnDragStart() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(const Ref<SceneObject>& surface) override;

protected:
    // Whether the item can be dragged away now. If not, an override can tell the player why.
    virtual bool CanLeave() = 0;
    // Called when the item is dropped on another container. The item has already been put back into `source`, and stays
    // there unless this function moves it.
    virtual void DropOn(SlotContainer& target, SlotContainer& source) = 0;
    // Called when the item has been picked up, and when it has arrived in a container.
    virtual void OnMoved() {}

    void MoveInto(SlotContainer& container);

private:
    bool m_WasAsked = false; // whether CanLeave has been called in this touch
};
