#include "Project/Data/Common/TableRow.h"

TableRow::TableRow(const Json& object) : m_Object(&object)
{
    if (!object.IsObject())
        throw JsonError("a row of a table is no object");
}

std::vector<TableRow> TableRow::List(std::string_view key) const
{
    const Json& list = (*m_Object)[key];
    if (!list.IsList())
        throw JsonError(std::string(key) + ": the list is missing");
    return std::vector<TableRow>(list.Items().begin(), list.Items().end());
}

std::vector<int> TableRow::Ints(std::string_view key) const
{
    return Read<std::vector<int>>(key);
}

void TableRow::ReadFields(std::string_view names, std::initializer_list<JsonField::Target> fields) const
{
    std::string keys(names.substr(2));
    for (size_t at = keys.find(" m_"); at != std::string::npos; at = keys.find(" m_", at))
        keys.erase(at + 1, 2);
    JsonField::ReadAll(*m_Object, keys, fields);
}
