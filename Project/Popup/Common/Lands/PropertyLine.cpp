#include "Project/Popup/Common/Lands/PropertyLine.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

std::string PropertyLine(Caption caption, const DisplayText& value)
{
    return DisplayText(caption) + StringUtil::GetDelimiterSimbol(true) + "[b]" +
           (value.empty() ? DisplayText(Caption::KingdomEmpty) : value) + "[/b]";
}
