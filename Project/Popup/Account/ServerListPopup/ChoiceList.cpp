#include "Project/Popup/Account/ServerListPopup/ChoiceList.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Popup/Common/View.h"

ChoiceList::ChoiceList(const Ref<SceneObject>& original, int popupDepth) : m_Original(original)
{
    original->Above<Panel>()->SetDepth(popupDepth + 1);
}

Ref<SceneObject> ChoiceList::Add(int key, std::string_view name, const Handler<>& onSelect)
{
    const Ref<SceneObject> row = m_Original->Copy();
    const float pitch = row->Find<TouchArea>("BGSprite")->Size().y;
    row->SetY(m_Original->Position().y - float(m_Rows.size()) * pitch);
    row->Find<Label>("LabelOffset/NameLabel")->SetText(name);
    for (const char* part : {"BGSprite", "CheckBox"})
        View(row).OnTap(part, onSelect);

    m_Rows.emplace_back(key, row);
    row->SetActive(true);
    row->Above<ScrollView>()->ResetPosition();
    return row;
}

void ChoiceList::Tick(int key) const
{
    for (const auto& [rowKey, row] : m_Rows)
        for (const char* mark : {"CheckBox/FGSprite", "ChosenSprite"})
            row->Find(mark)->SetActive(rowKey == key);
}
