#pragma once

#include "Engine/Scene/SceneObject.h"

// A short list with one ticked row, for servers, languages and lords. Its rows are copies of a hidden
// Prefabs/Popup/ServerListPopup/ChoiceItemUI in a scrolling panel.
class ChoiceList
{
public:
    ChoiceList() = default;
    // `popupDepth` is the drawing depth of the popup's panel. The list is drawn just in front of that panel.
    ChoiceList(const Ref<SceneObject>& original, int popupDepth);

    // Appends a row, and scrolls to the start of the list. A tap on the row or on its check box calls `onSelect`.
    Ref<SceneObject> Add(int key, std::string_view name, const Handler<>& onSelect);
    void Tick(int key) const;

private:
    Ref<SceneObject> m_Original;
    std::vector<std::pair<int, Ref<SceneObject>>> m_Rows;
};
