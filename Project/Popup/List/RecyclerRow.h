#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/PopupCommonItemUIBase.h"

// A row of a long list. It shows one record after another, so SetUIData writes every part, and copes with being hidden:
//
//     class GiftItemUI : public RecyclerRow<GiftData>
//     {
//         void SetUIData() override { m_AnchorLOffsetObj->Find<Label>("NameLabel")->SetText(m_Data->Name()); }
//     };
template <class T, class Base = PopupCommonItemUIBase>
class RecyclerRow : public Base
{
public:
    using Record = T;

    void UpdateItemUI(const Ptr<T>& data)
    {
        m_Data = data;
        // A list may be filled while it is hidden, and its rows have not found their parts then.
        if (m_IsCreated)
            SetUIData();
    }

    Ptr<T> m_Data;

protected:
    void OnCreate() override
    {
        Base::OnCreate();
        m_IsCreated = true;
        SetUIData();
    }
    virtual void SetUIData() = 0;

private:
    bool m_IsCreated = false;
};
