#pragma once

#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"

// Builds the entries of a select box, and keeps their ticks within the bounds. The ticks are those of the popup's
// items.
class SelectBoxPopupContensUI : public Component
{
public:
    Ref<SelectBoxPopup> m_Popup;

private:
    // The main entries, or those of the second row.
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
