#include "Project/Popup/List/PlainListUI.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Popup/List/CommonListUI.h"

Ref<PlainListUI> PlainListUI::On(const Ref<SceneObject>& listUI, DisplayText emptyMessage)
{
    const Ref<PlainListUI> list = listUI->Add<PlainListUI>();
    list->m_EmptyMessage = std::move(emptyMessage);
    list->Clear();
    return list;
}

void PlainListUI::Clear()
{
    ClearViewItem();
    Node().Get<CommonListUI>()->HideAll();
}

void PlainListUI::ScrollTo(std::string_view rowName, size_t index)
{
    const float pitch = ItemPanel()->Find(rowName)->Find<TouchArea>("BGSprite")->Size().y;
    ItemPanel()->Get<ScrollView>()->ShowRow(int(index), pitch);
}

Ref<SceneObject> PlainListUI::ItemPanel() const
{
    return Node().Get<CommonListUI>()->ItemPanel();
}

void PlainListUI::ShowEmptyMessageUI(bool isEmpty)
{
    Node().Get<CommonListUI>()->ShowEmptyMessage(isEmpty, m_EmptyMessage);
}
