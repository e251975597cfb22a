#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct FamilyInfoData;
struct FamilyLandData;

// How one member of the family stands towards the player.
class FamilyInfoPopup : public MiniFramePopupBase
{
public:
    // It asks for the details first, once for each record.
    static void Show(const Ptr<FamilyLandData>& member);

private:
    void InitDefaults() override { SetPopupSize(840, 490); }
    void SetCommonFrameUIData() override;

    Ptr<FamilyLandData> m_FamilyData;
    Ptr<FamilyInfoData> m_Info;
};
