#pragma once
// One object of a code table. A missing number is 0 and a missing text is empty, without a warning; a missing list or a
// value of the wrong type throws JsonError, which names the key.

#include "Engine/Data/JsonRecord.h"

// Reads each field from the key that has the field's name without "m_".
#define READ_FIELDS(row, ...) (row).ReadFields(#__VA_ARGS__, {__VA_ARGS__})

class TableRow
{
public:
    // The row is a view: `object` must outlive it.
    explicit TableRow(const Json& object);

    int Int(std::string_view key) const { return Read<int>(key); }
    int64_t Long(std::string_view key) const { return Read<int64_t>(key); }
    float Float(std::string_view key) const { return Read<float>(key); }
    double Double(std::string_view key) const { return Read<double>(key); }
    std::string Text(std::string_view key) const { return Read<std::string>(key); }
    template <class E>
    E Enum(std::string_view key) const
    {
        return static_cast<E>(Int(key));
    }

    bool Has(std::string_view key) const { return !(*m_Object)[key].IsNull(); }
    std::vector<TableRow> List(std::string_view key) const;
    std::vector<int> Ints(std::string_view key) const;

    void ReadFields(std::string_view names, std::initializer_list<JsonField::Target> fields) const;

private:
    template <class T>
    T Read(std::string_view key) const
    {
        T value{};
        JsonField::ReadAll(*m_Object, key, {value});
        return value;
    }

    const Json* m_Object;
};
