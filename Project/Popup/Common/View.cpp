#include "Project/Popup/Common/View.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/List/CellsInSight.h"

namespace
{
constexpr char BOUND[] = "View::On";

// Searches level by level, so that a name deep inside a widget doesn't hide the screen's own object of that name.
template <class Fits>
Ref<SceneObject> Nearest(SceneObject& root, std::string_view what, Fits fits)
{
    std::vector<SceneObject*> level = {&root}, below, found;
    for (; found.empty() && !level.empty(); level.swap(below))
    {
        below.clear();
        for (const SceneObject* object : level)
            for (const std::shared_ptr<SceneObject>& child : object->HeldChildren())
                (fits(*child) ? found : below).push_back(child.get());
    }
    if (found.size() == 1)
        return found.front();
    if (root.IsAlive())
        Log::Error(Format("{0} has {1} {2}", root.Path(), found.empty() ? "no" : "more than one", what));
    return nullptr;
}

// Marks the copies that Repeat and RepeatInSight have made.
struct Repeated : Component
{
    Ref<SceneObject> m_Original;
};

void DestroyCopies(const SceneObject& source)
{
    for (const Ref<SceneObject>& sibling : source.Parent()->Children())
        if (const Ref<Repeated> mark = sibling->Get<Repeated>(); mark && mark->m_Original.Get() == &source)
            Destroy(sibling);
}

Vec2 PlaceOf(const SceneObject& source, size_t index, Vec2 step, size_t perLine)
{
    const Vec2 steps = perLine ? Vec2{float(index % perLine), float(index / perLine)} : Vec2{1, 1} * float(index);
    return source.Position() + step * steps;
}

void AddCopy(SceneObject& source, size_t index, Vec2 place, const View::Fill& fill)
{
    const Ref<SceneObject> cell = source.Copy();
    cell->Add<Repeated>()->m_Original = source;
    cell->SetName(source.Name() + std::to_string(index));
    cell->SetPosition(place);
    cell->SetActive(true);
    fill(cell, index);
}

template <class ID>
class FixedText : public Component
{
    void Read(const Attributes& attributes) override
    {
        m_ID = attributes.Choice(std::same_as<ID, Caption> ? "caption" : "message", m_ID);
    }
    void OnCreate() override
    {
        // Code may have given a hidden label another text before it is first shown.
        if (const Ref<Label> label = View(Node()).Get<Label>(); label->Text().empty())
            label->SetText(LocalStringMgr().TextIfAny(m_ID));
    }

    ID m_ID{};
};
using FixedCaption = FixedText<Caption>;
using FixedMessage = FixedText<Message>;
} // namespace

REGISTER_COMPONENT_AND_ATTRIBUTE(FixedCaption, "caption");
REGISTER_COMPONENT_AND_ATTRIBUTE(FixedMessage, "message");

// ---- Finding scene objects by path

Ref<SceneObject> View::operator[](std::string_view path) const
{
    Ref<SceneObject> found = m_Root;
    while (found && !path.empty())
    {
        const std::string_view name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(name.size() + 1, path.size()));
        found = Nearest(*found, name, [name](const SceneObject& object) { return object.Name() == name; });
    }
    return found;
}

void View::ReportMissing(const SceneObject& object, const std::type_info& component)
{
    Log::Error(Format("{0} is no {1}", object.Path(), ClassNameOf(component)));
}

// ---- Setting texts and sprites, hiding and copying objects

void View::SetText(std::string_view path, const DisplayText& text) const
{
    const auto isLabel = [](const SceneObject& object) { return bool(object.Get<Label>()); };
    Ref<SceneObject> object = (*this)[path];
    if (object && !isLabel(*object))
        object = Nearest(*object, "label", isLabel);
    if (object)
        object->Get<Label>()->SetText(text);
}

void View::SetSprite(std::string_view path, const std::string& spriteName) const
{
    if (const Ref<Sprite> sprite = Get<Sprite>(path))
        sprite->SetSpriteName(spriteName);
}

void View::Show(std::string_view path, bool isShown) const
{
    if (const Ref<SceneObject> object = (*this)[path])
        object->SetActive(isShown);
}

void View::Repeat(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine) const
{
    const Ref<SceneObject> source = (*this)[original];
    if (!source)
        return;
    DestroyCopies(*source);
    for (size_t index = 0; index < count; ++index)
        AddCopy(*source, index, PlaceOf(*source, index, step, perLine), fill);
}

void View::RepeatInSight(std::string_view original, size_t count, Vec2 step, const Fill& fill, size_t perLine) const
{
    const Ref<SceneObject> source = (*this)[original];
    if (!source)
        return;
    DestroyCopies(*source);
    std::vector<Vec2> places;
    for (size_t index = 0; index < count; ++index)
        places.push_back(PlaceOf(*source, index, step, perLine));
    source->Parent()->GetOrAdd<CellsInSight>()->Await(
        places, step, [=](size_t index) { AddCopy(*source, index, places[index], fill); });
}

// ---- Button sound and handlers

void PlayButtonSound()
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_ButtonNormal);
}

void View::OnTap(std::string_view path, Handler<> handler) const
{
    const auto withSound = [handler]
    {
        PlayButtonSound();
        handler();
    };
    On(ButtonTrigger::OnClick, path, {handler.Owner(), withSound});
}

void View::On(ButtonTrigger trigger, std::string_view path, Handler<> handler) const
{
    const Ref<SceneObject> object = (*this)[path];
    if (!object)
        return;
    const Ref<Button> button = object->GetOrAdd<Button>();
    button->Remove(BOUND, trigger);
    button->Add({handler.Owner(), handler, BOUND}, trigger);
}
