#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

enum class ButtonTrigger : int;

// The sound of every tap that acts.
void PlayButtonSound();

// The pieces of a template, by the names that matter: "Delete/BtnLabel" passes over the anchors and offsets between the
// two, and the empty path is the view's own object. Each name is the nearest of its kind, hidden or not; one that is
// missing, or there twice, is an error that tells where. Each search walks the tree: keep a Ref to what changes in
// every frame.
//
// A text that never changes stands in the template: <label caption="Close"/>, <label message="LackElementTitle"/>.
class View
{
public:
    View(SceneObject& root) : m_Root(root) {}
    View(Ref<SceneObject> root) : m_Root(std::move(root)) {}

    Ref<SceneObject> operator[](std::string_view path) const;
    View At(std::string_view path) const { return (*this)[path]; }
    template <class T>
    Ref<T> Get(std::string_view path = {}) const
    {
        const Ref<SceneObject> object = (*this)[path];
        const Ref<T> found = object ? object->Get<T>() : nullptr;
        if (object && !found)
            ReportMissing(*object, typeid(T));
        return found;
    }

    // Of that label, or of the nearest one below it: a button's caption.
    void SetText(std::string_view path, const DisplayText& text) const;
    void SetSprite(std::string_view path, const std::string& spriteName) const;
    void Show(std::string_view path, bool isShown) const;

    // Makes it a button, with the button's sound. Binding it again replaces the handler.
    void OnTap(std::string_view path, Handler<> handler) const;
    // The same in silence, for a tap or any other trigger.
    void On(ButtonTrigger trigger, std::string_view path, Handler<> handler) const;

    // Copies of a hidden original, `step` apart, in place of those made before. Of "Cell" they are "Cell0", "Cell1"...
    // With `perLine`, a new line begins after so many, and `step` is the distance of columns and of lines. Each is
    // shown before it is filled.
    using Fill = std::function<void(View cell, size_t index)>;
    void Repeat(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine = 0) const;
    // The same for what scrolls and may be long: each copy is made and filled when it comes into sight. One original to
    // a parent.
    void RepeatInSight(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine = 0) const;

private:
    static void ReportMissing(const SceneObject& object, const std::type_info& component);

    Ref<SceneObject> m_Root;
};
