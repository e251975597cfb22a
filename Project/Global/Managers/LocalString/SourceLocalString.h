// The texts of a built-in language. They are used until a language file has been loaded, or if that fails.
#pragma once

#include "Engine/Device/SystemLanguage.h"
#include "Project/Global/Managers/LocalString/LocalStringBase.h"

class SourceLocalString : public LocalStringBase
{
public:
    // Uses English if the language isn't built in.
    explicit SourceLocalString(SystemLanguage language) { TakeMissing(language); }

    // Adds the built-in texts that this table lacks.
    void TakeMissing(SystemLanguage language);

protected:
    SourceLocalString() = default;
};
