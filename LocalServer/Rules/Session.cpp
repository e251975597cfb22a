// Opening a session, and what a client asks on its way in.

#include "Engine/Core/Text.h"
#include "Engine/Device/SystemLanguage.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"
#include "LocalServer/World.h"

namespace LocalServer
{
namespace
{
constexpr char NO_TIME[] = "0000-00-00 00:00:00";
constexpr char NOTICE_FILE[] = "Data/Notice.json";
constexpr size_t MOST_LETTERS = 100;

Json CreateSession(Call& call)
{
    call.session = Session{.language = NameOf(SystemLanguage(call.request["LangType"].AsInt()))};
    const std::string& newest = call.conditions.newestClient;
    return Json::Object({{"NoticeID", call.conditions.hasNotice ? ReadData(NOTICE_FILE).GetInt("NoticeID") : -1},
                         {"LastClientVersion", newest.empty() ? call.request["ClientVersion"].AsString() : newest},
                         {"MarketURL", call.address + MARKET_PATH}});
}

// While nobody marches, the check of the marches has no more to tell.
Json CheckSession(Call& call)
{
    return call.Ban(call.session->accountID)
        .value_or(Json::Object({{"ChattingEndTime", NO_TIME}, {"MessageEndTime", NO_TIME}}));
}

Json ServerTime(Call& call)
{
    return Json::Object({{"ServerTime", call.now.ToString()}});
}

Json UserInfo(Call& call)
{
    Json reply = call.TheLord().UserInfo;
    reply["Email"] = call.TheAccount().Email;
    return reply;
}

// The first visit of a server day counts. False for any later one.
bool CountVisit(Lord& lord, DateTime now, int daysForReward)
{
    const DateTime last = DateTime::Parse(lord.UserInfo["LoginRewardTime"].AsString()).value_or(DateTime());
    if (last.IsSameDay(now))
        return false;
    lord.DailyLoginCount = last.AddDays(1).IsSameDay(now) ? lord.DailyLoginCount % daysForReward + 1 : 1;
    ++lord.TotalLoginCount;
    lord.UserInfo["LoginRewardTime"] = now.ToString();
    return true;
}

Json LoginEventInfo(Call& call)
{
    const Json attendance = ReadData("Data/Attendance.json");
    const Json& rewards = attendance["DailyRewardList"];
    const int daysForReward = rewards.Items().empty() ? 0 : rewards.Items()[0].GetInt("DailyLoginCount");
    const int daysOnAPage = attendance.GetInt("DaysOnAPage");
    if (daysForReward < 1 || daysOnAPage < 1)
        throw JsonError("the attendance needs a reward after some days, and days on a page");
    const bool isFirst = CountVisit(call.TheLord(), call.now, daysForReward);
    if (isFirst && !call.world.Commit())
        return Json::Object({{"ResCode", ResCode::FAIL}});
    const Lord& lord = call.TheLord();
    // The rewards are known by the total of logins that earns them, from 1.
    const int today = lord.TotalLoginCount;
    return Json::Object({{"InfoResCode", int(isFirst)},
                         {"StartIndex", today - (today - 1) % daysOnAPage},
                         {"CurrentIndex", today},
                         {"NextIndex", today + 1},
                         {"LoginRewardTime", lord.UserInfo["LoginRewardTime"]},
                         {"TotalLoginCount", lord.TotalLoginCount},
                         {"DailyLoginCount", lord.DailyLoginCount},
                         {"DailyRewardList", rewards}});
}

Json NewNoticeInfo(Call& call)
{
    if (!call.conditions.hasNotice)
        return Json::Object({{"NoticeResCode", 1}});
    const Json notice = ReadData(NOTICE_FILE);
    const auto element = [&](const std::string& tag, const Json& texts)
    { return "<" + tag + ">" + InLanguage(texts, call.session->language) + "</" + tag + ">"; };
    std::string contents = "<Image>" + call.address + NOTICE_PICTURE_PATH + "</Image>";
    for (const Json& section : notice.GetList("Sections"))
        contents += element("Title", section["Title"]) + element("Text", section["Text"]);
    return Json::Object({{"NoticeResCode", 0},
                         {"NoticeTitle", InLanguage(notice["Title"], call.session->language)},
                         {"NoticeContents", contents},
                         {"NoticeURL", ""}});
}

Json CustomerMessage(Call& call)
{
    const auto isBlank = [&](const char* key) { return Text::Trim(call.request[key].AsString()).empty(); };
    constexpr int FROM_A_GUEST = 2;
    if (isBlank("NickName") && call.request.GetInt("MessageType") != FROM_A_GUEST)
        return Json::Object({{"SendResCode", 1}});
    if (isBlank("MessageTitle") || isBlank("MessageContents"))
        return Json::Object({{"SendResCode", 2}});
    Json letter = Json::Object({{"Time", call.now.ToString()}});
    for (const char* key : {"NickName", "Email", "MessageTitle", "MessageContents"})
        letter[key] = call.request[key];
    std::vector<Json>& letters = call.world.Letters;
    letters.push_back(std::move(letter));
    if (letters.size() > MOST_LETTERS)
        letters.erase(letters.begin());
    return call.world.Commit() ? Json::Object({{"SendResCode", 0}}) : Json::Object({{"ResCode", ResCode::FAIL}});
}

const Rules RULES = {
    {1000, Needs::Nothing, CreateSession}, {1002, Needs::Session, CheckSession},
    {1003, Needs::Nothing, ServerTime},    {1011, Needs::Lord, UserInfo},
    {1030, Needs::Lord, LoginEventInfo},   {1060, Needs::Session, NewNoticeInfo},
    {1412, Needs::Lord, CheckSession},     {11050, Needs::Session, CustomerMessage},
};
} // namespace
} // namespace LocalServer
