#pragma once

#include "Engine/Core/NamedEnum.h"

#include <vector>

namespace FacebookConst
{
// What the player allows the game to read, with the names that Facebook uses.
NAMED_ENUM(AccessPermission, public_profile, user_friends, email);

inline std::string MakePermission(const std::vector<AccessPermission>& permissions)
{
    std::string names;
    for (const AccessPermission permission : permissions)
        names += (names.empty() ? "" : ",") + NameOf(permission);
    return names;
}
} // namespace FacebookConst
