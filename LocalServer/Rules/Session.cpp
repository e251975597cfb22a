// Opening and checking a session, and reading the server's time, the user's data and the notice.

#include "Project/Network/Http/Protocol/Session.h"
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

Json CreateSession(Call& call)
{
    const int formerServerID = call.session ? call.session->serverID : call.serverID;
    call.session = Session{.language = NameOf(SystemLanguage(call.request["LangType"].AsInt())),
                           .serverID = formerServerID,
                           .hasSwitched = call.serverID != formerServerID};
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
    using Result = NewNoticeInfoCBData;
    if (!call.conditions.hasNotice)
        return Json::Object({{"NoticeResCode", Result::NOTICE_EMPTY}});
    const Json notice = ReadData(NOTICE_FILE);
    const auto element = [&](const std::string& tag, const Json& texts)
    { return "<" + tag + ">" + InLanguage(texts, call.session->language) + "</" + tag + ">"; };
    std::string contents = "<Image>" + call.address + NOTICE_PICTURE_PATH + "</Image>";
    for (const Json& section : notice.GetList("Sections"))
        contents += element("Title", section["Title"]) + element("Text", section["Text"]);
    return Json::Object({{"NoticeResCode", Result::NOTICE_SUCCESS},
                         {"NoticeTitle", InLanguage(notice["Title"], call.session->language)},
                         {"NoticeContents", contents},
                         {"NoticeURL", ""}});
}

const Rules RULES = {
    {CREATE_SESSION, Needs::Nothing, CreateSession},  {CHECK_SESSION, Needs::Session, CheckSession},
    {SERVER_TIME, Needs::Nothing, ServerTime},        {USER_INFO, Needs::Lord, UserInfo},
    {NEW_NOTICE_INFO, Needs::Session, NewNoticeInfo},
};
} // namespace
} // namespace LocalServer
