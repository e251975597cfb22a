#pragma once

#include <iosfwd>

class GameRun;

// Plays a script, a command a line, against the running application; ./look --help lists the commands. Their output
// goes to `out`. A run that has not started is started first: as a new player, unless the first command is "start". The
// first command that fails throws a Player::Failure that names its line.
void PlayScript(std::istream& script, std::ostream& out, GameRun* run = nullptr);
