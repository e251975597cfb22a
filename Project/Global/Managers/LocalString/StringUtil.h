// Turns numbers, times and states into the texts that screens show, and checks what players type.
#pragma once

#include "Engine/Core/AnyValue.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/TimeSpan.h"
#include "Project/Data/Territory/TerritorySimpleData.h"
#include "Project/Global/DisplayText.h"

#include <vector>

class CommonRewardBase;
class Label;
class TerritoryData;
struct ArmUnitTypeData;
struct BuildingLevelData;
struct GuildBuildingData;
struct GuildSubQuestData;
struct QuestData;
struct QuestMissionData;
struct TerritoryHeroData;
struct UserQuestData;

namespace StringUtil
{
// Numbers (StringUtil.Numbers.cpp)

inline constexpr std::string_view MARK_KILO = "K";
inline constexpr std::string_view MARK_MEGA = "M";
inline constexpr std::string_view MARK_GIGA = "G";
inline constexpr std::string_view MARK_TERA = "T";

// "1,234,567"
std::string GetCountString(int64_t count);
// A count above countMax is shortened: "1,234K", "123M".
std::string GetCountString(int64_t countMax, int64_t count);
// With a plain `bool` parameter, a call with an `int` as the third argument would be ambiguous.
std::string GetCountString(int64_t countMax, int64_t count, std::same_as<bool> auto isPlusMark)
{
    return (isPlusMark && count > 0 ? "+" : "") + GetCountString(countMax, count);
}

// These four return the count in red: `GetOverString` if it's above the limit, the others if the player has too little.
std::string GetCountString(int64_t countMax, int64_t reqCount, int64_t haveCount);
std::string GetOverString(int64_t limitCount, int64_t haveCount);
std::string GetKingdomActionConvoyString(int64_t resource, int64_t convoyPoint, int64_t maxCount);
std::string GetKingdomActionFoodString(int64_t requiredCount, int64_t foodCount, int64_t maxCount);

// "-" for a player without a rank.
std::string GetRankString(int64_t count);
// "2nd", "2ème"; the plain number in other languages.
std::string GetOderText(int64_t cntNum);
// Returns "2nd", or in some languages the number and the word for "rank".
std::string GetRankText(int64_t rank);
// Returns "12.5%" for 0.125, with at most `pointLength` decimal places. With `isFixedPoint`, there are always that
// many, as in "12.50%".
std::string GetPercentString(double count, int pointLength, bool isFixedPoint, bool isPlusMark);

// "1d 2h 5s". Units that are 0 are left out, except in " 0s". Without days, the text starts with a space.
std::string GetTextTime(TimeSpan span);
// "1d 2h 5s", without a space at the start, for use in a sentence.
std::string TimeInWords(TimeSpan span);
// "02:00:05" for less than a day, otherwise "1d 2h".
std::string GetBuildTimeString(TimeSpan span);

// Symbols and colours (StringUtil.Marks.cpp)

std::string GetPercentSimbol();
std::string GetLineFeedSimbol();
std::string GetNoInfoSimbol();
std::string GetDelimiterSimbol(bool withSpace);

std::string GetColorToHexString(Color color);
// The marks before and after a text that should have exactly this colour. A plain "[RRGGBB]" would be mixed with the
// label's own colour.
std::string WidgetColorStartSimbol(Color color);
std::string WidgetColorEndSimbol();
std::string Colored(Color color, std::string_view text);
// Puts the marks "[c]" and "[/c]" around every coloured part "[RRGGBB]...[-]" that contains no line break.
std::string ProcessWidgetText(std::string_view source);
// The marks "[RRGGBB]" and "[-]" as regular expressions.
std::string GetWidgetColorStartRegexpPattern();
std::string GetWidgetColorEndRegexpPattern();

// Splitting, joining and checking texts (StringUtil.cpp)

// Fills the title and the value into the format. Both are strings or text IDs. If the title is a string, the value must
// be one too.
std::string GetTitleWithValue(const AnyValue& title, const AnyValue& value, Caption formatType);

std::vector<std::string> stringToArray(std::string_view str);
std::string arrayToString(const std::vector<int>& intArray);
std::string arrayToString(const std::vector<int64_t>& intArray);
std::string arrayToString(const std::vector<std::string>& stringArray);
// Splits at the commas outside double quotes. The quotes stay.
std::vector<std::string> CommaStringSplit(std::string_view str);
// The text between the first startWord and the next endWord, or "" if either is missing.
std::string GetPartString(std::string_view text, std::string_view startWord, std::string_view endWord);
// Sets as much of the text as the label can show, with ".." where it is cut.
void SetCroppedString(Label& label, std::string_view source);

std::string GetBase64EncodedString(std::string_view plainText);
// Throws std::invalid_argument if the text isn't valid Base64.
std::string GetBase64DecodedString(std::string_view encodedText);

// Fills in the player's data that the link asks for, as JSON in Base64. For example, {UID,SID} asks for the user ID and
// the server ID.
std::string OpenURLStringConvert(const std::string& link);

std::string GetMailCheckRegexPattern();
// Whether `GetMailCheckRegexPattern` matches anywhere in the text. Letters of all scripts count as word characters.
bool ContainsMailAddress(std::string_view text);
// Whether the text contains only characters that are allowed in a new name: English letters, digits, Hangul, Kana and
// Han. False for an empty text. Don't check search texts with this, since existing names may contain other characters.
bool InputStringValidate(std::string_view inputText);
std::string GetNewNameTip(const std::string& title, int minCharCount, int maxCharCount);
// `words` are separated by commas. A word in small letters is also found in capitals. A word with capitals is found
// only if the text has the same capitals.
bool HasForbiddenWord(const std::string& text, const std::string& words);

// The names of enumeration values, as players read them (StringUtil.Names.cpp). "" for a value without a name.

template <class Record>
std::string NameOrNothing(const Ptr<Record>& record)
{
    return record ? record->Name() : "";
}

std::string GetPositionName(GLEnum::HeroLikePosition position);
std::string GetFormationName(GLEnum::HeroFormation formation);
std::string GetArmSectionName(GLEnum::ArmSectionType section);
std::string GetHeroSkillType(GLEnum::HeroSkillType type);
std::string GetKingdomLandGroup(GLEnum::KingdomLandGroup group);
std::string GetItemAttriName(GLEnum::ItemAttribute attribute);
std::string GetItemButtonLabelName(GLEnum::ItemButtonType button);
std::string GetVIPBuffNameString(GLEnum::VIPBuffEffectType type);
std::string GetReportString(GLEnum::ReportInfoType type);
std::string GetReportGoTitleString(GLEnum::ReportInfoType type);
std::string GetReportBtnString(GLEnum::ReportInfoType type);
std::string GetBuildingName(GLEnum::BuildingType type);
std::string GetKingdomShrineStatueName(int guildBuildingType);
Caption GetMainBtnStringType(GLEnum::MainButtonType button);
// These five return a default text for an unknown value.
std::string GetLoginType(GLEnum::LoginType loginType);
std::string GetSeasonString(GLEnum::EventSeasonType season);
std::string GetWeatherString(GLEnum::BattleWeatherType weather);
std::string GetTerrianString(GLEnum::BattleTerrainType terrain);
std::string GetArmyBaseStateMessage(GLEnum::KingdomLandType landType);

std::string GetResourceString(GLEnum::ReqResourceType type);
std::string GetShopItemResourceString(GLEnum::ShopItemType type);
std::string GetShopItemResourceString(GLEnum::ShopItemPayType type);
std::string GetHeroItemResourceString(GLEnum::ItemEnchantResourceType type);
// The resource's name, and then `count` in yellow. A count above `countMax` is shortened.
std::string GuildResourceGetCountString(GLEnum::GuildResourceType type, int64_t countMax, int64_t count);
// `GetRewardTypeString` returns a short name, for use beside an icon. `GetRewardTypeFullString` returns the full name.
std::string GetRewardTypeString(GLEnum::QuestRewardType type);
std::string GetRewardTypeFullString(GLEnum::QuestRewardType type);
// The name of the hero, unit, item or story character that the reward is about.
std::string GetRewardTargetName(const CommonRewardBase& reward);
// "GoldX1,500". The count is left out if it's 1, and for a hero.
std::string GetRewardDescriptionString(const CommonRewardBase& reward);

// "3, 1024, 17"
std::string GetKingdomLandAddressString(int worldAddr, int64_t kingdomAddr, int landAddr);
// "3:1024:17". For an army base, the name of its world's capital is in the middle.
std::string GetKingdomLandAddressString(const TerritoryData& holding);
std::string GetWorldKingdomLandAddressString(int worldAddr, int64_t kingdomAddr);
// Returns `startMsg` and then the number of units of each `ArmSectionType`, each on its own line.
std::string GetArmUnitTypeString(const std::string& startMsg, const ArmUnitTypeData& counts);

// What a hero is doing. `GetHeroStateNameString` returns a short name, `GetHeroStateDescString` a whole sentence. Pass
// `info` for a hero of another holding than the current one.
std::string GetHeroStateNameString(const TerritoryHeroData& hero);
std::string GetHeroStateNameString(const TerritorySimpleData::TerrInfoData& info, const TerritoryHeroData& hero,
                                   bool isDispatch);
std::string GetHeroStateDescString(const TerritoryHeroData& hero);

// The guild's buffs (StringUtil.Requirements.cpp)

std::string GetGuildBuffString(GLEnum::GuildBuffEffectType type, double value);
// Describes the effects of a guild's building, one on each line. Pass null as `built` if the guild doesn't have the
// building.
std::string GetShrineBuffInfoString(const GuildBuildingData& building, const BuildingLevelData* built);

// Requirements, such as "Prosperity : 120/300 (Not Met)" (StringUtil.Requirements.cpp)

std::string GetConditionCompleteString();
std::string GetConditionLackString();
std::string GetReqProsperityString(const TerritoryData& holding, int reqProsperity);
std::string GetReqBuildingString(const TerritoryData& holding, const BuildingLevels& levels);
std::string GetReqTechString(const TerritoryData& holding, const TechLevels& levels, bool showCategory = false);
std::string GetReqAchieveCountString(const std::string& title, const std::string& subTitle, int64_t requiredCount,
                                     int64_t achieveCount);
std::string GetReqMainQuestString(const std::string& title, const QuestData& quest, const QuestMissionData& mission);
std::string GetReqGuildBuildingString(const OrderedMap<int, int>& levels);
std::string GetReqGuildShrineString(int reqShrineCount);

// The conditions of quests (StringUtil.Quests.cpp)

// Both return the conditions of the quest's current mission, one on each line. For a mission without conditions, they
// return its message.
std::string GetQuestEndConditionString(const UserQuestData& quest);
std::string GetGuildQuestEndConditionString(const GuildSubQuestData& quest);
} // namespace StringUtil
