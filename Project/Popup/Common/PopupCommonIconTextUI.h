#pragma once

#include "Engine/Interface/Label.h"

class Atlas;

// One icon beside one caption, on the object that GL::LoadCommonIconTextUI gives. It draws itself when that is first
// active; after a change of its fields, call UpdateUIData.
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
    // None: the template's.
    std::shared_ptr<Atlas> m_UIAtlas;
    // Empty: no icon.
    std::string m_IconName;
    float m_IconScale = 1;
    std::string m_Text;
    float m_TextScale = 1;
    // 0 for any. Else the caption is set smaller until the pair fits.
    float m_MaxWidth = 0;
    Color m_TextColor;
    // On paper, white is drawn as ink.
    Ground m_Ground = Ground::Paper;

private:
    void OnCreate() override { UpdateUIData(); }
    void SetUIData();
    void SetUIPos();
    // What the icon takes, with the gap beside it.
    int IconRoom() const;
};
