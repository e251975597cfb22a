#pragma once
// The files that the game keeps in its private folder. Each is written under another name and then renamed, so an
// interrupted write leaves the old file whole.

#include "Engine/Data/Files.h"
#include "Engine/Device/SystemLanguage.h"
#include "Project/Data/Tables/CodeTable.h"

#include <memory>

class Texture;

// A file in the game's private folder. Create this object on the main thread; it can then be used on any thread.
class DataFile
{
public:
    // Throws std::invalid_argument for a name that would lead into another folder.
    DataFile(std::string_view folder, std::string_view name);

    // Returns false, and logs a warning, if the file could not be written.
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
// The reply that contains a code table, as the server sent it: still compressed and encrypted.
DataFile CodeData(CodeTable table);
DataFile UserInfoData(std::string_view gameID);
DataFile KingdomInfoData(int64_t kingdomID);
DataFile TerritoryData(int64_t territoryID);
DataFile Bundle(std::string_view name);
DataFile Image(std::string_view name);

// A text that isn't well-formed XML is not saved: a warning is logged, and the old file stays.
void SaveLangXMLToFile(SystemLanguage language, std::string_view xml);
// Returns "" if the file is missing or damaged.
std::string LoadLangXMLFromFile(SystemLanguage language);
void DeleteLangXMLFile(SystemLanguage language);

// A picture that is stored as a plain PNG. Reading returns null if the file is missing or isn't a picture.
void SaveImageFile(std::string_view name, const Texture& texture);
std::shared_ptr<Texture> ReadImageFile(std::string_view name);

// A downloaded picture. Its file is encrypted, with the picture's name as the key.
void SaveImageEncryptionFile(std::string_view name, const Texture& texture);
// Returns null if the file is missing, damaged or not a picture. The caller then downloads the picture again.
std::shared_ptr<Texture> ReadImageEncryptionFile(std::string_view name);
} // namespace FileManager
