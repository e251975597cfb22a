#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct FamilyInfoData;
struct FamilyLandData;

// Shows how much a member of the family likes the player, and the bonus that the player gets from this member.
class FamilyInfoPopup : public MiniFramePopupBase
{
public:
    // Opens the popup when the member's details are known. If `member` lacks them, they are requested first.
    static void Show(const Ptr<FamilyLandData>& member);

private:
    void InitDefaults() override { SetPopupSize(840, 490); }
    void SetCommonFrameUIData() override;

    Ptr<FamilyLandData> m_FamilyData;
    Ptr<FamilyInfoData> m_Info;
};
