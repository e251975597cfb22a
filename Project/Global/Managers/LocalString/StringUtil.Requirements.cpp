#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Engine/Core/Format.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/DisplayText.h"
#include "Project/Global/Managers/LocalString/Words.h"

using namespace GLEnum;

namespace StringUtil
{
namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;

std::string Line(bool isMet, const DisplayText& title, const std::string& detail)
{
    return Colored(isMet ? CLConst::DEFAULT_CONDITION_COLOR : CLConst::LACK_CONDITION_COLOR,
                   title + GetDelimiterSimbol(true) + detail + (detail.empty() ? "" : " ") +
                       (isMet ? GetConditionCompleteString() : GetConditionLackString()));
}

std::string Levels(int actual, int required)
{
    return Format("{0}{1}/{0}{2}", Words(Caption::LevelMark), actual, required);
}

void AddLine(std::string& text, const std::string& line)
{
    text += (text.empty() ? "" : "\n") + line;
}

// Technologies from quests have no tab of their own, so they show the title of tab 1.
std::string CategoryOf(const TechnologyData& tech)
{
    const int tab = tech.m_TechCategory == TechCategory::QuestTech ? 1 : int(tech.m_TechCategory);
    return Format("[{0}] ", LocalStringMgr().GetPopupTabTitle(PopupType::LaboratoryPopup, tab));
}

std::string BuffNumber(GuildBuffEffectType type, double value)
{
    using enum GuildBuffEffectType;
    switch (type)
    {
    case PlusGuildMemberCount:
    case PlusDailyDonationCount:
    case PlusBlockUserCount:
    case PlusGuildConstructionLineCount:
    case PlusArmUnitDrillLineCount:
    case PlusTechResearchLineCount:
    case PlusConstructionLineCount: return Format("{0:N0}", value);
    case IncreasingBigCrackProbability: return Format("{0:N1}", value * 100);
    default: return type != None && IsMember(type) ? Format("{0:N1}%", value * 100) : "";
    }
}

std::string ShrineEffectLine(const GuildBuildingData& building, const GuildBuildingData::EffectData& effect,
                             bool isPrimary, int shrineCount)
{
    const std::string description = building.GetEffectDesc(effect.m_EffectType, isPrimary);
    if (description.empty())
        Log::Warning(Format("StringUtil::GetShrineBuffInfoString:: GuildBuilding {0} {1} BuffType : '{2}' "
                            "Description Empty",
                            building.Name(), isPrimary ? "Primary" : "Normal", NameOf(effect.m_EffectType)));
    if (!effect.IsShrineCountFlag())
        return description;
    return TryFormat(description, GetGuildBuffString(effect.m_EffectType, effect.m_EffectValue * shrineCount))
        .value_or(description);
}
} // namespace

std::string GetConditionCompleteString()
{
    return "(" + DisplayText(Caption::ConditionComplete) + ")";
}

std::string GetConditionLackString()
{
    return "(" + DisplayText(Caption::ConditionLack) + ")";
}

std::string GetReqProsperityString(const TerritoryData& holding, int reqProsperity)
{
    return Line(holding.CheckRequiredProsperityCondition(reqProsperity), Caption::Prosperity,
                Format("{0}/{1}", holding.TotalProsperity(), reqProsperity));
}

std::string GetReqBuildingString(const TerritoryData& holding, const BuildingLevels& levels)
{
    std::string text;
    for (const auto& [type, level] : levels)
        if (const Ptr<BuildingData> building = type == BuildingType::None ? nullptr : DM::Inst().GetBuildingData(type))
            AddLine(text, Line(holding.CheckRequiredBuildingCondition(type, level), Caption::ReqBuilding,
                               building->Name() + " " + Levels(holding.GetActualBuildingLevel(type), level)));
    return text;
}

std::string GetReqTechString(const TerritoryData& holding, const TechLevels& levels, bool showCategory)
{
    std::string text;
    for (const auto& [type, level] : levels)
    {
        if (type == int(TechnologyType::None))
            continue;
        const Ptr<TechnologyData> tech = DM::Inst().GetTechData(type);
        const std::string name = tech ? (showCategory ? CategoryOf(*tech) : "") + tech->Name() + " " : "";
        AddLine(text, Line(holding.CheckRequiredTechCondition(type, level), Caption::ReqTechnology,
                           name + Levels(holding.GetActualTechnologyLevel(type), level)));
    }
    return text;
}

std::string GetReqAchieveCountString(const std::string& title, const std::string& subTitle, int64_t requiredCount,
                                     int64_t achieveCount)
{
    return Line(achieveCount >= requiredCount, title,
                subTitle + (subTitle.empty() ? "" : " ") + GetCountString(COUNT_MAX, achieveCount) + "/" +
                    GetCountString(COUNT_MAX, requiredCount));
}

std::string GetReqMainQuestString(const std::string& title, const QuestData& quest, const QuestMissionData& mission)
{
    const std::string name = mission.Title();
    return Line(User().IsClearMainMissionID(quest.m_ID, mission.m_ID), title, name.empty() ? "" : "[" + name + "]");
}

// ---- Requirements for constructing guild buildings

std::string GetReqGuildBuildingString(const OrderedMap<int, int>& levels)
{
    const Ptr<MyGuildData>& guild = Guilds().MyGuild();
    std::string text;
    for (const auto& [type, level] : levels)
    {
        // In the table, type 0 means that no building is required.
        const auto building = type > 0 ? GuildTable().m_GuildBuildingDataDict.Get(type) : nullptr;
        if (guild && building)
            AddLine(text, Line(guild->CheckRequiredBuildingCondition(type, level), Caption::ReqBuilding,
                               building->Name() + " " + Levels(guild->GetActualBuildingLevel(type), level)));
    }
    return text;
}

std::string GetReqGuildShrineString(int reqShrineCount)
{
    const Ptr<MyGuildData>& guild = Guilds().MyGuild();
    if (!guild)
        return "";
    return Line(guild->CheckRequiredShrineCountCondition(reqShrineCount), Caption::ReqShrineCount,
                Format("{0}/{1}", guild->m_ShrineCount, reqShrineCount));
}

// ---- Buffs from guilds and shrines

std::string GetGuildBuffString(GuildBuffEffectType type, double value)
{
    return Colored(value >= 0 ? CLConst::TEXT_YELLOW_COLOR : CLConst::TEXT_RED_COLOR, BuffNumber(type, value));
}

std::string GetShrineBuffInfoString(const GuildBuildingData& building, const BuildingLevelData* built)
{
    const Ptr<GuildBuildingData::LevelData> level = building.GetLevelData(1);
    if (!level)
        return "";
    if (!built)
        return level->BuffInfo();
    std::string text;
    for (const bool isPrimary : {true, false})
        for (const auto& effect : isPrimary ? level->GetPrimaryEffectList() : level->GetEffectList())
            text += "\n" + ShrineEffectLine(building, *effect, isPrimary, built->m_BuildingCount);
    return text.erase(0, 1);
}
} // namespace StringUtil
