#include "Project/Data/Army/ArmPresetData.h"

#include "Engine/Data/JsonRecord.h"
#include "Project/Data/Config/StoredObject.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"

namespace
{
struct StoredPreset
{
    std::string Name;
    std::map<int, int64_t> Units;
    JSON_FIELDS(Name, Units)
};

struct StoredPresets
{
    std::vector<StoredPreset> Presets;
    JSON_FIELDS(Presets)
};
} // namespace

ArmPresetData::ArmPresetData()
{
    const auto stored = Config().ArmPresetData().Load<StoredPresets>().value_or(StoredPresets());
    for (const StoredPreset& preset : stored.Presets)
    {
        Units& units = m_PresetDict[preset.Name];
        for (const auto& [type, count] : preset.Units)
            units.Set(type, count);
    }
}

void ArmPresetData::Save() const
{
    StoredPresets stored;
    for (const auto& [name, units] : m_PresetDict)
    {
        stored.Presets.push_back({name, {}});
        for (const auto& [type, count] : units)
            stored.Presets.back().Units[type] = count;
    }
    Config().ArmPresetData().Save(stored);
}

bool ArmPresetData::SetArmPreset(const std::string& name, Units units)
{
    if (m_PresetDict.Contains(name))
        return false;
    m_PresetDict.Set(name, std::move(units));
    Save();
    return true;
}

bool ArmPresetData::RenameArmPreset(const std::string& oldName, const std::string& newName)
{
    if (!m_PresetDict.Contains(oldName) || m_PresetDict.Contains(newName))
        return false;
    Units units = GetPresetArmData(oldName);
    m_PresetDict.Remove(oldName);
    return SetArmPreset(newName, std::move(units));
}

bool ArmPresetData::DeleteArmPreset(const std::string& name)
{
    if (!m_PresetDict.Remove(name))
        return false;
    Save();
    return true;
}
