#include "Project/Data/Common/Store.h"

void WarnRepeatedKey(std::string_view who, const std::string& key)
{
    Log::Warning(std::string(who) + "(" + key + ") key has already existed!");
}

void WarnMissingKey(std::string_view who, const std::string& key)
{
    Log::Warning(std::string(who) + "(" + key + "): key has not found!");
}
