#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

// Shows check boxes in two columns, and optionally a row of further check boxes below them. The code that opens the
// popup sets the fields. When the popup has closed after "OK", the callbacks get the indices of the ticked boxes.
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
    // If empty, there is no line with a tip.
    DisplayText m_TipString;
    std::string m_ContentsTitleString;

    // If `m_MaxSelectCount` and `m_MinSelectCount` are 1, ticking a box unticks the previous one.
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
