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
// Above countMax it is cut short: "1,234K", "123M".
std::string GetCountString(int64_t countMax, int64_t count);
// Only a real bool comes here, so that a count of any integer type finds the next one.
std::string GetCountString(int64_t countMax, int64_t count, std::same_as<bool> auto isPlusMark)
{
    return (isPlusMark && count > 0 ? "+" : "") + GetCountString(countMax, count);
}

// These four are coloured as a lack when the player has too little, or more than the limit.
std::string GetCountString(int64_t countMax, int64_t reqCount, int64_t haveCount);
std::string GetOverString(int64_t limitCount, int64_t haveCount);
std::string GetKingdomActionConvoyString(int64_t resource, int64_t convoyPoint, int64_t maxCount);
std::string GetKingdomActionFoodString(int64_t requiredCount, int64_t foodCount, int64_t maxCount);

// "-" for who has no rank.
std::string GetRankString(int64_t count);
// "2nd", "2ème"; the plain number in other languages.
std::string GetOderText(int64_t cntNum);
// The ordinal, or the number with the language's word for a rank.
std::string GetRankText(int64_t rank);
// 0.125 is "12.5%", or "12.50%" with a fixed point of two places.
std::string GetPercentString(double count, int pointLength, bool isFixedPoint, bool isPlusMark);

// "1d 2h 5s". Without days it begins with a blank.
std::string GetTextTime(TimeSpan span);
// The same for a sentence, which has a blank of its own before it.
std::string TimeInWords(TimeSpan span);
// "02:00:05", and from one day on "1d 2h".
std::string GetBuildTimeString(TimeSpan span);

// Symbols and colours (StringUtil.Marks.cpp)

std::string GetPercentSimbol();
std::string GetLineFeedSimbol();
std::string GetNoInfoSimbol();
std::string GetDelimiterSimbol(bool withSpace);

std::string GetColorToHexString(Color color);
// A run between these two shows its colour unmixed with the label's own.
std::string WidgetColorStartSimbol(Color color);
std::string WidgetColorEndSimbol();
std::string Colored(Color color, std::string_view text);
// Makes every "[RRGGBB]...[-]" that stays on one line such a run.
std::string ProcessWidgetText(std::string_view source);
// The two marks of a run, as regular expressions.
std::string GetWidgetColorStartRegexpPattern();
std::string GetWidgetColorEndRegexpPattern();

// Plain texts (StringUtil.cpp)

// Title and value are texts, captions or messages. What is missing stays empty.
std::string GetTitleWithValue(const AnyValue& title, const AnyValue& value, Caption formatType);

std::vector<std::string> stringToArray(std::string_view str);
std::string arrayToString(const std::vector<int>& intArray);
std::string arrayToString(const std::vector<int64_t>& intArray);
std::string arrayToString(const std::vector<std::string>& stringArray);
// Splits at the commas outside double quotes. The quotes stay.
std::vector<std::string> CommaStringSplit(std::string_view str);
// What stands between the first startWord and the next endWord; "" without them.
std::string GetPartString(std::string_view text, std::string_view startWord, std::string_view endWord);
// Sets as much of the text as the label can show, with ".." where it is cut.
void SetCroppedString(Label& label, std::string_view source);

std::string GetBase64EncodedString(std::string_view plainText);
// Throws std::invalid_argument for what is no Base64.
std::string GetBase64DecodedString(std::string_view encodedText);

// Replaces a block in braces, such as {UID,SID}, by the Base64 of a JSON object with those facts of the player.
std::string OpenURLStringConvert(const std::string& link);

std::string GetMailCheckRegexPattern();
// Whether that pattern is found anywhere in it, with the word characters of all scripts.
bool ContainsMailAddress(std::string_view text);
// A new name is made of Latin letters without accents, digits, Hangul, Kana and Han. Those of the world's own lords,
// guilds and towns aren't, so a search takes any.
bool InputStringValidate(std::string_view inputText);
// What the player reads beside the field for such a name.
std::string GetNewNameTip(const std::string& title, int minCharCount, int maxCharCount);
// `words` has commas between them. They keep their case: one in small letters also catches capitals, but not the other
// way round.
bool HasForbiddenWord(const std::string& text, const std::string& words);

// Names of the game's values (StringUtil.Names.cpp). What has no name gives "".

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
// Here what is unknown counts as a guest, spring, sun, flat land, and a base that is not ready.
std::string GetLoginType(GLEnum::LoginType loginType);
std::string GetSeasonString(GLEnum::EventSeasonType season);
std::string GetWeatherString(GLEnum::BattleWeatherType weather);
std::string GetTerrianString(GLEnum::BattleTerrainType terrain);
std::string GetArmyBaseStateMessage(GLEnum::KingdomLandType landType);

std::string GetResourceString(GLEnum::ReqResourceType type);
std::string GetShopItemResourceString(GLEnum::ShopItemType type);
std::string GetShopItemResourceString(GLEnum::ShopItemPayType type);
std::string GetHeroItemResourceString(GLEnum::ItemEnchantResourceType type);
// The name, and the count in yellow.
std::string GuildResourceGetCountString(GLEnum::GuildResourceType type, int64_t countMax, int64_t count);
// The short caption, for beside an icon, and the whole one.
std::string GetRewardTypeString(GLEnum::QuestRewardType type);
std::string GetRewardTypeFullString(GLEnum::QuestRewardType type);
// The hero, unit, item or story character that it is about.
std::string GetRewardTargetName(const CommonRewardBase& reward);
// "GoldX1,500"; one of a thing, and a hero, come without a count.
std::string GetRewardDescriptionString(const CommonRewardBase& reward);

// "3, 1024, 17"
std::string GetKingdomLandAddressString(int worldAddr, int64_t kingdomAddr, int landAddr);
// "3:1024:17"; an army base has its world's capital in the middle.
std::string GetKingdomLandAddressString(const TerritoryData& holding);
std::string GetWorldKingdomLandAddressString(int worldAddr, int64_t kingdomAddr);
// Under `startMsg`, a line for each section of the army.
std::string GetArmUnitTypeString(const std::string& startMsg, const ArmUnitTypeData& counts);

// What a hero is doing: a word, for the current holding or the one that `info` sums up, and a sentence.
std::string GetHeroStateNameString(const TerritoryHeroData& hero);
std::string GetHeroStateNameString(const TerritorySimpleData::TerrInfoData& info, const TerritoryHeroData& hero,
                                   bool isDispatch);
std::string GetHeroStateDescString(const TerritoryHeroData& hero);

// The guild's buffs (StringUtil.Requirements.cpp)

std::string GetGuildBuffString(GLEnum::GuildBuffEffectType type, double value);
// A line for each effect, by the count of shrines in `built`; without that, the table's general text.
std::string GetShrineBuffInfoString(const GuildBuildingData& building, const BuildingLevelData* built);

// Requirements (StringUtil.Requirements.cpp): "Prosperity : 120/300 (Not Met)", coloured as met or not. A table gives a
// line for each entry. The guild is the player's own.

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

// What a mission asks (StringUtil.Quests.cpp): such a line for each of its conditions, or else its message.

std::string GetQuestEndConditionString(const UserQuestData& quest);
std::string GetGuildQuestEndConditionString(const GuildSubQuestData& quest);
} // namespace StringUtil
