#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ActionData;
struct DispatchHeroData;
struct DispatchedHeroCaptureCBData;
struct DispatchedHeroCaptureInfoCBData;

// Another lord's supporters: the player sends them back, or tries to capture them. The opener sets one of the two
// records, and hears of the end through SetDestroyCallBack.
class DispatchActionPopup : public Mini2FramePopupBase
{
public:
    // They are still on their way.
    Ptr<ActionData> m_ActionData;
    // They stay at the current holding.
    Ptr<DispatchHeroData> m_DispatchHeroData;

private:
    void InitDefaults() override { SetPopupSize(700, 480); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    std::vector<int64_t> GuestIDs() const;
    int64_t ActionID() const;
    void SendBack();
    void OnCaptureBtnClick();
    void OfferCapture(const DispatchedHeroCaptureInfoCBData& odds);
    void Capture();
    void OnCaptureEnded(const DispatchedHeroCaptureCBData& result);
};
