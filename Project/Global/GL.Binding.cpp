#include "Project/Global/GL.h"
#include "Engine/Core/Format.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/TextInput.h"

void GL::InstallButtonEvent(ObjectRef owner, Handler<Ref<SceneObject>> handler)
{
    InstallButtonMsg(owner, std::move(handler));
}

void GL::InstallButtonMsg(ObjectRef owner, Handler<Ref<SceneObject>> handler, ButtonTrigger trigger)
{
    if (!owner->GetOrAdd<Button>()->Add(handler, trigger))
        Log::Warning(Format("GL.Inst.InstallButtonMsg({0}): Button message is already installed on {1}", handler.Name(),
                            owner->Name()));
}

void GL::InstallButtonMsg(ObjectRef owner, ObjectRef target, std::string_view functionName, ButtonTrigger trigger)
{
    if (Button::Action handler = FindHandlerOn<Ref<SceneObject>>(*target, functionName))
        InstallButtonMsg(owner, std::move(handler), trigger);
}

void GL::UninstallButtonMsg(ObjectRef owner, std::string_view functionName, ButtonTrigger trigger)
{
    if (const Ref<Button> button = owner->Get<Button>())
        button->Remove(functionName, trigger);
}

void GL::InstallInputMsg(ObjectRef owner, Handler<std::string> handler)
{
    owner->Get<TextInput>()->OnTyped.Add(std::move(handler));
}

void GL::InstallInputKeyMsg(ObjectRef owner, Handler<Key> handler)
{
    owner->Get<TextInput>()->OnKey.Add(std::move(handler));
}

void GL::DestroyListItemObject(ObjectRef listItemObj)
{
    const Ref<TouchArea> area = listItemObj->InChildren<TouchArea>();
    if (!area || !listItemObj)
        return;
    const float rowHeight = area->Size().y * area->Node().Scale().y;
    const float rowY = listItemObj->Position().y;
    for (const Ref<SceneObject>& sibling : listItemObj->Parent()->Children())
        if (sibling->Position().y < rowY)
            sibling->SetY(sibling->Position().y + rowHeight);
    Destroy(listItemObj);
}
