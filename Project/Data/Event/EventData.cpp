/*
 * Builds the event stores from the table and picks out what applies now. The two kinds of activity
 * are decided differently: an event is filtered by store, holding and server clock on each call,
 * while a week counts as running purely by its progress flag. The weekly getters share
 * WeeksInProgress, so their answers agree with each other.
 */
#include "Project/Data/Event/EventData.h"

#include "Project/Data/Common/TableReading.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
bool IsForThisPlayer(const EventData::Event& event)
{
    // An event tied to one store is shown only in the client built for that store.
    if (event.m_MarketType != MarketType::None && event.m_MarketType != Build::ClientMarket())
        return false;
    const Ptr<TerritoryData> holding = CurrTerritory();
    const ShopItemType advertised = event.m_HideShopItemType;
    // An event that advertises a shop item disappears once the current holding is using that item
    // or hides it. Without a holding there is nothing to check, so the event stays.
    return !holding || advertised == ShopItemType::None ||
           !(holding->IsItemUsing(advertised) || holding->IsHideItem(advertised));
}

bool IsOver(const EventData::Event& event)
{
    TimeManager& clock = TimeMgr();
    const double length = double(event.m_DurationTime);
    // A length of 0 ends the test here, so an endless event is never over. Otherwise the remaining
    // time must have run out and the completion time must have been reached; completion at exactly
    // the server time counts as over.
    return length != 0 && clock.GetEventRemainTime(event.m_StartTime, length).TotalSeconds() <= 0 &&
           clock.GetEventCompleteTime(event.m_StartTime, length) <= clock.ServerTime();
}

std::vector<Ptr<EventData::Weekly>> WeeksInProgress(const EventData& events)
{
    return Where(events.m_WeeklyDataDict, std::mem_fn(&EventData::Weekly::IsProgress));
}
} // namespace

EventData::Event::Event(const TableRow& row)
{
    READ_FIELDS(row, m_EventID, m_EventType, m_MarketType, m_HideShopItemType, m_TitleFmID, m_DescriptionFmID,
                m_ProfileSpriteName, m_IconSpriteName, m_URLScheme, m_DurationTime);
    m_StartTime = TimeManager::ParseExact(row.Text("StartTime"));
}

EventData::Weekly::Weekly(const TableRow& row)
{
    READ_FIELDS(row, m_WeeklyID, m_SeasonType, m_TitleFmID, m_ProfileSpriteName, m_IconSpriteName, m_ProgressFlag);
    m_WeeklyEventIDList = row.Ints("WeeklyEventIDList");
}

EventData::WeeklyEvent::WeeklyEvent(const TableRow& row)
{
    READ_FIELDS(row, m_WeeklyEventID, m_TitleFmID, m_DescriptionFmID, m_ProfileSpriteName);
}

EventData::LoginTotalRewardData::LoginTotalRewardData(const TableRow& row) : CommonRewardBase(row)
{
    READ_FIELDS(row, m_TotalLoginCount);
}

EventData::EventData(const TableRow& table)
{
    m_EventDataDict = ReadStore<Event>(table, "EventDataList", &Event::m_EventID, "EventData::AddEvent");
    m_WeeklyDataDict = ReadStore<Weekly>(table, "WeeklyDataList", &Weekly::m_WeeklyID, "EventData::AddWeekly");
    m_WeeklyEventDataDict = ReadStore<WeeklyEvent>(table, "WeeklyEventDataList", &WeeklyEvent::m_WeeklyEventID,
                                                   "EventData::AddWeeklyEvent");
    // Keyed by the login count that earns the reward, which is why rewards are looked up by number
    // of logins.
    m_LoginTotalRewardDataDict = ReadStore<LoginTotalRewardData>(
        table, "LoginTotalRewardDataList", &LoginTotalRewardData::m_TotalLoginCount, "EventData::AddLoginTotalReward");
}

EventData::~EventData() = default;

std::vector<Ptr<EventData::Event>> EventData::GetEventDataList() const
{
    return Where(m_EventDataDict, [](const Event& event) { return IsForThisPlayer(event) && !IsOver(event); });
}

std::vector<int> EventData::GetActiveWeeklyEventIDList() const
{
    std::vector<int> ids;
    // These are the IDs of the weeks themselves, not the entries of their m_WeeklyEventIDList.
    for (const Ptr<Weekly>& week : WeeksInProgress(*this))
        ids.push_back(week->m_WeeklyID);
    return ids;
}

std::vector<std::string> EventData::GetActiveWeeklyEventIconName() const
{
    const std::vector<Ptr<Weekly>> weeks = WeeksInProgress(*this);
    std::vector<std::string> icons;
    for (const Ptr<Weekly>& week : weeks)
        icons.push_back(week->m_IconSpriteName);
    // Only the last two weeks are compared. IDs 1 and 2 differ by 1 and keep their order; IDs 1
    // and 4 differ by 3, so the icon of 4 comes first. The size check also keeps the index from
    // wrapping below zero.
    if (weeks.size() > 1 && int64_t(weeks.back()->m_WeeklyID) - weeks[weeks.size() - 2]->m_WeeklyID != 1)
        std::ranges::reverse(icons);
    return icons;
}

EventSeasonType EventData::GetActiveWeeklyEventSeasonType() const
{
    const std::vector<Ptr<Weekly>> weeks = WeeksInProgress(*this);
    return weeks.empty() ? EventSeasonType::Spring : weeks.front()->m_SeasonType;
}

std::vector<Ptr<EventData::LoginTotalRewardData>> EventData::GetLoginTotalRewardDataList(int startIndex) const
{
    // The page is a half-open range: a start of 8 with a count of 7 covers logins 8 to 14. The sum
    // is 64-bit so that a large start can't overflow.
    const int64_t end = int64_t(startIndex) + Tuning().m_TotalLoginRewardListCount;
    auto rewards = Where(m_LoginTotalRewardDataDict, [&](const LoginTotalRewardData& reward)
                         { return reward.m_TotalLoginCount >= startIndex && reward.m_TotalLoginCount < end; });
    std::ranges::sort(rewards, {}, &LoginTotalRewardData::m_TotalLoginCount);
    return rewards;
}
