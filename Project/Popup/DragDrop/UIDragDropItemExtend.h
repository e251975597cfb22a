#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropContainerExtend;

// A hero or a piece of equipment that the player drags between containers. It is larger while it is dragged, and
// decides where it lands and which item makes room for it. In addition to the attributes of every DragItem, it has
// this:
//
//   <container-item return-to="Storage Bag"/>      names of containers, found by FindNear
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
    // Puts the item into the container to which `surface` belongs, even if that container is full. Called when the item
    // has to make room for another.
    virtual void OnDragDropCancelRelease(const Ref<SceneObject>& surface) { Settle(surface); }

    void Read(const Attributes& attributes) override;
    void OnCreate() override;

    // If the item is dragged out of an equipment slot and dropped outside every container, it goes to the first of
    // these containers that has space.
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
