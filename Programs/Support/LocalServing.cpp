#include "Programs/Support/LocalServing.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Xml.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "LocalServer/DataFiles.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Global/Managers/LocalString/LanguageFile.h"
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

// Returns texts that replace some of the game's own texts when the local server is used.
Json OwnTexts()
{
    return LocalServer::ReadData("Data/Texts.json");
}

void Reword(XmlNode& node, const Json& own, const std::string& language)
{
    for (XmlNode& child : node.children)
    {
        // A section has a name and a text has a tag, so one of the two attributes is empty.
        const Json* texts =
            own.Find(child.Attribute(LanguageFile::XML_ATTR_NAME) + child.Attribute(LanguageFile::XML_ATTR_TAG));
        if (texts && child.name == LanguageFile::XML_STRING)
            child.children = XmlNode::Element({}, LocalServer::InLanguage(*texts, language)).children;
        else if (texts)
            Reword(child, *texts, language);
    }
}

std::string PrintLanguage(const std::string& language)
{
    XmlNode file = *XmlNode::Parse(LanguageFile::Print(*ValueOf<SystemLanguage>(language)));
    Reword(file, OwnTexts(), language);
    return file.Print();
}

// The version number of the texts. It is computed from them, so that it changes when a text is corrected. Clients then
// replace their cached file.
int VersionOfTexts()
{
    using namespace BuiltInTexts;
    std::string all = OwnTexts().ToText();
    const auto add = [&](const auto& rows)
    {
        for (const auto& row : rows)
            for (const char* text : row.texts)
                all.append(text).push_back('\0');
    };
    add(MarchNames());
    add(Titles());
    add(Tabs());
    add(Tips());
    add(Captions());
    add(Messages());
    return std::stoi(Ciphers::Md5(all).substr(0, 7), nullptr, 16);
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
    static const int languageVersion = VersionOfTexts();
    LocalServer::Options options{.bodyKey = App().Single<SecurityUtil>().Key(),
                                 .worldFile = App().Device().dataFolder / "LocalServer" / "World.json",
                                 .seed = std::random_device()(),
                                 .clock = WallClock,
                                 .languageVersion = languageVersion,
                                 .printLanguage = PrintLanguage,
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
