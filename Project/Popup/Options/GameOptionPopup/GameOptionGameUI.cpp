#include "Project/Popup/Options/GameOptionPopup/GameOptionGameUI.h"

#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Global/Build.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/View.h"

namespace
{
void ApplySound()
{
    SoundMgr().UpdateSoundState();
}
void ApplyChat()
{
    ChattingMgr().UpdateChattingStateFromConfig();
}
void ApplyVibration()
{
    GL::Inst().SetVibrateOn(Config().VibrateOn());
}

struct Switch
{
    const char* row;
    decltype(&ConfigData::BGMOn) setting;
    void (*apply)() = nullptr;
};

constexpr Switch SWITCHES[] = {
    {"BGM", &ConfigData::BGMOn, ApplySound},
    {"EFM", &ConfigData::EFMOn, ApplySound},
    {"Voice", &ConfigData::VoiceEffectOn},
    {"ChatCommon", &ConfigData::ChatCommonOn, ApplyChat},
    {"ChatKingdom", &ConfigData::ChatKingdomOn, ApplyChat},
    {"ChatGuild", &ConfigData::ChatGuildOn, ApplyChat},
    {"ChatCountry", &ConfigData::ChatCountryOn, ApplyChat},
    {"NotifyAlarm", &ConfigData::NotifyAlarmOn},
    {"NotifySound", &ConfigData::NotifySoundOn},
    {"NotifyVibrate", &ConfigData::NotifyVibrateOn},
    {"Touch", &ConfigData::TouchEffectOn},
    {"Vibrate", &ConfigData::VibrateOn, ApplyVibration},
    {"Scene", &ConfigData::SceneEffectOn},
};

constexpr std::pair<const char*, int> FRAME_RATES[] = {{"FrameHigh", GLConst::TARGET_FRAME_RATE_HIGH},
                                                       {"FrameMid", GLConst::TARGET_FRAME_RATE_MID},
                                                       {"FrameLow", GLConst::TARGET_FRAME_RATE_LOW}};

void Flip(const Switch& option)
{
    const auto& setting = Config().*option.setting;
    setting.Set(!setting());
    if (option.apply)
        option.apply();
}

void SetFrameRate(int rate)
{
    Config().FrameRate.Set(rate);
    GL::SetFrameRate(rate);
}
} // namespace

void GameOptionGameUI::OnCreate()
{
    for (const Switch& option : SWITCHES)
        Bind(option.row, [&option] { Flip(option); });
    for (const auto& choice : FRAME_RATES)
        Bind(choice.first, [&choice] { SetFrameRate(choice.second); });
    if (!NotifyMgr().IsNotifySupport())
        Bind("NotifyAlarm", []
             { GL::Inst().ShowAlertPopup(Message::OptAlarmSupportAlertTitle, Message::OptAlarmSupportAlertMessage); });
    View(Node()).SetText("VersionLabel", Build::ClientVersionForUI());
    SoundMgr().Toggled.Add(HANDLER(SetUpdateUIData));
    SetUpdateUIData();
}

void GameOptionGameUI::Bind(std::string_view row, Handler<> change)
{
    View(Node()).OnTap(row, {this, [this, change]
                             {
                                 change();
                                 SetUpdateUIData();
                             }});
}

void GameOptionGameUI::SetUpdateUIData()
{
    const View view(Node());
    for (const Switch& option : SWITCHES)
        view.At(option.row).Show("Tick", (Config().*option.setting)());
    for (const auto& [row, rate] : FRAME_RATES)
        view.At(row).Show("Tick", Config().FrameRate() == rate);

    const INotificationManager& device = NotifyMgr();
    const bool notifies = device.IsNotifySupport() && Config().NotifyAlarmOn();
    view.Show("NotifyAlarm/CheckBox", device.IsNotifySupport());
    view.Show("NotifyAlarm/BlockSprite", !device.IsNotifySupport());
    view.Show("NotifySound", notifies && device.IsSoundSupport());
    view.Show("NotifyVibrate", notifies && device.IsVibrateSupport());
}
