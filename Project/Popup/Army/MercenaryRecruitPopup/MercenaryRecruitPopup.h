#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class TerritoryData;
struct KingdomLandData;

// The mercenaries of a village that the player holds. They join its garrison, and the current holding pays.
class MercenaryRecruitPopup : public TabbedFramePopupBase
{
public:
    Ptr<KingdomLandData> m_KingdomLandData;
    // The record that carries the village's units.
    Ptr<TerritoryData> m_CorpsTerritoryData;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
