// The attendance book: rewards for visiting the game. Only the first visit of a day counts. The gifts are sent by mail.

#include "Engine/Data/JsonRecord.h"
#include "LocalServer/Acts/Tidings.h"
#include "LocalServer/CodeTables.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"
#include "Project/Network/Http/Protocol/Session.h"

namespace LocalServer
{
namespace
{
struct AttendanceBook
{
    explicit AttendanceBook(CodeTables& tables) : rowRewards(ReadData("Data/Attendance.json")["DailyRewardList"])
    {
        for (const Json& row : tables.Reply(EVENT_CODE_DATA).GetList("LoginTotalRewardDataList"))
            gifts.emplace(row.GetInt("TotalLoginCount"), FromJson<Reward>(row));
        daysForReward = rowRewards.Items().empty() ? 0 : rowRewards.Items()[0].GetInt("DailyLoginCount");
        if (daysForReward < 1 || gifts.empty())
            throw JsonError("the attendance needs gifts, and a reward after some days");
    }

    // The gift for each visit. The key is the number of the visit, from 1. After the last gift, the first one follows
    // again.
    std::map<int, Reward> gifts;
    // The extra rewards for visits on `daysForReward` days in a row.
    Json rowRewards;
    int daysForReward = 0;
};

// Counts the first visit of a day. Returns false for any later one.
bool CountVisit(Attendance& visits, DateTime now, int daysForReward)
{
    if (now.Date() <= visits.LastReward.Date())
        return false;
    visits.DaysInARow = visits.LastReward.AddDays(1).IsSameDay(now) ? visits.DaysInARow % daysForReward + 1 : 1;
    ++visits.Days;
    visits.LastReward = now;
    return true;
}

void Attend(Turn& turn)
{
    using Result = LoginEventInfoCBData;
    const AttendanceBook& book = turn.book.Chapter<AttendanceBook>();
    Attendance& visits = turn.lord.Attendance;
    const bool isFirst = CountVisit(visits, turn.now, book.daysForReward);
    const int today = (visits.Days - 1) % int(book.gifts.size()) + 1;
    if (isFirst)
        SendGift(turn, Says::AttendanceGiftTitle, Get(book.gifts, today), MessageImageType::DailyReward);
    if (isFirst && visits.DaysInARow == book.daysForReward)
        for (const Json& reward : book.rowRewards.Items())
            SendGift(turn, Says::LoyaltyGiftTitle, FromJson<Reward>(reward), MessageImageType::DailyReward);

    const int daysOnAPage = std::max(turn.book.manage.GetInt("TotalLoginRewardListCount"), 1);
    turn.reply = Json::Object({{"InfoResCode", isFirst ? Result::LOGIN_EVENT_REWARD : Result::LOGIN_EVENT_ALREADY},
                               {"StartIndex", today - (today - 1) % daysOnAPage},
                               {"CurrentIndex", today},
                               {"NextIndex", today % int(book.gifts.size()) + 1},
                               {"LoginRewardTime", TimeText(visits.LastReward)},
                               {"TotalLoginCount", visits.Days},
                               {"DailyLoginCount", visits.DaysInARow},
                               {"DailyRewardList", book.rowRewards}});
}

const Rules RULES = {{LOGIN_EVENT_INFO, Attend}};
} // namespace
} // namespace LocalServer
