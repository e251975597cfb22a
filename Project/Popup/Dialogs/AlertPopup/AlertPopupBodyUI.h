#pragma once

#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

class Label;

// The body of an alert: everything between the title and the buttons. The source file has a class for each kind of
// body. Each of them must call FitBox, which also sets the alert's title and places the buttons.
class AlertPopupBodyUI : public Component
{
public:
    // Shows the body for `settings.type`. `alert` is the object "Anchor_MM/Offset", whose children are the bodies.
    static void Show(SceneObject& alert, const AlertPopup::Settings& settings);

protected:
    static constexpr float TEXT_HEIGHT = 30;

    // Sets the text and returns its size. A text that is too wide for the screen is wrapped. A text that is higher than
    // `maxHeight` is made smaller.
    static Vec2 Write(Label& label, const std::string& text, float maxHeight);
    // Makes the box 100 wider than its contents. `buttonsY` is measured from the bottom of the box.
    void FitBox(float contentsWidth, float height, float buttonsY) const;
    // Shows `m_Settings.lines` one below the other, each with its icon. `first` is the position of the uppermost line.
    void AddIconLines(Vec2 first, float width) const;

    AlertPopup::Settings m_Settings;
};
