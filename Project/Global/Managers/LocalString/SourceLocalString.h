// The table of a built-in language. It serves until a language file has been loaded, and whenever that fails.
#pragma once

#include "Engine/Device/SystemLanguage.h"
#include "Project/Global/Managers/LocalString/LocalStringBase.h"

class SourceLocalString : public LocalStringBase
{
public:
    // A language that is not built in gets English.
    explicit SourceLocalString(SystemLanguage language) { TakeMissing(language); }

    // The built-in texts, where it has none of its own.
    void TakeMissing(SystemLanguage language);

protected:
    SourceLocalString() = default;
};
