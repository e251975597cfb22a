#pragma once

#include <iosfwd>

class GameRun;

// Plays a script, a command a line, against the running application; ./look --help lists the commands. What it reads
// goes to `out`. Given a run that has not started, it starts it: as a new player, unless the first command is "start".
// The first line that can't be done throws a Player::Failure that names it.
void PlayScript(std::istream& script, std::ostream& out, GameRun* run = nullptr);
