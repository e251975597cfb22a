#pragma once

#include "Engine/Core/OrderedMap.h"

#include <string>

// Named sets of units: the player saves the units of one hero as a preset and gives them to another. All accounts on
// the device share the presets. Each change is saved at once; a function returns false if it refuses the change.
class ArmPresetData
{
public:
    using Units = OrderedMap<int, int64_t>;

    // Loads the presets that are saved on this device.
    ArmPresetData();

    // The names of the presets, in the order in which they are shown. A renamed preset keeps its place in this order.
    // After a preset was deleted, the next new one gets its place.
    std::vector<std::string> PresetKeyList() const { return m_PresetDict.Keys(); }
    Units GetPresetArmData(const std::string& name) const { return m_PresetDict.Get(name); }

    bool SetArmPreset(const std::string& name, Units units);
    bool RenameArmPreset(const std::string& oldName, const std::string& newName);
    bool DeleteArmPreset(const std::string& name);

private:
    void Save() const;

    OrderedMap<std::string, Units> m_PresetDict;
};
