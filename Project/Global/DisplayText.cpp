#include "Project/Global/DisplayText.h"

#include "Project/Global/Managers/LocalString/Words.h"

DisplayText::DisplayText(GLEnum::MessageStringType id) : std::string(Words(id)) {}

DisplayText::DisplayText(GLEnum::ButtonStringType id)
{
    // -1 keeps the standard caption.
    if (int(id) != -1)
        assign(Words(id));
}
