#include "Project/Data/Event/EventData.h"

#include "Project/Data/Common/TableReading.h"
#include "Project/Global/Managers/Time/TimeManager.h"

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
    m_LoginTotalRewardDataDict = ReadStore<LoginTotalRewardData>(
        table, "LoginTotalRewardDataList", &LoginTotalRewardData::m_TotalLoginCount, "EventData::AddLoginTotalReward");
}

EventData::~EventData() = default;
