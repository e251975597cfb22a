#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

enum class ButtonTrigger : int;

// Plays the usual sound of a button. Call it when a tap has an effect; View::OnTap does so by itself.
void PlayButtonSound();

// Finds objects of a template by name. A path can skip the objects between two names: "Delete/BtnLabel" finds
// "BtnLabel" at any depth below "Delete". An empty path is the view's own object. Each name stands for the nearest
// object with that name, even a hidden one. An error is logged if there is none, or if two are equally near. Each
// search walks the tree, so keep a Ref to objects that change in every frame.
//
// A text that never changes is set in the template: <label caption="Close"/>, <label message="LackElementTitle"/>.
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

    // Sets the text of the label at `path`. If the object there isn't a label, sets the text of the nearest label below
    // it, such as a button's caption.
    void SetText(std::string_view path, const DisplayText& text) const;
    void SetSprite(std::string_view path, const std::string& spriteName) const;
    void Show(std::string_view path, bool isShown) const;

    // Makes the object a button with the usual sound. A second call replaces the handler.
    void OnTap(std::string_view path, Handler<> handler) const;
    // Like OnTap, but silent, and for any trigger.
    void On(ButtonTrigger trigger, std::string_view path, Handler<> handler) const;

    // Makes `count` copies of a hidden original, and destroys its earlier copies. Copies of "Cell" are named "Cell0",
    // "Cell1"... `step` is the distance from one copy to the next. With `perLine`, the copies form a grid with that
    // many columns, and `step` is the distance of columns and rows. Each copy is active before `fill` is called.
    using Fill = std::function<void(View cell, size_t index)>;
    void Repeat(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine = 0) const;
    // Like Repeat, for a long list that scrolls: each copy is made and filled when it scrolls into sight. Call it for
    // only one original in each parent object.
    void RepeatInSight(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine = 0) const;

private:
    static void ReportMissing(const SceneObject& object, const std::type_info& component);

    Ref<SceneObject> m_Root;
};
