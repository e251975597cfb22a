#pragma once
// The client of the cross-promotion service, which returns a list of other games to advertise. The object that uses the
// client adds it as a component.

#include "Engine/Scene/Component.h"

#include <optional>

struct PinwheelAdItem
{
    std::string AppName;
    std::string AppKey;
    // The icon's file name, not its full address.
    std::string IconName;
    std::string Description;

    bool operator==(const PinwheelAdItem&) const = default;
};

// Fetches a list of other games to advertise.
class IPinwheelManager : public Component
{
public:
    using AdList = std::vector<PinwheelAdItem>;

    // Reports that this device has started the game.
    virtual void GameStart(Handler<> callBack) = 0;
    // The list is empty unless the last `GameStart` has succeeded.
    virtual void GetAdList(Handler<const AdList&> callBack) = 0;
};

// A call is ignored, without an answer, while the same call is still under way.
class AndroidPinwheelManager : public IPinwheelManager
{
public:
    // The service's pages. This client uses only the first two.
    static constexpr std::string_view PAGE_GAMESTART = "GameStart.aspx";
    static constexpr std::string_view PAGE_GETLIST = "GetList.aspx";
    static constexpr std::string_view PAGE_CLICK = "Click.aspx";
    static constexpr std::string_view PAGE_REWARD = "RewardCheck.aspx";

    // The address of the item's icon. Empty in a build without the service.
    static std::string IconUrl(const PinwheelAdItem& item);

    void GameStart(Handler<> callBack) override;
    void GetAdList(Handler<const AdList&> callBack) override;

private:
    // The fields of a reply, without its result code. After a failure, std::nullopt.
    using Fields = std::optional<std::vector<std::string>>;

    static void StartWebRequest(std::string_view page, Handler<const Fields&> done);

    bool m_IsGameStartSucceeded = false;
    bool m_IsReportingStart = false;
    bool m_IsFetchingList = false;
};

// Answers after a moment, without asking the service.
class DummyPinwheelManager : public IPinwheelManager
{
public:
    void GameStart(Handler<> callBack) override;
    void GetAdList(Handler<const AdList&> callBack) override;
};
