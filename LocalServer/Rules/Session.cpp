// Opening a session, and what a client asks on its way in.

#include "Engine/Core/Text.h"
#include "Engine/Device/SystemLanguage.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"
#include "LocalServer/State/World.h"
#include "LocalServer/Wire/Holdings.h"
#include "LocalServer/Wire/Mail.h"

namespace LocalServer
{
namespace
{
constexpr char NOTICE_FILE[] = "Data/Notice.json";
constexpr size_t MOST_LETTERS = 100;

Json CreateSession(Call& call)
{
    call.session = Session{.language = NameOf(SystemLanguage(call.request["LangType"].AsInt()))};
    const std::string& newest = call.conditions.newestClient;
    return Json::Object({{"NoticeID", call.conditions.hasNotice ? ReadData(NOTICE_FILE).GetInt("NoticeID") : -1},
                         {"LastClientVersion", newest.empty() ? call.request["ClientVersion"].AsString() : newest},
                         {"MarketURL", MARKET_URL}});
}

Json CheckSession(Call& call)
{
    Json reply = Json::Object();
    WriteSilence(reply, call.conditions);
    return call.Ban(call.session->accountID).value_or(reply);
}

Json ServerTime(Call& call)
{
    return Json::Object({{"ServerTime", call.now.ToString()}});
}

Json UserInfo(Call& call)
{
    Json reply = Json::Object({{"Email", call.TheAccount().Email}});
    WriteUser(reply, call.TheSeat());
    return reply;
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
    const auto text = [&](const char* key) -> const std::string& { return call.request[key].AsString(); };
    const auto isBlank = [&](const char* key) { return Text::Trim(text(key)).empty(); };
    // The form lets nobody type more.
    const auto isTooLong = [&](const char* key, int limit) { return Text::Length(text(key)) > limit; };
    constexpr int FROM_A_GUEST = 2;
    if ((isBlank("NickName") && call.request.GetInt("MessageType") != FROM_A_GUEST) || isTooLong("NickName", 20))
        return Json::Object({{"SendResCode", 1}});
    if (isBlank("MessageTitle") || isBlank("MessageContents") || isTooLong("Email", LONGEST_ADDRESS) ||
        isTooLong("MessageTitle", LONGEST_ADDRESS) || isTooLong("MessageContents", 2000))
        return Json::Object({{"SendResCode", 2}});
    std::vector<SupportLetter>& letters = call.world.Letters;
    letters.push_back({call.now, text("NickName"), text("Email"), text("MessageTitle"), text("MessageContents")});
    if (letters.size() > MOST_LETTERS)
        letters.erase(letters.begin());
    return Json::Object({{"SendResCode", 0}});
}

const Rules RULES = {
    {CREATE_SESSION, Needs::Nothing, CreateSession},  {CHECK_SESSION, Needs::Session, CheckSession},
    {SERVER_TIME, Needs::Nothing, ServerTime},        {USER_INFO, Needs::Lord, UserInfo},
    {NEW_NOTICE_INFO, Needs::Session, NewNoticeInfo}, {CUSTOMER_MESSAGE, Needs::Session, CustomerMessage},
};
} // namespace
} // namespace LocalServer
