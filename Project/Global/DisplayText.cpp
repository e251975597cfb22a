#include "Project/Global/DisplayText.h"

#include "Project/Global/Managers/LocalString/LocalStringManager.h"

DisplayText::DisplayText(GLEnum::MessageStringType id) : std::string(LocalStringMgr().GetMessageString(id)) {}

DisplayText::DisplayText(GLEnum::ButtonStringType id)
{
    // -1 keeps the standard caption.
    if (int(id) != -1)
        assign(LocalStringMgr().GetButtonString(id));
}
