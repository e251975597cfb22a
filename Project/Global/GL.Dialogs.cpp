#include "Project/Global/GL.h"
#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Dialogs/AlertPopup/AlertPopup.h"

namespace
{
void SetDetails(AlertPopup& dialog, std::string detail, std::string okCaption, std::string cancelCaption)
{
    dialog.SetDetailMsgText(std::move(detail));
    dialog.SetOkBtnText(std::move(okCaption));
    dialog.SetCancelBtnText(std::move(cancelCaption));
}

GL::CallBack ShopOnYes(GLEnum::ShopItemTabType tab)
{
    return [tab](bool ok)
    {
        if (ok)
            GL::Inst().OnScreenAsked.Raise({.screen = InAppLink::Screen::Shop, .tab = tab});
    };
}
} // namespace

Ref<AlertPopup> GL::OpenDialog(AlertType type, DisplayText title, DisplayText message, CallBack callBack)
{
    const Ref<AlertPopup> dialog = PopupMgr().ShowPopup<AlertPopup>();
    dialog->SetPopupType(type);
    dialog->SetTitle(std::move(title));
    dialog->SetMessage(std::move(message));
    dialog->SetAlertPopupCallBack(std::move(callBack));
    return dialog;
}

// ---- Alerts and confirmations

void GL::ShowAlertPopup(AlertType type, DisplayText title, DisplayText message, CallBack callBack, bool isBGClick)
{
    OpenDialog(type, title, message, callBack)->SetIsBGClick(isBGClick);
}

void GL::ShowAlertPopup(DisplayText title, DisplayText message, CallBack callBack, bool isBGClick)
{
    ShowAlertPopup(AlertType::Alert, title, message, callBack, isBGClick);
}

void GL::ShowAlertPopup(DisplayText title, DisplayText message, int resCode, CallBack callBack)
{
    ShowAlertPopup(title, message + (IsTestServer() ? Format("({0})", resCode) : ""), callBack);
}

void GL::ShowConfirmPopup(DisplayText title, DisplayText message, CallBack callBack)
{
    OpenDialog(AlertType::Confirm, title, message, callBack);
}

// ---- Dialogs with extra texts, a hero or a picture

void GL::ShowResourceReqConfirmPopup(AlertType type, DisplayText title, DisplayText subTitle, DisplayText detailMsg,
                                     DisplayText okBtnMsg, DisplayText cancelBtnMsg, const SpriteMessageData& line,
                                     CallBack callBack)
{
    const Ref<AlertPopup> dialog = OpenDialog(type, title, subTitle, callBack);
    SetDetails(*dialog, detailMsg, okBtnMsg, cancelBtnMsg);
    dialog->SetSpriteMsgData(line);
}

void GL::ShowResourceReqConfirmPopup(DisplayText title, DisplayText subTitle, const SpriteMessageData& line,
                                     CallBack callBack)
{
    ShowResourceReqConfirmPopup(AlertType::ConfirmResourceReq, title, subTitle, {}, {}, {}, line, callBack);
}

void GL::ShowDetailAlertPopup(AlertType type, DisplayText title, DisplayText subTitle, DisplayText detailMsg,
                              DisplayText okBtnMsg, DisplayText cancelBtnMsg, const Lines& lines, CallBack callBack)
{
    const Ref<AlertPopup> dialog = OpenDialog(type, title, subTitle, callBack);
    SetDetails(*dialog, detailMsg, okBtnMsg, cancelBtnMsg);
    dialog->SetSpriteMsgDataList(lines);
}

void GL::ShowDetailAlertPopup(DisplayText title, DisplayText subTitle, DisplayText detailMsg, DisplayText okBtnMsg,
                              DisplayText cancelBtnMsg)
{
    ShowDetailAlertPopup(AlertType::AlertExact, title, subTitle, detailMsg, okBtnMsg, cancelBtnMsg, {}, {});
}

void GL::ShowDetailConfirmPopup(DisplayText title, DisplayText subTitle, DisplayText detailMsg, DisplayText okBtnMsg,
                                DisplayText cancelBtnMsg, CallBack callBack)
{
    ShowDetailAlertPopup(AlertType::ConfirmExact, title, subTitle, detailMsg, okBtnMsg, cancelBtnMsg, {}, callBack);
}

void GL::ShowDetailConfirmPopup(DisplayText title, DisplayText subTitle, const Lines& lines, CallBack callBack)
{
    ShowDetailAlertPopup(AlertType::ConfirmExact, title, subTitle, {}, {}, {}, lines, callBack);
}

