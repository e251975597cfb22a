#include "Project/Global/Managers/LocalString/Words.h"

#include "Project/Global/Managers/LocalString/StringUtil.h"

std::string Titled(Caption title, const std::string& value)
{
    return LocalStringMgr().GetTitleValueString(title, value);
}

std::string Titled(Caption title, int64_t count, int64_t countMax)
{
    return Titled(title, StringUtil::GetCountString(countMax, count));
}
