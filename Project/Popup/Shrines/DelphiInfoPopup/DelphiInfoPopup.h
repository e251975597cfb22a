#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

struct PromotionData;

// The notice board of a shrine: the notice to its own kingdom, and the promotion that other kingdoms see for a while.
class DelphiInfoPopup : public BuildingInfoPopupBase
{
public:
    using Tab = GLEnum::DelphiInfoType;

    DelphiInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::DelphiInfoPopup, int(Tab::Count)) {}

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;

    void DrawNotice();
    void OnNoticeEditBtnClick();
    void SendNotice(const std::string& notice);

    const PromotionData& Promotion() const;
    void ReqShrineMessageInfo();
    void ShowPromoTab();
    void DrawPromotion();
    void OnPromoActionBtnClick();
    void OnPromoEditBtnClick();
    void StartPromotion(const std::string& message);
    void EditPromotion(const std::string& message);
    void ExtendPromotion();
    void CancelPromotion();
    // Returns the callback for a successful change: it redraws both tabs and shows the message.
    Handler<> Succeeding(Message toast);

    bool m_IsPromoDataLoad = false;
};
