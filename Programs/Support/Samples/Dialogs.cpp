#include "Programs/Support/Samples.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"
#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"

using Samples::Sample;
using Samples::Show;

namespace
{
// ---- Samples of alerts, loading covers and toasts

std::vector<Sample> Alerts()
{
    using enum Message;
    static const GL::Lines COSTS = {{"ResourceIcon_Gold", 0.5f, "1,200"},
                                    {"ResourceIcon_Wood", 0.5f, "[FF3D3D]48,000[-] / 12,500"},
                                    {"CashIcon_Dia", 0.5f, 24}};
    const auto longText = []
    { return Text::Join(std::vector<std::string>(40, DisplayText(CantFoundResCodeMessage)), " "); };
    return {
        {"Popup/AlertPopup", [] { GL::Inst().ShowLackElementPopup(); }},
        {"Popup/AlertPopup.Confirm", [] { GL::Inst().ShowQuitConfirmPopup(); }},
        {"Popup/AlertPopup.Lines", [] { GL::Inst().ShowLackResourceConfirmPopup(); }},
        {"Popup/AlertPopup.Long", [=] { GL::Inst().ShowAlertPopup(CantFoundResCodeTitle, longText()); }},
        {"Popup/AlertPopup.Detail",
         [] { GL::Inst().ShowDetailConfirmPopup(LackElementTitle, LackElementMessagse, COSTS, {}); }},
        {"Popup/AlertPopup.DetailText",
         [] {
             GL::Inst().ShowDetailAlertPopup(LackElementTitle, LackElementMessagse, LackResourcesConfirmMessage, "",
                                             "");
         }},
        {"Popup/AlertPopup.Tip",
         [] { GL::Inst().ShowTipConfirmPopup(LackElementTitle, LackElementMessagse, COSTS, {}); }},
        {"Popup/AlertPopup.Resource",
         [] { GL::Inst().ShowResourceReqConfirmPopup(LackElementTitle, LackElementMessagse, COSTS[2], {}); }},
        {"Popup/AlertPopup.Banner",
         [] { GL::Inst().ShowBannerPopup(LackElementTitle, LackElementMessagse, "Battle_Win_Banner"); }},
    };
}

std::vector<Sample> CoversAndToasts()
{
    const auto tip = [] { return DisplayText(Message::SortHeroActionTipMessage); };
    return {
        {"Popup/LoadingPopup", [] { GL::Inst().ShowLoadingPopup(Caption::Notice_Loading); }},
        {"Popup/QLoadingPopup", [] { GL::Inst().ShowQLoadingPopup(), App().StepFor(2); }},
        {"Effect/InstantMessage", [=] { GL::Inst().ShowNewInstantMessage(tip()); }},
        {"Effect/InstantMessageEffect", [=] { GL::Inst().ShowInstantMessage(tip() + " " + tip()); }},
    };
}

// ---- Input and choice dialogs

template <class T>
T& AskForName()
{
    T& popup = Show<T>();
    popup.SetMinCharCount(2);
    popup.SetMaxCharCount(12);
    popup.SetInputTitle(DisplayText(Caption::RankGuildName));
    popup.SetMessageText(DisplayText(Message::InvalidInputFilterMessage));
    popup.SetDefaultValue("Azure Crane");
    return popup;
}

void AskForNewName()
{
    AskForName<InputPopup>().SetFilterText(Tuning().NameFilterText());
}

void AskWithIcon()
{
    IconTextInputPopup& popup = AskForName<IconTextInputPopup>();
    popup.SetPopupType(GLEnum::PopupType::GuildBlockUserPopup);
    popup.SetPopupTitle(Caption::GuildBlockUserRegister);
    popup.SetIconSpriteName("Icon_GuildUserBlock");
    popup.SetButtonIconSpriteName("Icon_GuildDiamond");
    popup.SetInputButtonString(Words(Caption::GuildBlockUserRegisterButton, 100));
}

void AskForCount(int waitSeconds)
{
    InputProgressPopup& popup = Show<InputProgressPopup>();
    popup.m_MaxValue = 30;
    popup.m_CurValue = 12;
    popup.m_UnitString = "%";
    popup.m_MessageText = DisplayText(Message::CanDeployHeroMessage);
    popup.m_SubMessageText = DisplayText(Message::LackElementMessagse);
    popup.m_ProgressLimitTime = TimeMgr().ServerTime().AddSeconds(waitSeconds);
}

void AskForOrder()
{
    using enum Caption;
    SelectBoxPopup& popup = Show<SelectBoxPopup>();
    popup.m_TipString = Message::SortHeroActionTipMessage;
    popup.m_CheckBoxItemList = {{"Icon_HeroRank", SortHeroRank, true},
                                {"Icon_HeroLv", SortHeroLevel},
                                {"Icon_UnitType", SortHeroType},
                                {"Icon_HeroReady", SortHeroRegion, false, false}};
    popup.m_SubCheckBoxItemList = {{"Icon_TerrTab1", HeroAllTerritory, true},
                                   {"Icon_HeroDeploy", HeroOrderWithTerrOrder}};
}

std::vector<Sample> Questions()
{
    using enum Message;
    return {
        {"Popup/InputPopup", AskForName<InputPopup>},
        {"Popup/InputPopup.NewName", AskForNewName, "veteran"},
        {"Popup/InputWithTipPopup",
         [] { AskForName<InputWithTipPopup>().SetTipText(DisplayText(CanDeployHeroMessage)); }},
        {"Popup/InputContentsPopup",
         [] { AskForName<InputContentsPopup>().SetDefaultValue(DisplayText(LackResourcesConfirmMessage)); }},
        {"Popup/IconTextInputPopup", AskWithIcon},
        {"Popup/InputProgressPopup", [] { AskForCount(0); }},
        {"Popup/InputProgressPopup.Waiting", [] { AskForCount(5000); }},
        {"Popup/SelectBoxPopup", AskForOrder},
    };
}

const Samples::List ALERTS(Alerts());
const Samples::List COVERS(CoversAndToasts());
const Samples::List QUESTIONS(Questions());
} // namespace
