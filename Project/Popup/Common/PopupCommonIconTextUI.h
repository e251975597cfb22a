#pragma once

#include "Engine/Interface/Label.h"

class Atlas;

// One icon beside one text, on an object from GL::LoadCommonIconTextUI. It draws itself when the object is first
// active. After changing its fields, call UpdateUIData.
class PopupCommonIconTextUI : public Component
{
public:
    enum class Align
    {
        None,
        Left,
        Center,
        Right
    };

    void UpdateUIData();

    Align m_Align = Align::None;
    // The atlas of the icon. If null, the template's atlas is used.
    std::shared_ptr<Atlas> m_UIAtlas;
    // If empty, there is no icon.
    std::string m_IconName;
    float m_IconScale = 1;
    std::string m_Text;
    float m_TextScale = 1;
    // The largest width of icon and text together, or 0 for no limit. If the text is too long, it is written smaller.
    float m_MaxWidth = 0;
    Color m_TextColor;
    // The background behind the text. On `Paper`, the label replaces light text colours with dark ones.
    Ground m_Ground = Ground::Paper;

private:
    void OnCreate() override { UpdateUIData(); }
    void SetUIData();
    void SetUIPos();
    // The width of the icon and of the gap beside it.
    int IconRoom() const;
};
