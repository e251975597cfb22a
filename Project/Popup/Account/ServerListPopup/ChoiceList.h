#pragma once

#include "Engine/Scene/SceneObject.h"

// A short list of which one row is ticked: the servers, the languages, the lords. Its rows are copies of a hidden
// Prefabs/Popup/ServerListPopup/ChoiceItemUI in a scrolling panel.
class ChoiceList
{
public:
    ChoiceList() = default;
    // The list is drawn just above the popup's panel.
    ChoiceList(const Ref<SceneObject>& original, int popupDepth);

    // Appends a row, and shows the start of the list. A tap on the row or its box calls `onSelect`.
    Ref<SceneObject> Add(int key, std::string_view name, const Handler<>& onSelect);
    void Tick(int key) const;

private:
    Ref<SceneObject> m_Original;
    std::vector<std::pair<int, Ref<SceneObject>>> m_Rows;
};
