// The built-in texts of one language. A text in a language file replaces the built-in one.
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
