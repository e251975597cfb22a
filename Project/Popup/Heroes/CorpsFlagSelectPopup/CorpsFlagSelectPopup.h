#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class CorpsFlagSelectPopup : public MiniFramePopupBase
{
public:
    // The flags from which the player can choose. There must be at least one.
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