void GL::ShowTipAlertPopup(AlertType type, DisplayText title, DisplayText tip, DisplayText detailMsg,
                           DisplayText okBtnMsg, DisplayText cancelBtnMsg, const Lines& lines, CallBack callBack)
{
    ShowDetailAlertPopup(type, title, tip, detailMsg, okBtnMsg, cancelBtnMsg, lines, callBack);
}

void GL::ShowTipConfirmPopup(DisplayText title, DisplayText tip, const Lines& lines, CallBack callBack)
{
    ShowTipAlertPopup(AlertType::ConfirmTip, title, tip, {}, {}, {}, lines, callBack);
}

void GL::ShowAlertWithHeroPopup(DisplayText title, DisplayText message, Ptr<HeroUnitData> heroData, CallBack callBack)
{
    OpenDialog(AlertType::AlertWithHero, title, message, callBack)->SetHeroUnitData(std::move(heroData));
}

void GL::ShowConfirmWithHeroPopup(DisplayText title, DisplayText message, Ptr<HeroUnitData> heroData, CallBack callBack)
{
    OpenDialog(AlertType::ConfirmWithHero, title, message, callBack)->SetHeroUnitData(std::move(heroData));
}

void GL::ShowBannerPopup(DisplayText title, DisplayText message, std::string bannerImageName, CallBack callBack)
{
    OpenDialog(AlertType::Banner, title, message, callBack)->SetBannerImageName(std::move(bannerImageName));
}

// ---- Dialogs for common cases, such as too few diamonds

void GL::ShowOverOneMonthConfirmPopup(const std::string& subTitle, CallBack callBack)
{
    ShowConfirmPopup(Message::OverOneMonthWarningTitle, Words(Message::OverOneMonthWarningMesaage, subTitle), callBack);
}

void GL::ShowLackDiamondConfirmPopup()
{
    ShowConfirmPopup(Message::LackDiamondConfirmTitle, Message::LackDiamondConfirmMessage,
                     ShopOnYes(GLEnum::ShopItemTabType::Cash));
}

void GL::ShowLackResourceConfirmPopup()
{
    ShowConfirmPopup(Message::LackResourcesConfirmTitle, Message::LackResourcesConfirmMessage,
                     [](bool ok)
                     {
                         if (ok && SceneMgr().CurrScene())
                             SceneMgr().CurrScene()->ShowMarketInfoPopup();
                     });
}

void GL::ShowLackElementPopup()
{
    ShowAlertPopup(Message::LackElementTitle, Message::LackElementMessagse);
}

void GL::ShowExceedLineCountConfirmPopup(Message title, Message message)
{
    ShowConfirmPopup(title, message, ShopOnYes(GLEnum::ShopItemTabType::Buff));
}

void GL::ShowImmediateTaskConfirmPopup(int64_t remainingSeconds, CallBack callBack)
{
    ShowImmediateTaskConfirmPopup(remainingSeconds, 0, callBack);
}

void GL::ShowImmediateTaskConfirmPopup(int64_t remainingSeconds, int64_t discountDia, CallBack callBack)
{
    ShowImmediateTaskConfirmPopup(Message::ImmediateTaskConfirmTitle, Message::ImmediateTastConfirmMessage,
                                  remainingSeconds, discountDia, callBack);
}

void GL::ShowImmediateTaskConfirmPopup(Message title, Message message, int64_t remainingSeconds, CallBack callBack)
{
    ShowImmediateTaskConfirmPopup(title, message, remainingSeconds, 0, callBack);
}

void GL::ShowImmediateTaskConfirmPopup(Message title, Message message, int64_t remainingSeconds, int64_t discountDia,
                                       CallBack callBack)
{
    const int64_t price = Tuning().GetRequiredDiaCount(remainingSeconds);
    ShowConfirmPopup(title, Words(message, std::max<int64_t>(0, price - discountDia)), callBack);
}

void GL::ShowTechLackAlertPopup(Message title, Message message, GLEnum::BuffEffectType effectType, CallBack callBack)
{
    std::vector<std::string> names;
    for (const Ptr<TechnologyData>& tech : DM::Inst().GetTechList(effectType))
        names.push_back(tech->Name());
    ShowAlertPopup(title, Words(message, Text::Join(names, ",")), callBack);
}

void GL::ShowQuitConfirmPopup()
{
    ShowConfirmPopup(Message::QuitGameConfirmTitle, Message::QuitGameConfirmMessage,
                     [](bool quit)
                     {
                         if (quit)
                             ApplicationExit();
                     });
}

void GL::ShowNoResCodeAlertPopup(CallBack callBack)
{
    ShowAlertPopup(Message::CantFoundResCodeTitle, Message::CantFoundResCodeMessage, callBack);
}

void GL::ShowUnderConstPopup(const std::string& keyword)
{
    ShowAlertPopup("개발 중", Format("[{0}] 기능 개발 중입니다.", keyword));
}
