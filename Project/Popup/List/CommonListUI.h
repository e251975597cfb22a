#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

// What stands round the rows of a list: the panel that scrolls, one above the popup's; its bar; and the message that
// there are no rows. The template of this name carries it. Its place is the window's upper left corner, its size the
// window's, and with `screen-margin` the window is that much narrower than the screen:
//
//   <use template="Popup/Common/CommonListUI" name="ListUI" at="20 -148" size="0 572" screen-margin="78">
//     <object name="ItemPanel"> <use template="Popup/Common/CommonItemRowUI" name="GiftItemUI"> ...
//
// `head="Head"` names the captions over its columns, which show only over rows; see FindNear.
class CommonListUI : public Component
{
public:
    Ref<SceneObject> ItemPanel() const { return Node().Find("ItemPanel"); }
    // Before its rows are made.
    void SetHeight(float height);
    // It stands in place of the bar and the captions.
    void ShowEmptyMessage(bool isEmpty, const DisplayText& message);
    // Neither those nor the message, while nothing is known of the rows.
    void HideAll();

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override;
    void OnStart() override;
    void ShowBarAndHead(bool isShown);

    std::optional<float> m_ScreenMargin;
    std::string m_HeadPath;
};
