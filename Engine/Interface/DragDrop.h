#pragma once

#include "Engine/Interface/TouchArea.h"

// Which move of the finger begins a drag. The others scroll the list in which the item lies.
NAMED_ENUM(DragRestriction, None, Horizontal, Vertical, PressAndHold);

// The object under which items travel, usually a panel above all others of its popup: <drag-root/>. Of several, the
// last shown one in the tree counts; without any an item travels under its own parent.
class DragRoot : public Component
{
public:
    static Ref<SceneObject> Current();
};

// Takes the items that are dropped at or below its object: <drop-container content="Grid"/> (see FindNear).
class DropContainer : public Component
{
public:
    // The parent of its items; none for the container's own object.
    Ref<SceneObject> m_Content;

    void Read(const Attributes& attributes) override;
    void OnCreate() override;

private:
    std::string m_ContentPath;
};

// An object that the finger carries from one container to another: <drag-item restriction="pressandhold"/>. It gives
// its object a touch area if that has none.
class DragItem : public TouchListener
{
public:
    bool m_Interactable = true;
    DragRestriction m_Restriction = DragRestriction::None;
    // In real seconds.
    float m_HoldDelay = 1;

    bool IsDragging() const { return m_IsDragging; }

    // ---- The steps, in their order

    // Gives the item, or none when it stays.
    virtual Ref<DragItem> StartDragging();
    // Moves it under the drag root, and switches its touch area off.
    virtual void OnDragDropStart();
    // Follows a step of the finger, in pixels.
    virtual void OnDragDropMove(Vec2 step);
    // Into the nearest container at or above the surface, keeping its place in the world; else back to where it came
    // from. Code places an item by the same call.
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
