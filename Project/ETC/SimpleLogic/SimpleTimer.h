#pragma once

#include "Engine/Scene/Timer.h"

// Calls back at an interval, in game time or in real time; it is stopped by destroying it.
using SimpleTimer = Timer;
