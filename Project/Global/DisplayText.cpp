#include "Project/Global/DisplayText.h"

#include "Project/Global/Managers/LocalString/Words.h"

DisplayText::DisplayText(Message id) : std::string(Words(id)) {}

DisplayText::DisplayText(Caption id)
{
    // -1 leaves the text empty, so that a dialog shows its standard caption.
    if (int(id) != -1)
        assign(Words(id));
}
