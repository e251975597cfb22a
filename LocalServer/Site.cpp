#include "LocalServer/Site.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Resources.h"
#include "Engine/Data/Xml.h"
#include "LocalServer/DataFiles.h"
#include "LocalServer/Rules.h"

namespace LocalServer
{
namespace
{
constexpr char CONFIGURATION_PATH[] = "/JadeCrown/config/JadeCrown_Config.cfg";
constexpr char DESCRIPTIONS_PATH[] = "/JadeCrown/servers/";
constexpr char LANGUAGES_PATH[] = "/JadeCrown/languages/";
constexpr char ARCHIVES_PATH[] = "/JadeCrown/archives/";
constexpr char SERVERS_FILE[] = "Data/Servers.json";
constexpr char TEXTS_FILE[] = "Data/Texts.json";

// The sections of a language file, with their types. A section may be empty, but not missing.
constexpr std::pair<const char*, const char*> TEXT_SECTIONS[] = {
    {"KingdomActionName", "simple"}, {"PopupTitle", "simple"},   {"PopupTabTitle", "multi"},
    {"PopupTipString", "multi"},     {"ButtonString", "simple"}, {"MessageString", "simple"}};

constexpr int64_t ARCHIVE_CACHE_BYTES = 512 << 20;
// Sets of login types, with a bit for each `LoginType`. `OWN_LOGIN_TYPES`: guests and the game's own IDs.
// `LOGIN_TYPES`: all types except `DizedID`.
constexpr int OWN_LOGIN_TYPES = 0b11;
constexpr int LOGIN_TYPES = 0b1111011;

// The part between `head` and `tail`, or nothing if the text doesn't begin and end with them.
std::optional<std::string> Between(std::string_view text, std::string_view head, std::string_view tail = "")
{
    if (!text.starts_with(head) || !text.substr(head.size()).ends_with(tail))
        return std::nullopt;
    return std::string(text.substr(head.size(), text.size() - head.size() - tail.size()));
}

std::string Descriptions(std::string_view language)
{
    XmlNode root = XmlNode::Element("resources");
    const Json servers = ReadData(SERVERS_FILE);
    for (const Json& server : servers.Items())
    {
        const std::string id = std::to_string(server.GetInt("ServerID"));
        XmlNode& entry =
            root.children.emplace_back(XmlNode::Element("server", InLanguage(server["Description"], language)));
        entry.SetAttribute("id", id);
        entry.SetAttribute("icon", "Icon_Server_" + id);
        entry.SetAttribute("name", InLanguage(server["Name"], language));
    }
    return root.Print();
}

// Adds texts or, in a section of the type "multi", groups of texts.
void AddTexts(XmlNode& parent, const Json& texts, std::string_view language)
{
    for (const auto& [tag, value] : texts.Members())
    {
        const bool isText = value.Has("English");
        XmlNode& entry = parent.children.emplace_back(isText ? XmlNode::Element("string", InLanguage(value, language))
                                                             : XmlNode::Element("target"));
        entry.SetAttribute("tag", tag);
        if (!isText)
            AddTexts(entry, value, language);
    }
}

// Only the texts that replace some of the client's own.
std::string LanguageFile(std::string_view language)
{
    XmlNode root = XmlNode::Element("resources");
    const Json texts = ReadData(TEXTS_FILE);
    for (const auto& [name, type] : TEXT_SECTIONS)
    {
        XmlNode& section = root.children.emplace_back(XmlNode::Element("data"));
        section.SetAttribute("name", name);
        section.SetAttribute("type", type);
        AddTexts(section, texts[name], language);
    }
    return root.Print();
}

// Computed from the texts, so that clients download their language file again after a text has changed.
int LanguageVersion()
{
    return std::stoi(Ciphers::Md5(ReadData(TEXTS_FILE).ToText()).substr(0, 7), nullptr, 16);
}
} // namespace

Site::Site(const Options& options, std::string address, Conditions conditions)
    : m_Options(options), m_Address(std::move(address)), m_Conditions(std::move(conditions))
{
}

std::optional<Bytes> Site::Get(std::string_view path) const
{
    path = path.substr(0, path.find('?'));
    if (path == CONFIGURATION_PATH)
        return Configuration().ToText();
    if (path == NOTICE_PICTURE_PATH)
        return Resources::Read(ReadData("Data/Notice.json").GetString("Picture"));
    if (const auto language = Between(path, DESCRIPTIONS_PATH + std::string("Server_"), ".xml"))
        return Descriptions(*language);
    // The name of a language file is JadeCrown_VERSION_LANGUAGE.xml.
    if (const auto name = Between(path, LANGUAGES_PATH + std::string("JadeCrown_"), ".xml"))
        return LanguageFile(name->substr(name->find('_') + 1));
    if (const auto fileName = Between(path, ARCHIVES_PATH))
        return m_Options.packArchive(*fileName);
    return std::nullopt;
}

Json Site::Configuration() const
{
    const Json servers = ReadData(SERVERS_FILE);
    Json list = Json::List();
    for (const Json& server : servers.Items())
        list.Add(ListEntry(server, int(list.Items().size())));
    const Json languages = Json::Object(
        {{"Url", m_Address + LANGUAGES_PATH}, {"Ver", LanguageVersion()}, {"Support", m_Options.languages}});
    return Json::Object(
        {{"ServerDescUrl", m_Address + DESCRIPTIONS_PATH}, {"MultiLang", languages}, {"ServerList", list}});
}

Json Site::ListEntry(const Json& server, int order) const
{
    const int id = server.GetInt("ServerID");
    const std::string gameUrl = Format("{0}{1}{2}", m_Address, GAME_PATH, id);
    const auto listed = m_Conditions.listedStates.find(id);
    const Period period = listed == m_Conditions.listedStates.end() ? Period() : listed->second;
    return Json::Object({{"Active", 1},
                         {"ServerID", id},
                         {"ServerName", InLanguage(server["Name"], "English")},
                         {"ServerNames", Json::List({server["Name"]})},
                         {"ServerOrder", order},
                         {"ServerUrl", gameUrl},
                         {"ChatServerUrl", gameUrl + "/chat"},
                         {"FileServerUrl", m_Conditions.hasArchives ? m_Address : ""},
                         {"BundlePath", m_Conditions.hasArchives ? ARCHIVES_PATH : ""},
                         {"VideoPath", "/JadeCrown/videos/"},
                         {"Ping", m_Address},
                         {"BundleMaxAvailableSize", ARCHIVE_CACHE_BYTES},
                         {"CodeDataReqTimeout", 60},
                         {"RequestTimeout", 30},
                         {"SupportLoginType", m_Conditions.hasPlatforms ? LOGIN_TYPES : OWN_LOGIN_TYPES},
                         {"CustomerSupport", 0},
                         {"NewServer", server["NewServer"].AsInt()},
                         {"ServerState", period.state},
                         {"StateStartTime", period.start.ToString()},
                         {"StateDurationTime", period.duration}});
}
} // namespace LocalServer
