#pragma once
// The client of the cross-promotion service, which names other games to advertise. It is a component of whoever uses
// it.

#include "Engine/Scene/Component.h"

#include <optional>

struct PinwheelAdItem
{
    std::string AppName;
    std::string AppKey;
    // At the service's icon address.
    std::string IconName;
    std::string Description;

    bool operator==(const PinwheelAdItem&) const = default;
};

// Failures reach the log only. A call is ignored while another of its kind is under way.
class IPinwheelManager : public Component
{
public:
    using AdList = std::vector<PinwheelAdItem>;

    // Reports that this device has started the game.
    virtual void GameStart(Handler<> callBack) = 0;
    // Empty unless the last such report has succeeded.
    virtual void GetAdList(Handler<const AdList&> callBack) = 0;
};

class AndroidPinwheelManager : public IPinwheelManager
{
public:
    // The service's pages. This client asks only the first two.
    static constexpr std::string_view PAGE_GAMESTART = "GameStart.aspx";
    static constexpr std::string_view PAGE_GETLIST = "GetList.aspx";
    static constexpr std::string_view PAGE_CLICK = "Click.aspx";
    static constexpr std::string_view PAGE_REWARD = "RewardCheck.aspx";

    // The address of its icon; empty in a build without the service.
    static std::string IconUrl(const PinwheelAdItem& item);

    void GameStart(Handler<> callBack) override;
    void GetAdList(Handler<const AdList&> callBack) override;

private:
    // What follows a reply's result code; none when the exchange has failed, or the service has refused.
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
