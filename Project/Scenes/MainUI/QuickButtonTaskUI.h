#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct IQuickButtonTaskData;

// A list of tasks and their remaining time, which opens below a button. Any tap closes the list, and so does the back
// key. Add this component to an object made from the template Prefabs/UI/TaskList.
class QuickButtonTaskUI : public Component
{
public:
    using Tasks = std::vector<Ptr<IQuickButtonTaskData>>;

    // If the list is already open below this button, closes it instead.
    void ShowTaskUI(const Ref<SceneObject>& button, const Tasks& tasks);
    // Returns false if the list wasn't open.
    bool Close();

private:
    void OnCreate() override;
    void OnTouch(Ref<SceneObject> touched);
    void OnDrag(Ref<SceneObject> dragged, Vec2 step);
    bool Holds(const Ref<SceneObject>& object) const { return object && object->IsAtOrBelow(Node()); }

    // The button that has opened the list of tasks, or null while the list is closed.
    Ref<SceneObject> m_Button;
};
