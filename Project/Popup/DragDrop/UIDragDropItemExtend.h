#pragma once

#include "Engine/Interface/DragDrop.h"

class UIDragDropContainerExtend;

// A hero or a piece of equipment that is carried between containers. It grows on its way, and decides where it lands
// and which item makes room. Besides what every drag item takes:
//
//   <container-item return-to="Storage Bag"/>      see FindNear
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
    // Into the container at or above the surface, unasked: this is how a displaced item leaves.
    virtual void OnDragDropCancelRelease(const Ref<SceneObject>& surface) { Settle(surface); }

    void Read(const Attributes& attributes) override;
    void OnCreate() override;

    // The first of them with room takes an item that is pulled out of an equip slot and dropped beside every container.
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
