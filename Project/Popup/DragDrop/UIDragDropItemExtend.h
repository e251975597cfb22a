#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropContainerExtend;

// A hero or a piece of equipment that the player drags between containers. It is larger while it is dragged.
//
//     <container-item return-to="Storage Bag"/>
//
// If the player drags this item from an equipment slot to an object outside all containers, it moves to the container
// "Storage". If "Storage" is full, it moves to "Bag". If both are full, it returns to its slot. The names are paths for
// `FindNear`.
class UIDragDropItemExtend : public DragItem
{
public:
    static constexpr float DRAG_ITEM_UPSCALE = 1.2f;
    static constexpr float HOLD_DRAG_TIME = 0.3f;

    UIDragDropItemExtend() { m_HoldDelay = HOLD_DRAG_TIME; }

    // The container in which the last drag began.
    Ref<SceneObject> BeforeParent() const { return m_BeforeParent; }

    void OnDragDropStart() override;
    void OnDragDropRelease(const Ref<SceneObject>& surface) override;
    // Called when another item is dropped in this item's place. Moves this item to `surface`, the container from which
    // the other item came.
    virtual void OnDragDropCancelRelease(const Ref<SceneObject>& surface) { Settle(surface); }

    void Read(const Attributes& attributes) override;
    void OnCreate() override;

    // The containers in the XML attribute `return-to`.
    std::vector<Ref<UIDragDropContainerExtend>> m_ReturnParentList;

protected:
    Ref<SceneObject> m_BeforeParent;

private:
    bool IsTravelling() const;
    void Settle(const Ref<SceneObject>& surface);
    void DropInto(UIDragDropContainerExtend& container, SceneObject& surface);
    Ref<UIDragDropItemExtend> OccupantOf(const UIDragDropContainerExtend& slot, SceneObject& surface);
    Ref<UIDragDropContainerExtend> ReturnParent() const;

    std::string m_ReturnPaths;
};
