#include "Project/Global/CLConst.h"

#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Data/GLEnum/Quests.h"

using namespace GLEnum;

Color CLConst::GetQuestTypeStringOutlineColor(QuestType questType)
{
    switch (questType)
    {
    case QuestType::Daily: return {31, 4, 54};
    case QuestType::CondNormal: return {63, 28, 0};
    case QuestType::CondSocial: return {0, 52, 59};
    case QuestType::CondCheck: return {63, 0, 0};
    case QuestType::Premium: return {68, 0, 0};
    default: return {16, 59, 3};
    }
}

Color CLConst::GetChattingTitleColor(ChattingMessageType messageType, ChattingMessageClass messageClass)
{
    if (messageClass == ChattingMessageClass::Notice)
        return {246, 41, 39};
    switch (messageType)
    {
    case ChattingMessageType::Guild: return {43, 158, 249};
    case ChattingMessageType::Kingdom: return {250, 211, 0};
    case ChattingMessageType::Common: return {76, 177, 29};
    default: return {};
    }
}

Color CLConst::GetDiplomacyStatusColor(GuildDiplomacyStatus diplomacyStatus)
{
    switch (diplomacyStatus)
    {
    case GuildDiplomacyStatus::Alliance: return GUILD_DIPLOMACY_ALLIANCE;
    case GuildDiplomacyStatus::Peace: return GUILD_DIPLOMACY_PEACE;
    case GuildDiplomacyStatus::War: return GUILD_DIPLOMACY_WAR;
    case GuildDiplomacyStatus::Dependency: return GUILD_DIPLOMACY_DEPENDENCY;
    case GuildDiplomacyStatus::Master: return GUILD_DIPLOMACY_MASTER;
    default: return GUILD_DIPLOMACY_NONE;
    }
}

Color CLConst::GetHeroBtnColor(bool isActive)
{
    return isActive ? Color{255, 204, 0} : Color{159, 118, 74};
}

Color CLConst::GetHeroBtnOutlineColor(bool isActive)
{
    return isActive ? Color{138, 70, 0} : Color{62, 39, 15};
}

Color CLConst::GetHeroStateLabelColor(bool isStandby)
{
    return isStandby ? Color{} : Color{246, 183, 0};
}

Color CLConst::GetHeroStatColor(int64_t value)
{
    if (value >= 160)
        return {255, 112, 0};
    return value >= 120 ? Color{255, 228, 0} : Color{};
}
