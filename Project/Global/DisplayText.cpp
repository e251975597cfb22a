#include "Project/Global/DisplayText.h"

#include "Project/Global/Managers/LocalString/LocalStringManager.h"

DisplayText::DisplayText(GLEnum::MessageStringType id) : std::string(LocalStringMgr().GetMessageString(id)) {}

DisplayText::DisplayText(GLEnum::ButtonStringType id) : std::string(LocalStringMgr().GetButtonString(id)) {}
