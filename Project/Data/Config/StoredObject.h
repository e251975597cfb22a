#pragma once
// A setting that holds a whole record (see JsonRecord.h).

#include "Engine/Core/Log.h"
#include "Engine/Data/StoredRecord.h"
#include "Project/Data/Config/Setting.h"

class StoredObject
{
public:
    enum class WhenDamaged
    {
        Keep,
        Remove
    };

    explicit StoredObject(std::string key, WhenDamaged whenDamaged = WhenDamaged::Keep)
        : m_Key(std::move(key)), m_WhenDamaged(whenDamaged)
    {
    }

    template <class T>
    void Save(const T& record) const
    {
        SettingKind::Text::Write(m_Key, StoredRecord::ToText(m_Key, record));
    }

    // Use this for a record that changes while the player types. The record is saved when the player pauses for a
    // second.
    template <class T>
    void SaveLater(const T& record) const
    {
        SettingKind::WriteLater(m_Key, StoredRecord::ToText(m_Key, record));
    }

    // Empty if nothing is stored. Also empty, with a warning, if the stored record can't be read.
    template <class T>
    std::optional<T> Load() const
    {
        const std::string text = SettingKind::Text::Read(m_Key, "");
        std::optional<T> record = StoredRecord::FromText<T>(m_Key, text);
        if (!record && !text.empty())
            OnDamaged();
        return record;
    }

    void Remove() const { SettingKind::Remove(m_Key); }

private:
    void OnDamaged() const
    {
        Log::Warning("ConfigData:: " + m_Key + "  - Deserialize Failed ");
        if (m_WhenDamaged == WhenDamaged::Remove)
            Remove();
    }

    std::string m_Key;
    WhenDamaged m_WhenDamaged;
};
