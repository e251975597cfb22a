#include "Project/Global/NotBuiltYet.h"

#include "Engine/Core/Format.h"
#include "Project/Global/GL.h"

void NotBuiltYet(std::string_view screen)
{
    GL::Inst().ShowInstantMessage(Format("{0} is not built yet.", screen));
}
