#include "Project/Data/FileManager.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Xml.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Utils.h"

namespace
{
constexpr std::string_view GAMEDATA_DIR = "";
constexpr std::string_view BUNDLE_DIR = "bundle/";
constexpr std::string_view IMAGES_DIR = "images/";

// An encrypted picture file consists of this tag, the length of the PNG, and the encrypted PNG.
constexpr std::string_view CHECKMASK = "QUARTZPLUM";
constexpr size_t LENGTH_BYTES = 4;

Bytes LengthField(size_t length)
{
    Bytes field;
    for (size_t i = 0; i < LENGTH_BYTES; ++i)
        field += static_cast<char>(length >> (8 * i));
    return field;
}

DataFile LanguageFile(SystemLanguage language)
{
    return {GAMEDATA_DIR, Format("Language_{0}.xml", language)};
}

bool IsWellFormed(std::string_view xml, std::string_view operation)
{
    std::string problem;
    if (XmlNode::Parse(xml, &problem))
        return true;
    Log::Warning(Format("FileManager::{0} Error!!! : {1}", operation, problem));
    return false;
}
} // namespace

DataFile::DataFile(std::string_view folder, std::string_view name)
    : m_Files(App().Single<Files>()), m_Path(std::string(folder).append(name))
{
    if (name.find('/') != std::string_view::npos)
        throw std::invalid_argument("this is no name of a file: " + std::string(name));
}

bool DataFile::Save(std::string_view bytes) const
{
    if (!m_Files.Write(m_Path, bytes))
        return false;
    Log::Info(Format("FileManager::SaveFileData({0}): [{1}] bytes.", m_Path, bytes.size()));
    return true;
}

std::optional<Bytes> DataFile::Read() const
{
    std::optional<Bytes> bytes = m_Files.Read(m_Path);
    Log::Info(
        Format("FileManager::ReadFileData({0}): [{1}] bytes.", m_Path, bytes ? std::to_string(bytes->size()) : "null"));
    return bytes;
}

DataFile FileManager::CodeData(CodeTable table)
{
    return {GAMEDATA_DIR, Format("{0}CodeData.bytes", table)};
}

DataFile FileManager::UserInfoData(std::string_view gameID)
{
    return {GAMEDATA_DIR, Format("UserInfoData_{0}.bytes", gameID)};
}

DataFile FileManager::KingdomInfoData(int64_t kingdomID)
{
    return {GAMEDATA_DIR, Format("KingdomInfoData_{0}.bytes", kingdomID)};
}

DataFile FileManager::TerritoryData(int64_t territoryID)
{
    return {GAMEDATA_DIR, Format("TerritoryData_{0}.bytes", territoryID)};
}

DataFile FileManager::Bundle(std::string_view name)
{
    return {BUNDLE_DIR, name};
}

DataFile FileManager::Image(std::string_view name)
{
    return {IMAGES_DIR, name};
}

void FileManager::SaveLangXMLToFile(SystemLanguage language, std::string_view xml)
{
    // If the file can't be written, for instance on a full disk, delete the old one. Otherwise the game would take it
    // for the new version.
    if (IsWellFormed(xml, "SaveXMLData") && !LanguageFile(language).Save(xml))
        LanguageFile(language).Delete();
}

std::string FileManager::LoadLangXMLFromFile(SystemLanguage language)
{
    const std::optional<Bytes> xml = LanguageFile(language).Read();
    return xml && IsWellFormed(*xml, "ReadXMLData") ? *xml : "";
}

void FileManager::DeleteLangXMLFile(SystemLanguage language)
{
    LanguageFile(language).Delete();
}

void FileManager::SaveImageFile(std::string_view name, const Texture& texture)
{
    Image(name).Save(texture.ToPng());
}

std::shared_ptr<Texture> FileManager::ReadImageFile(std::string_view name)
{
    std::optional<Bytes> png = Image(name).Read();
    return png ? Texture::FromBytes(std::move(*png)) : nullptr;
}

void FileManager::SaveImageEncryptionFile(std::string_view name, const Texture& texture)
{
    const Bytes png = texture.ToPng();
    Image(name).Save(Bytes(CHECKMASK) + LengthField(png.size()) + Utils::AES_CBC_Encodeing(png, CHECKMASK, name));
}

std::shared_ptr<Texture> FileManager::ReadImageEncryptionFile(std::string_view name)
{
    constexpr size_t HEAD = CHECKMASK.size() + LENGTH_BYTES;
    const Bytes file = Image(name).Read().value_or("");
    if (file.size() <= HEAD)
        return nullptr;
    std::optional<Bytes> png = Utils::AES_CBC_Decoding(std::string_view(file).substr(HEAD), CHECKMASK, name);
    if (!png || file.substr(CHECKMASK.size(), LENGTH_BYTES) != LengthField(png->size()))
        return nullptr;
    return Texture::FromBytes(std::move(*png));
}
