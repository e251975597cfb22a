#include "Programs/Support/LocalServing.h"

#include "Engine/Data/BuildSettings.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Scene/Application.h"
#include "Programs/Support/TableNames.h"
#include "Project/Global/Managers/LocalString/BuiltInTexts.h"
#include "Project/Global/Managers/LocalString/LanguageFile.h"
#include "Project/Global/Managers/Resource/BundleFiles.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"

namespace
{
// It follows from the texts, so that a corrected one replaces the file that a client has kept.
int VersionOfTexts()
{
    using namespace BuiltInTexts;
    std::string all;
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
                                 .languageVersion = languageVersion,
                                 .printLanguage = [](const std::string& name)
                                 { return LanguageFile::Print(*ValueOf<SystemLanguage>(name)); },
                                 .describeArchives = DescribeArchives,
                                 .packArchive = BundleFiles::Pack,
                                 .numberOfName = TableNames::NumberOf};
    for (const SystemLanguage language : BuiltInTexts::SUPPORT_LANGUAGE)
        options.languages.push_back(NameOf(language));
    return options;
}

void LocalServing::PointGameAt(const LocalServer::Server& server)
{
    for (const char* host : {"ConfigHost", "SecondConfigHost"})
        App().Single<BuildSettings>().Set(host, server.Address());
}
