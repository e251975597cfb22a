// The permissions that a phone asks its user for. They are identified by the names that the phone's system gives them.
// The default implementation needs no permissions, so none is ever denied.
#pragma once

#include "Engine/Device/Service.h"

class Permissions
{
public:
    using Names = std::vector<std::string>;

    virtual ~Permissions() = default;

    // Returns the permissions in `rights` that the game doesn't have.
    virtual Names Denied(const Names& /*rights*/) const { return {}; }
    // Asks the player for the permissions. `done` gets those that were refused.
    virtual void Request(const Names& /*rights*/, Handler<const Names&> done) { AnswerLater(done, Names()); }
};
