#pragma once
// The files that the game keeps in its private folder. Each is written beside the old one and then renamed.

#include "Engine/Data/Files.h"
#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/Tables/CodeTable.h"

#include <memory>

class Texture;

// One such file. It is named on the main thread, and can then be used on any.
class DataFile
{
public:
    // Throws std::invalid_argument for a name that would lead into another folder.
    DataFile(std::string_view folder, std::string_view name);

    // False, with a warning, when it could not be written.
    bool Save(std::string_view bytes) const;
    std::optional<Bytes> Read() const;
    bool Exists() const { return m_Files.Exists(m_Path); }
    void Delete() const { m_Files.Delete(m_Path); }

private:
    Files m_Files;
    std::string m_Path;
};

namespace FileManager
{
// A table's reply as the server sent it, still packed and enciphered.
DataFile CodeData(CodeTable table);
DataFile UserInfoData(std::string_view gameID);
DataFile KingdomInfoData(int64_t kingdomID);
DataFile TerritoryData(int64_t territoryID);
DataFile Bundle(std::string_view name);
DataFile Image(std::string_view name);

// A text that is not well formed is refused with a warning, and the old file stays.
void SaveLangXMLToFile(SystemLanguage language, std::string_view xml);
// "" when there is none, or a damaged one.
std::string LoadLangXMLFromFile(SystemLanguage language);
void DeleteLangXMLFile(SystemLanguage language);

// A plain PNG. The read gives none when the file is missing or no picture.
void SaveImageFile(std::string_view name, const Texture& texture);
std::shared_ptr<Texture> ReadImageFile(std::string_view name);

// A downloaded picture, enciphered under its own name.
void SaveImageEncryptionFile(std::string_view name, const Texture& texture);
// None when the file is missing, damaged or no picture, so that it is fetched again.
std::shared_ptr<Texture> ReadImageEncryptionFile(std::string_view name);
} // namespace FileManager
