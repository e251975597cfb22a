// The texts of a language from the server's file, which LanguageFile.h describes.
#pragma once

#include "Project/Global/Managers/LocalString/SourceLocalString.h"

#include <memory>
#include <string_view>

class ServerLocalString : public SourceLocalString
{
public:
    // Null, with a warning, if the file is broken or lacks a section. Texts that this client doesn't know are skipped.
    static std::unique_ptr<ServerLocalString> ParseXMLData(std::string_view xml);
};
