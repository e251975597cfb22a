// The texts of a built-in language. They are used until a language file has been loaded, or if that fails.
#pragma once

#include "Engine/Device/SystemLanguage.h"
#include "Project/Global/Managers/LocalString/LocalStringBase.h"

class SourceLocalString : public LocalStringBase
{
public:
    // Uses English if the language isn't built in.
    explicit SourceLocalString(SystemLanguage language) { TakeMissing(language); }

    // Adds the built-in texts of this language. Texts that are already set stay as they are.
    void TakeMissing(SystemLanguage language);

protected:
    SourceLocalString() = default;
};
