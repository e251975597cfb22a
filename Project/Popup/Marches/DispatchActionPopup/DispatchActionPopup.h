#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct ActionData;
struct DispatchHeroData;
struct DispatchedHeroCaptureCBData;
struct DispatchedHeroCaptureInfoCBData;

// Shows heroes whom another lord has sent to support the player. The player can send them back, or try to capture them.
// The caller sets one of the two records, and can use SetDestroyCallBack to learn when the popup has closed.
class DispatchActionPopup : public Mini2FramePopupBase
{
public:
    // Set if the heroes are still on their way.
    Ptr<ActionData> m_ActionData;
    // Set if the heroes are at the current holding.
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
