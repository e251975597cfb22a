#include "Project/Popup/Common/Lands/PropertyLine.h"

#include "Engine/Core/Format.h"
#include "Project/Data/GLEnum/StringIDs.h"

std::string PropertyLine(Caption caption, const DisplayText& value)
{
    return Format("{0} : [b]{1}[/b]", DisplayText(caption), value.empty() ? DisplayText(Caption::KingdomEmpty) : value);
}
