#pragma once

#include <iosfwd>

class GameRun;

// Plays a script with one command per line. ./look --help lists the commands. Their output goes to `out`. The first
// command that fails throws a Player::Failure that names its line.
//
// If `run` hasn't been started yet, this starts it. Without a `run`, the game must already be running.
void PlayScript(std::istream& script, std::ostream& out, GameRun* run = nullptr);
