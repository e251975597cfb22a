#pragma once

#include "Engine/Core/NamedEnum.h"

#include <vector>

namespace FacebookConst
{
// What a player lets the game see, by Facebook's own names.
NAMED_ENUM(AccessPermission, public_profile, user_friends, email);

// Their names, with commas between them.
inline std::string MakePermission(const std::vector<AccessPermission>& permissions)
{
    std::string names;
    for (const AccessPermission permission : permissions)
        names += (names.empty() ? "" : ",") + NameOf(permission);
    return names;
}
} // namespace FacebookConst
