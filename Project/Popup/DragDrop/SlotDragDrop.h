#pragma once
// What the dragging of items and of corps heroes have in common.

#include "Project/Popup/DragDrop/UIDragDropContainerExtend.h"
#include "Project/Popup/DragDrop/UIDragDropItemExtend.h"

// A slot for one, or, as a dummy, the ground behind many.
class SlotContainer : public UIDragDropContainerExtend
{
public:
    // Something has come or gone.
    virtual void CheckContainerItemChange() = 0;

    int m_SlotID = 0;
    bool m_IsDummy = true;

protected:
    // Before it is filled anew: what the finger has carried off would come back as a twin.
    void DropCarried() { Destroy(m_Carried); }

private:
    friend class SlotDragItem;

    Ref<SceneObject> m_Carried;
};

// It is picked up by holding it, or by a drag that scrolls nothing, and travels above all popups: a screen needs no
// drag root for it.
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
    // It may tell the player why not.
    virtual bool CanLeave() = 0;
    // On another container than its own. It is back in `source` by then, and stays there unless this moves it.
    virtual void DropOn(SlotContainer& target, SlotContainer& source) = 0;
    // It has left, or come to rest.
    virtual void OnMoved() {}

    void MoveInto(SlotContainer& container);

private:
    bool m_WasAsked = false; // in this touch, to leave
};
