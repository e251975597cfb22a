#pragma once

#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

class Label;

// The base of the bodies of an alert. In its first frame, a body sets its texts, and fits the alert's box, title and
// buttons to them. The classes of the bodies are in the source file.
class AlertPopupBodyUI : public Component
{
public:
    // Shows the body for `settings.type`. `alert` is the object "Anchor_MM/Offset", whose children are the bodies.
    static void Show(SceneObject& alert, const AlertPopup::Settings& settings);

protected:
    static constexpr float TEXT_HEIGHT = 30;

    // Sets the text and returns its size. A text that is wider than the screen is wrapped. A text that is higher than
    // `maxHeight` is made smaller.
    static Vec2 Write(Label& label, const std::string& text, float maxHeight);
    // Makes the box 100 wider than its contents. `buttonsY` is measured from the bottom of the box.
    void FitBox(float contentsWidth, float height, float buttonsY) const;
    // Adds the lines one below the other. `first` is the position of the first line.
    void AddIconLines(Vec2 first, float width) const;

    AlertPopup::Settings m_Settings;
};
