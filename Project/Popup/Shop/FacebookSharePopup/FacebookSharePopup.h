#pragma once

#include "Project/Data/Shop/FacebookShareOffer.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

class View;
struct FBShareResult;

// Celebrates a great moment of the game, and offers a reward for sharing it. DM::FacebookShare opens the popup.
class FacebookSharePopup : public ScalablePopupBase
{
public:
    void SetFacebookSharePopupCallBack(Handler<> callBack) { SetDestroyCallBack(std::move(callBack)); }

    FacebookShareOffer m_Offer;

private:
    void InitScripts() override;
    void OnShowingEnd() override;
    void ShowMoment(const View& view) const;
    void ShowHiredHero(const View& view) const;
    void OnShareBtnClick();
    void FacebookShareCallBack(const FBShareResult& result);
};
