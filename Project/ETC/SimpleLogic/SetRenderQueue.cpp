#include "Project/ETC/SimpleLogic/SetRenderQueue.h"

#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"

REGISTER_COMPONENT(SetRenderQueue, "render-queue");

void SetRenderQueue::Read(const Attributes& attributes)
{
    renderQueue = attributes.Int("queue", renderQueue);
}

void SetRenderQueue::OnStart()
{
    if (const Ref<Widget> widget = Node().Get<Widget>())
        widget->SetDepth(renderQueue - INTERFACE_QUEUE);
}
