#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

// Two columns of tick boxes, and perhaps one more row of them below: the chooser of every list's order. Its opener sets
// the fields. After OK, and only then, the callbacks get the ticked indices when the popup is gone.
class SelectBoxPopup : public ScalablePopupBase
{
public:
    struct CheckBoxItem
    {
        std::string IconSpriteName;
        Caption ItemNameType{-1};
        bool IsCheck = false;
        bool IsEnable = true;
    };
    using CallBack = Handler<const std::vector<int>&>;

    void DestroyPopup() override;

    std::string m_TitleString;
    // Empty: no tip line.
    DisplayText m_TipString;
    std::string m_ContentsTitleString;

    // With both bounds at 1, a new tick takes the old one away.
    std::vector<CheckBoxItem> m_CheckBoxItemList;
    int m_MaxSelectCount = 1;
    int m_MinSelectCount = 1;
    CallBack m_SelectBoxCallback;

    std::vector<CheckBoxItem> m_SubCheckBoxItemList;
    int m_SubMaxSelectCount = 2;
    int m_SubMinSelectCount = 0;
    CallBack m_SubSelectBoxCallback;

    bool m_IsChange = false;

private:
    void InitDefaults() override;
    void InitScripts() override;
};
