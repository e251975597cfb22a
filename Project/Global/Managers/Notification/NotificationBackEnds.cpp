// The notification managers for the different phones. NotifyMgr() chooses one of them.

#include "Engine/Device/DeviceFacts.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Notification/CommonNotificationManager.h"

namespace
{
class AndroidNotificationManager : public CommonNotificationManager
{
public:
    bool IsNotifySupport() const override { return Build::GetAndroidSDKVer() > 10; }
    bool IsSoundSupport() const override { return true; }
    bool IsVibrateSupport() const override { return true; }

    void InitNotifyData() override
    {
        CommonNotificationManager::InitNotifyData();
        Service().SetAppActive(true);
    }

private:
    void OnPause(bool paused) override { Service().SetAppActive(!paused); }

    void SendNotify(Notifications::Message message) override
    {
        message.lights = true;
        message.icon = "notify_icon_small";
        message.color = 0x128ECE;
        CommonNotificationManager::SendNotify(std::move(message));
    }
};

class IOSNotificationManager : public CommonNotificationManager
{
public:
    bool IsNotifySupport() const override { return true; }
    bool IsSoundSupport() const override { return true; }
    bool IsVibrateSupport() const override { return false; }

private:
    void RemoveAllNotify() override { Service().CancelAll(); }
};

struct DummyNotificationManager : INotificationManager
{
    using Type = GLEnum::CompleteType;

    bool IsNotifySupport() const override { return false; }
    bool IsSoundSupport() const override { return false; }
    bool IsVibrateSupport() const override { return false; }
    void InitNotifyData() override {}
    void ClearNotifyData() override {}
    void UpdateNotifySetting() override {}
    void SetActionTime(Type, int, const std::string&, DateTime, int64_t) override {}
    void SetActionTime(Type, int, const std::string&, const std::string&) override {}
    void ResetActionTime(DateTime, int64_t, Type, int, const std::string&, const std::string&) override {}
    void RemoveActionTime(Type, DateTime, int64_t) override {}
    void EmptyNotifyData(Type) override {}
};
} // namespace

INotificationManager& NotifyMgr()
{
    if (!App().Single<Notifications>().IsSupported())
        return App().Single<DummyNotificationManager>();
    if (Build::Platform() == Platform::IPhone)
        return Manager<IOSNotificationManager>();
    return Manager<AndroidNotificationManager>();
}
