#pragma once

#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

class Label;

// The base of an alert's bodies. Each writes its texts on its first frame, and fits the box, the title and the buttons
// round them. The bodies themselves are known only to the source.
class AlertPopupBodyUI : public Component
{
public:
    // Shows the body that the type asks for, among the children of the alert's "Anchor_MM/Offset".
    static void Show(SceneObject& alert, const AlertPopup::Settings& settings);

protected:
    static constexpr float TEXT_HEIGHT = 30;

    // Gives the size of the text. One too wide for the view is wrapped; one too high for it is set smaller.
    static Vec2 Write(Label& label, const std::string& text, float maxHeight);
    // The box is 100 wider than its contents. The buttons' place counts from its bottom.
    void FitBox(float contentsWidth, float height, float buttonsY) const;
    // Downwards from the first one's place.
    void AddIconLines(Vec2 first, float width) const;

    AlertPopup::Settings m_Settings;
};
