#include "Project/Global/GL.h"
#include "Engine/Interface/TextInput.h"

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
