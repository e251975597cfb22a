#pragma once
// The event table: events, seasons that last a week, and rewards for a player's total number of logins.

#include "Engine/Core/DateTime.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Common/Record.h"

struct EventData
{
    struct Event
    {
        explicit Event(const TableRow& row);

        std::string Title() const { return FormatText(m_TitleFmID); }
        std::string Description() const { return FormatText(m_DescriptionFmID); }

        int m_EventID = 0;
        GLEnum::EventType m_EventType{};
        GLEnum::MarketType m_MarketType{}; // the app store that has this event; `None` if all stores have it
        GLEnum::ShopItemType m_HideShopItemType{};
        int64_t m_TitleFmID = 0;
        int64_t m_DescriptionFmID = 0;
        std::string m_ProfileSpriteName;
        std::string m_IconSpriteName;
        std::string m_URLScheme;
        int64_t m_DurationTime = 0; // seconds; 0 for an event that never ends
        DateTime m_StartTime;
    };

    struct Weekly
    {
        explicit Weekly(const TableRow& row);

        std::string Title() const { return FormatText(m_TitleFmID); }
        bool IsProgress() const { return m_ProgressFlag == 1; }

        int m_WeeklyID = 0;
        GLEnum::EventSeasonType m_SeasonType{};
        int64_t m_TitleFmID = 0;
        std::string m_ProfileSpriteName;
        std::string m_IconSpriteName;
        int m_ProgressFlag = 0;
        std::vector<int> m_WeeklyEventIDList;
    };

    struct WeeklyEvent
    {
        explicit WeeklyEvent(const TableRow& row);

        std::string Title() const { return FormatText(m_TitleFmID); }
        std::string Description() const { return FormatText(m_DescriptionFmID); }

        int m_WeeklyEventID = 0;
        int64_t m_TitleFmID = 0;
        int64_t m_DescriptionFmID = 0;
        std::string m_ProfileSpriteName;
    };

    struct LoginTotalRewardData : CommonRewardBase
    {
        explicit LoginTotalRewardData(const TableRow& row);

        int m_TotalLoginCount = 0;
    };

    explicit EventData(const TableRow& table);
    ~EventData();

    // The current and coming events for this player.
    std::vector<Ptr<Event>> GetEventDataList() const;
    std::vector<Ptr<Weekly>> GetWeeklyDataList() const { return m_WeeklyDataDict.Values(); }
    Ptr<WeeklyEvent> GetWeeklyEventData(int eventID) const { return m_WeeklyEventDataDict.Get(eventID); }

    // These two functions return the IDs and the icons of all `Weekly` records that are in progress.
    std::vector<int> GetActiveWeeklyEventIDList() const;
    std::vector<std::string> GetActiveWeeklyEventIconName() const;
    // Spring if no `Weekly` is in progress.
    GLEnum::EventSeasonType GetActiveWeeklyEventSeasonType() const;

    // The rewards on one page of the attendance book. `startIndex` is the number of logins that earns the page's
    // first reward.
    std::vector<Ptr<LoginTotalRewardData>> GetLoginTotalRewardDataList(int startIndex) const;
    Ptr<LoginTotalRewardData> GetLoginTotalRewardData(int rewardIndex) const
    {
        return m_LoginTotalRewardDataDict.Get(rewardIndex);
    }

    Store<int, Event> m_EventDataDict;
    Store<int, Weekly> m_WeeklyDataDict;
    Store<int, WeeklyEvent> m_WeeklyEventDataDict;
    Store<int, LoginTotalRewardData> m_LoginTotalRewardDataDict;
};
