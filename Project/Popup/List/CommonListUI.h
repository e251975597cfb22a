#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

// The frame of a list: "ItemPanel", in which the rows scroll, the scroll bar, and the message for an empty list. The
// template "Popup/Common/CommonListUI" has all three. `at` and `size` are the upper left corner and the size of the
// visible part. With `screen-margin`, the width is that of the screen minus this number:
//
//   <use template="Popup/Common/CommonListUI" name="ListUI" at="20 -148" size="0 572" screen-margin="78">
//     <object name="ItemPanel"> <use template="Popup/Common/CommonItemRowUI" name="GiftItemUI"> ...
//
// `head="Head"` names the object with the column titles, which is hidden while the list has no rows.
class CommonListUI : public Component
{
public:
    Ref<SceneObject> ItemPanel() const { return Node().Find("ItemPanel"); }
    // Must be called before the rows are created.
    void SetHeight(float height);
    // If the list is empty, shows the message instead of the scroll bar and the column titles.
    void ShowEmptyMessage(bool isEmpty, const DisplayText& message);
    // Hides the scroll bar, the column titles and the message, while it isn't known yet whether there are rows.
    void HideAll();

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnStart() override;
    void ShowBarAndHead(bool isShown);

    std::optional<float> m_ScreenMargin;
    std::string m_HeadPath;
};
