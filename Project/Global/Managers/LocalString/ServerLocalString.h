// The table of a language that the server publishes as a file: see LanguageFile.h.
#pragma once

#include "Project/Global/Managers/LocalString/SourceLocalString.h"

#include <memory>
#include <string_view>

class ServerLocalString : public SourceLocalString
{
public:
    // None, with a warning, for what is no whole language file. Texts that this client does not know are skipped.
    static std::unique_ptr<ServerLocalString> ParseXMLData(std::string_view xml);
};
