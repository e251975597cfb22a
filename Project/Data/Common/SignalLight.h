#pragma once

#include "Engine/Core/DateTime.h"
#include "Project/Data/GLEnum.h"

// The colour that shows how long ago a lord last signed in; `otherwise` if the table has no colour for that time.
GLEnum::SignalLightType SignalLightOf(DateTime lastLogin, GLEnum::SignalLightType otherwise);
