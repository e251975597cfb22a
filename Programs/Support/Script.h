#pragma once

#include <iosfwd>

// Plays commands, one a line, as a Player; `./look --help` lists them. What `read` and `tree` find goes to `out`. The
// first line that fails throws a Player::Failure that names it.
void PlayScript(std::istream& script, std::ostream& out);
