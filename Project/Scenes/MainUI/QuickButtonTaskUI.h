#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct IQuickButtonTaskData;

// The list of tasks that opens below a button of the main display. It shows the tasks that existed at the tap, and
// counts down their remaining time. A tap anywhere closes the list, and so does a drag outside it. Its object is a
// Prefabs/UI/TaskList.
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

    // Null while the list is closed.
    Ref<SceneObject> m_Button;
};
