#pragma once

#include "Engine/Scene/Timer.h"

// Calls a handler at regular intervals, in game time or in real time. To stop it, destroy it.
using SimpleTimer = Timer;
