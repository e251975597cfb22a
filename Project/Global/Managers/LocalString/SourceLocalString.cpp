#include "Project/Global/Managers/LocalString/SourceLocalString.h"

#include "Project/Global/Managers/LocalString/BuiltInTexts.h"

namespace
{
// Adds the built-in texts of one language. If the table already has a text, that text stays.
template <class Key>
void Fill(LocalStringBase::Texts<Key>& texts, std::span<const BuiltInTexts::Row<Key>> rows, size_t column)
{
    texts.reserve(rows.size());
    for (const auto& row : rows)
        texts.emplace(row.key, row.texts[column]);
}

void Fill(LocalStringBase::TabTexts& texts, std::span<const BuiltInTexts::Row<GLEnum::PopupType>> rows, size_t column)
{
    for (const auto& row : rows)
        texts[row.key].emplace(row.tab, row.texts[column]);
}
} // namespace

void SourceLocalString::TakeMissing(SystemLanguage language)
{
    const size_t column = BuiltInTexts::ColumnFor(language);
    Fill(m_KingdomActionNameDict, BuiltInTexts::MarchNames(), column);
    Fill(m_PopupTitleDict, BuiltInTexts::Titles(), column);
    Fill(m_PopupTabTitleDict, BuiltInTexts::Tabs(), column);
    Fill(m_PopupTipStringDict, BuiltInTexts::Tips(), column);
    Fill(m_ButtonStringDict, BuiltInTexts::Captions(), column);
    Fill(m_MessageStringDict, BuiltInTexts::Messages(), column);
}
