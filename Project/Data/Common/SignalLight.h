#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"

// The colour that tells how long a lord has been away; `otherwise` when the table has none for so long.
GLEnum::SignalLightType SignalLightOf(DateTime lastLogin, GLEnum::SignalLightType otherwise);
