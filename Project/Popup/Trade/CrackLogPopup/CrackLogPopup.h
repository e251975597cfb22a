#pragma once

#include "Project/Network/Http/Protocol/Territory.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

// Tells, once after each earthquake, which holdings it moved and how far.
class CrackLogPopup : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    std::vector<TerritoryCrackListCBData::TerritoryCrackData> m_TerritoryCrackDataList;

private:
    void InitScripts() override;
    void SetUpLog(SceneObject& page) const;
    void OnCloseBtnClick();
};
