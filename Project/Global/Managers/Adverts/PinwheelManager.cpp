#include "Project/Global/Managers/Adverts/PinwheelManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Net/HttpClient.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/SlowAnswer.h"

namespace
{
constexpr char DELIMITER_MAIN = '|';
constexpr char DELIMITER_SUB = '&';
constexpr std::string_view RESCODE_SUCCESS = "1";

std::string FormEncoded(std::string_view value)
{
    std::string encoded;
    for (const unsigned char byte : value)
        encoded += Text::IsAsciiLetter(byte) || Text::IsAsciiDigit(byte) ? std::string(1, char(byte))
                                                                         : Format("%{0:X2}", int(byte));
    return encoded;
}

std::optional<std::vector<std::string>> MakeResultData(const HttpRequest& request)
{
    if (request.state != HttpState::Finished)
        return std::nullopt;
    std::vector<std::string> fields = Text::Split(Text::Trim(request.reply), DELIMITER_MAIN);
    if (fields[0] == RESCODE_SUCCESS)
        return std::vector(fields.begin() + 1, fields.end());
    if (fields.size() == 3)
        Log::Warning(Format("The cross-promotion service refuses: {0}, {1}", fields[1], fields[2]));
    return std::nullopt;
}

IPinwheelManager::AdList ReadAdList(const std::vector<std::string>& fields)
{
    IPinwheelManager::AdList list;
    for (const std::string& field : fields)
        if (const std::vector<std::string> parts = Text::Split(Text::Trim(field), DELIMITER_SUB); parts.size() >= 4)
            list.push_back({parts[0], parts[1], parts[2], parts[3]});
    return list;
}
} // namespace

std::string AndroidPinwheelManager::IconUrl(const PinwheelAdItem& item)
{
    const std::string address = App().Single<BuildSettings>().Get("PinwheelIconUrl");
    return address.empty() ? "" : address + "/" + FormEncoded(item.IconName);
}

void AndroidPinwheelManager::GameStart(Handler<> callBack)
{
    if (std::exchange(m_IsReportingStart, true))
        return;
    m_IsGameStartSucceeded = false;
    StartWebRequest(PAGE_GAMESTART, {this, [this, callBack](const Fields& fields)
                                     {
                                         m_IsReportingStart = false;
                                         m_IsGameStartSucceeded = fields.has_value();
                                         callBack.CallIfAlive();
                                     }});
}

void AndroidPinwheelManager::GetAdList(Handler<const AdList&> callBack)
{
    if (m_IsFetchingList)
        return;
    if (!m_IsGameStartSucceeded)
        return callBack({});
    m_IsFetchingList = true;
    StartWebRequest(PAGE_GETLIST, {this, [this, callBack](const Fields& fields)
                                   {
                                       m_IsFetchingList = false;
                                       callBack.CallIfAlive(fields ? ReadAdList(*fields) : AdList());
                                   }});
}

void AndroidPinwheelManager::StartWebRequest(std::string_view page, Handler<const Fields&> done)
{
    const BuildSettings& build = App().Single<BuildSettings>();
    if (build.Get("PinwheelClientUrl").empty())
        return done(std::nullopt);
    App().Single<HttpClient>().Send(
        {.url = build.Get("PinwheelClientUrl") + std::string(page),
         .body = Format("UserKey={0}&AppKey={1}", FormEncoded(App().Device().androidID),
                        FormEncoded(build.Get("PinwheelAppKey"))),
         .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
         .onFinished = [done](const HttpRequest& request) { done(MakeResultData(request)); }});
}

void DummyPinwheelManager::GameStart(Handler<> callBack)
{
    AnswerSlowly(this, callBack);
}

void DummyPinwheelManager::GetAdList(Handler<const AdList&> callBack)
{
    AnswerSlowly(this, callBack, AdList());
}
