#include "Project/Data/Common/Record.h"

#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

std::string FormatText(int64_t formatID)
{
    return GL::Inst().LocalStringMgr().FormatCode().GetFormatContents(formatID);
}

std::string FormatText(const std::string& formatValue)
{
    return GL::Inst().LocalStringMgr().FormatCode().GetFormatContents(formatValue);
}
