// The rights that a phone asks its owner for, by their names there. This system asks for none, so none is denied.
#pragma once

#include "Engine/Device/Service.h"

class Permissions
{
public:
    using Names = std::vector<std::string>;

    virtual ~Permissions() = default;

    // Those of the rights that the game does not have.
    virtual Names Denied(const Names& /*rights*/) const { return {}; }
    // Asks the player, and answers with the rights that were refused.
    virtual void Request(const Names& /*rights*/, Handler<const Names&> done) { AnswerLater(done, Names()); }
};
