#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Common/PopupCommonItemUIBase.h"

// A row of a long list. The list reuses it for other records, so SetUIData must set every part of the row, and must
// also work while the row is hidden:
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
        // If the list is filled while it is hidden, OnCreate hasn't run yet, and the row doesn't know its parts.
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
