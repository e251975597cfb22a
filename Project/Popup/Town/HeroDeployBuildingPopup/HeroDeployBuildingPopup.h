#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct BuildingData;
struct TerritoryHeroData;

// Puts a hero to work in a building of the current holding, or releases the one who is there.
class HeroDeployBuildingPopup : public Main3FramePopupBase
{
public:
    Ptr<BuildingData> m_BuildingData;

private:
    void SetCommonFrameUIData() override;
    void ShowHeroes();
    void OnSelect(const Ptr<TerritoryHeroData>& hero);
    void OnRelease();

    Ref<PlainListUI> m_List;
};
