#include "Project/ETC/SimpleLogic/UILabelOpenURLOnClickExtend.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Label.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"
#include "Project/Global/GL.h"

REGISTER_COMPONENT(UILabelOpenURLOnClickExtend, "label-links");

void UILabelOpenURLOnClickExtend::Read(const Attributes& attributes)
{
    m_CanOpen = attributes.Flag("can-open", m_CanOpen);
}

void UILabelOpenURLOnClickExtend::OnClick()
{
    const Ref<Label> label = Node().Get<Label>();
    if (!m_CanOpen || !label)
        return;
    const std::string link = label->LinkAt(App().Single<Input>().LastTouchSeenBy(Node())).value_or("");
    if (!link.empty())
        GL::Inst().OpenCustomURL(link, LinkSource::Server);
}
