#include "Project/Global/DisplayText.h"

#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

DisplayText::DisplayText(GLEnum::MessageStringType id) : std::string(GL::Inst().LocalStringMgr().GetMessageString(id))
{
}

DisplayText::DisplayText(GLEnum::ButtonStringType id) : std::string(GL::Inst().LocalStringMgr().GetButtonString(id)) {}
