#pragma once

#include "Engine/Interface/TouchArea.h"

// Which movement of the finger starts to drag the item. Other movements scroll the list that contains it.
NAMED_ENUM(DragRestriction, None, Horizontal, Vertical, PressAndHold);

// Marks the object that becomes the parent of an item while it is dragged, usually the topmost panel of a popup:
// <drag-root/>. If there are several, the last visible one in the tree counts; without any, the item keeps its parent.
class DragRoot : public Component
{
public:
    static Ref<SceneObject> Current();
};

// Receives the items that the player drops on its object, or on anything inside that object. `content` is the path of
// the object that becomes the parent of these items (see FindNear): <drop-container content="Grid"/>
class DropContainer : public Component
{
public:
    // The parent of the dropped items. If it is null, they become children of the container's own object.
    Ref<SceneObject> m_Content;

    void Read(const Attributes& attributes) override;
    void OnCreate() override;

private:
    std::string m_ContentPath;
};

// Lets the player drag its object from one container to another: <drag-item restriction="pressandhold"/>. Adds a touch
// area if the object has none.
class DragItem : public TouchListener
{
public:
    bool m_Interactable = true;
    DragRestriction m_Restriction = DragRestriction::None;
    // In real seconds.
    float m_HoldDelay = 1;

    bool IsDragging() const { return m_IsDragging; }

    // ---- Dragging and dropping the item
    // The functions are in the order in which they are called.

    // Returns this item, or null if it can't be dragged.
    virtual Ref<DragItem> StartDragging();
    // Makes the item a child of the drag root, and disables its touch area.
    virtual void OnDragDropStart();
    // Follows a step of the finger, in pixels.
    virtual void OnDragDropMove(Vec2 step);
    // Puts the item into the container to which `surface` belongs, at the place where it was dropped. Without a
    // container, the item returns to where it came from. Code can also call this to move an item.
    virtual void OnDragDropRelease(const Ref<SceneObject>& surface);
    virtual void OnDragDropEnd() {}

    void Read(const Attributes& attributes) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnPress(bool down) override;
    void OnDragStart() override;
    void OnDrag(Vec2 step) override;

private:
    Routine StartAfterHold();
    void StopDragging(const Ref<SceneObject>& surface);

    bool m_IsDragging = false;
    Ref<SceneObject> m_FormerParent;
    Vec2 m_FormerPosition;
    RoutineHandle m_Holding;
};
