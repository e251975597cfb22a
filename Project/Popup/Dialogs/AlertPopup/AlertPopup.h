#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"

struct HeroUnitData;

// Types with an even number have one button, those with an odd number have two.
NAMED_ENUM(AlertType, None = -1, Alert, Confirm, AlertExact, ConfirmExact, AlertTip, ConfirmTip, AlertWithHero,
           ConfirmWithHero, AlertResourceReq, ConfirmResourceReq, Banner);

// The standard dialog, opened through functions such as `GL::ShowAlertPopup`. The settings must be set before the
// dialog loads. The callback is called when the dialog is gone, with true only after OK.
class AlertPopup : public ScalablePopupBase
{
public:
    using AlertType = ::AlertType;
    enum class AutoConfirmType
    {
        None = -1,
        OK,
        Cancel
    };

    struct Settings
    {
        AlertType type = AlertType::Alert;
        std::string title;
        std::string message;
        std::string detail;
        std::string okCaption;
        std::string cancelCaption;
        std::optional<SpriteMessageData> line;
        std::vector<SpriteMessageData> lines;
        std::string bannerImageName;
        Ptr<HeroUnitData> hero;
        float autoConfirmSeconds = 0;
        AutoConfirmType autoConfirmType = AutoConfirmType::None;
    };

    void SetPopupType(AlertType type) { m_Settings.type = type; }
    void SetTitle(std::string text) { m_Settings.title = std::move(text); }
    void SetMessage(std::string text) { m_Settings.message = std::move(text); }
    void SetDetailMsgText(std::string text) { m_Settings.detail = std::move(text); }
    // If empty, the button has its standard caption.
    void SetOkBtnText(std::string text) { m_Settings.okCaption = std::move(text); }
    void SetCancelBtnText(std::string text) { m_Settings.cancelCaption = std::move(text); }
    void SetSpriteMsgData(SpriteMessageData line) { m_Settings.line = std::move(line); }
    void SetSpriteMsgDataList(std::vector<SpriteMessageData> lines) { m_Settings.lines = std::move(lines); }
    void SetHeroUnitData(Ptr<HeroUnitData> hero) { m_Settings.hero = std::move(hero); }
    void SetBannerImageName(std::string name) { m_Settings.bannerImageName = std::move(name); }
    // Whether a tap beside the popup closes it.
    void SetIsBGClick(bool closes) { m_isBGClick = closes; }
    // After this many seconds of game time, the button given by SetConfirmType is pressed automatically.
    void SetAutoConfirmSeconds(float seconds) { m_Settings.autoConfirmSeconds = seconds; }
    void SetConfirmType(AutoConfirmType type) { m_Settings.autoConfirmType = type; }
    void SetAlertPopupCallBack(Handler<bool> callBack) { m_AlertPopupCallBack = std::move(callBack); }

    void OnBtnOKClick() { Answer(true); }
    void OnBtnCancelClick() { Answer(false); }

    void DestroyPopup() override;
    bool IsScreen() const override { return false; }
    bool RisesAboveFade() const override { return true; }

protected:
    void InitScripts() override;
    void OnBGClick() override;

private:
    void Answer(bool ok);

    Settings m_Settings;
    bool m_isBGClick = true;
    Handler<bool> m_AlertPopupCallBack;
    bool m_BtnOKClicked = false;
};
