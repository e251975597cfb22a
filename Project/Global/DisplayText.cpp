#include "Project/Global/DisplayText.h"

#include "Project/Global/Managers/LocalString/Words.h"

DisplayText::DisplayText(Message id) : std::string(Words(id)) {}

DisplayText::DisplayText(Caption id)
{
    // -1 keeps the standard caption.
    if (int(id) != -1)
        assign(Words(id));
}
