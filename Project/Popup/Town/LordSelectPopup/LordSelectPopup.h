#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class CastleHeroItemUI;
class PlainListUI;

// The lord of the current holding, over those who could take his place.
class LordSelectPopup : public Main2FramePopupBase
{
private:
    void SetCommonFrameUIData() override;
    void SetUpRow(CastleHeroItemUI& row);
    void SetUIData();
    void UpdateHireLordHero();

    Ref<PlainListUI> m_List;
    Ref<CastleHeroItemUI> m_LordRow;
    std::shared_ptr<bool> m_ShowsMilitary = std::make_shared<bool>();
};
