#include "Project/Popup/List/CommonListUI.h"

#include "Engine/Interface/FindNear.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Scene/Templates.h"
#include "Project/Global/GL.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CommonListUI, "list-frame");

void CommonListUI::Read(const Attributes& attributes)
{
    if (attributes.Has("screen-margin"))
        m_ScreenMargin = attributes.Number("screen-margin");
    m_HeadPath = attributes.Text("head", m_HeadPath);
}

void CommonListUI::OnCreate()
{
    const Ref<Widget> window = Node().Get<Widget>();
    if (m_ScreenMargin)
        GL::StretchUIWidget(*window, GL::Inst().UICameraScreenSize().x - *m_ScreenMargin);
    SetHeight(window->Size().y);
}

void CommonListUI::SetHeight(float height)
{
    const Ref<Widget> window = Node().Get<Widget>();
    window->SetSize({window->Size().x, height});
    ItemPanel()->Get<Panel>()->SetClip(window->LocalRect().Center(), window->Size());
}

// OnCreate would be too early for this: a popup gets its depth only after its template is loaded.
void CommonListUI::OnStart()
{
    ItemPanel()->Get<Panel>()->SetDepth(Panel::DepthAt(Node()) + 1);
}

void CommonListUI::ShowEmptyMessage(bool isEmpty, const DisplayText& message)
{
    ShowBarAndHead(!isEmpty);
    Node().Find("EmptyMessageUI")->SetActive(isEmpty && !message.empty());
    Node().Find<Label>("EmptyMessageUI/MessageLabel")->SetText(message);
}

void CommonListUI::HideAll()
{
    ShowBarAndHead(false);
    Node().Find("EmptyMessageUI")->SetActive(false);
}

void CommonListUI::ShowBarAndHead(bool isShown)
{
    Node().Find("ScrollBar")->SetActive(isShown);
    if (const Ref<SceneObject> head = FindNear(Node(), m_HeadPath))
        head->SetActive(isShown);
}
