#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// The player picks one of the free flags for a corps.
class CorpsFlagSelectPopup : public MiniFramePopupBase
{
public:
    // The free flags; at least one.
    std::vector<int> m_SelectableFlagIDList;
    // Called only if the player taps "OK".
    Handler<int> m_SelectCorpFlagCallBack;

private:
    void InitDefaults() override { SetPopupSize(760, 500); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void Select(int flagID);
    void OnOKBtnClick();

    int m_CurrCorpNum = -1;
};
