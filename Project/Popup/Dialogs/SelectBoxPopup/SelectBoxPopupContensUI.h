#pragma once

#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"

// Creates the entries of a SelectBoxPopup, and keeps the number of ticks within the limits. The ticks are stored in the
// popup's items.
class SelectBoxPopupContensUI : public Component
{
public:
    Ref<SelectBoxPopup> m_Popup;

private:
    // A group of check boxes, and how many of them the player may tick.
    struct Choice
    {
        std::vector<SelectBoxPopup::CheckBoxItem>* items = nullptr;
        int minCount = 0;
        int maxCount = 0;
        std::vector<Ref<SceneObject>> ticks;
    };

    void OnStart() override;
    void AddMainEntries(SceneObject& source);
    void AddSubEntries(SceneObject& source);
    Ref<SceneObject> AddEntry(Choice& choice, SceneObject& source, Vec2 position, std::string_view labelPath);
    void LayOut(SceneObject& popupUI) const;

    static void OnCheckClick(Choice& choice, size_t index);
    void OnOkClick();
    void OnCloseClick();

    Choice m_Main;
    Choice m_Sub;
};
