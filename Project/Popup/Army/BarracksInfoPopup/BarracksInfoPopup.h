#pragma once

#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

// Of every building that drills: its state, and on the second tab its units.
class BarracksInfoPopup : public BuildingInfoPopupBase
{
public:
    BarracksInfoPopup();

private:
    class ContentsUI;

    void InitScripts() override;
    void OnTabShown(int tabIndex) override;

    Ref<ContentsUI> m_ContentsUI;
};
