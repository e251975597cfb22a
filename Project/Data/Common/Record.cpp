#include "Project/Data/Common/Record.h"

#include "Project/Global/Managers/LocalString/LocalStringManager.h"

std::string FormatText(int64_t formatID)
{
    return LocalStringMgr().FormatCode().GetFormatContents(formatID);
}

std::string FormatText(const std::string& formatValue)
{
    return LocalStringMgr().FormatCode().GetFormatContents(formatValue);
}
