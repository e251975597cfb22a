#pragma once

#include "Engine/Core/OrderedMap.h"

#include <string>

// Named sets of units, which the player saves from one hero and gives to another. They belong to the device, whatever
// the account. A change that is refused answers false; any other is saved at once.
class ArmPresetData
{
public:
    using Units = OrderedMap<int, int64_t>;

    // With what the device has kept.
    ArmPresetData();

    // A new preset takes the place of the one deleted last, and a renamed one keeps its own.
    std::vector<std::string> PresetKeyList() const { return m_PresetDict.Keys(); }
    Units GetPresetArmData(const std::string& name) const { return m_PresetDict.Get(name); }

    bool SetArmPreset(const std::string& name, Units units);
    bool RenameArmPreset(const std::string& oldName, const std::string& newName);
    bool DeleteArmPreset(const std::string& name);

private:
    void Save() const;

    OrderedMap<std::string, Units> m_PresetDict;
};
