#include "Programs/Support/LocalServing.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <random>

namespace
{
struct Host
{
    LocalServer::Server* server = nullptr;
};

DateTime WallClock()
{
    const std::chrono::duration<double> sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::FromUnixSeconds(sinceEpoch.count()).AddHours(TimeManager::SERVER_TIME_OFFSET);
}

Json DescribeArchives()
{
    Json rows = Json::List();
    for (const BundleFiles::Description& archive : BundleFiles::Describe())
        rows.Add(Json::Object({{"BundleType", int(archive.type)},
                               {"BundleVersion", archive.version},
                               {"MultiLangFlag", 0},
                               {"BundleFileSize", archive.kilobytes}}));
    return Json::Object({{"BundleDataList", rows}});
}
} // namespace

LocalServer::Options LocalServing::OptionsOfThisBuild()
{
    LocalServer::Options options{.bodyKey = App().Single<SecurityUtil>().Key(),
                                 .worldFile = App().Device().dataFolder / "LocalServer" / "World.json",
                                 .seed = std::random_device()(),
                                 .clock = WallClock,
                                 .describeArchives = DescribeArchives,
                                 .packArchive = BundleFiles::Pack};
    for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
        options.languages.push_back(NameOf(language));
    return options;
}

LocalServer::Options LocalServing::OptionsOfSteppedRun(const SteppedClock& clock)
{
    LocalServer::Options options = OptionsOfThisBuild();
    clock.Follow();
    options.clock = clock;
    options.seed = 1;
    return options;
}

LocalServer::Server& LocalServing::TheServer()
{
    if (LocalServer::Server* server = App().Single<Host>().server)
        return *server;
    throw std::runtime_error("the game does not play on the local server");
}

void LocalServing::FixLuck(std::optional<double> luck)
{
    TheServer().Change([=](LocalServer::Conditions& conditions) { conditions.luck = luck; });
}

void LocalServing::Skip(TimeSpan span)
{
    TheServer().Skip(span);
    TimeMgr().SetServerTime(TheServer().Now());
}

void LocalServing::PointGameAt(LocalServer::Server& server)
{
    App().Single<Host>().server = &server;
    for (const char* host : {"ConfigHost", "SecondConfigHost"})
        App().Single<BuildSettings>().Set(host, server.Address());
}
