#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct IQuickButtonTaskData;

// What a button of the display drops down: tasks as they were at the tap, with times that run. A tap anywhere closes
// it, and so does a drag beside it. Its object is a Prefabs/UI/TaskList.
class QuickButtonTaskUI : public Component
{
public:
    using Tasks = std::vector<Ptr<IQuickButtonTaskData>>;

    // A second tap on the same button closes the list.
    void ShowTaskUI(const Ref<SceneObject>& button, const Tasks& tasks);
    void Close();

private:
    void OnCreate() override;
    void OnTouch(Ref<SceneObject> touched);
    void OnDrag(Ref<SceneObject> dragged, Vec2 step);
    bool Holds(const Ref<SceneObject>& object) const { return object && object->IsAtOrBelow(Node()); }

    // None while it is closed.
    Ref<SceneObject> m_Button;
};
