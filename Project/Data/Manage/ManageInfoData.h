#pragma once
// The management table: the tuning constants and twenty small lists. Most returned lists are in the order of the table.
// Looking up a key that doesn't exist returns null or 0.

#include "Engine/Core/Geometry.h"
#include "Project/Data/ArmyBase/ArmyBaseCodeData.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Hero/HeroCollectionData.h"
#include "Project/Data/Manage/ManageConstants.h"

#include <map>

struct KingdomLandData;

class ManageInfoData : public ManageConstants
{
public:
    struct BoardData
    {
        explicit BoardData(const TableRow& row);

        std::string BoardTitle() const { return FormatText(m_BoardTitleFmID); }
        std::string BoardURL() const { return FormatText(m_BoardURLFmID); }
        std::string Description() const { return FormatText(m_DescriptionFmID); }

        int m_BoardID = 0;
        GLEnum::ManageBoardType m_BoardType{};
        int64_t m_BoardTitleFmID = 0;
        int64_t m_BoardURLFmID = 0;
        int64_t m_DescriptionFmID = 0;
        std::string m_ProfileSpriteName;
    };

    // The colour of another player's signal light. It tells how long ago that player last signed in: at least
    // `m_LoginMinDurationTime` seconds, but less than `m_LoginMaxDurationTime` seconds.
    struct SignalLightData
    {
        explicit SignalLightData(const TableRow& row);

        GLEnum::SignalLightType m_SignalLightType{};
        int64_t m_LoginMinDurationTime = 0;
        int64_t m_LoginMaxDurationTime = 0;
    };

    struct SkillTransPaymentData
    {
        explicit SkillTransPaymentData(const TableRow& row);

        int m_HeroGrade = 0;
        int m_SkillSlotID = 0;
        int64_t m_GoldCount = 0;
        int m_DiamondCount = 0;
    };

    struct HeroGradeCollectRewardData : CommonRewardBase
    {
        explicit HeroGradeCollectRewardData(const TableRow& row);

        int m_Grade = 0;
    };

    struct DizedRewardData : CommonRewardBase
    {
        explicit DizedRewardData(const TableRow& row);

        int m_InvitationCount = 0;
    };

    // An achievement that the player can share, with its picture and the reward for sharing.
    struct FacebookBoastData : CommonRewardBase
    {
        explicit FacebookBoastData(const TableRow& row);

        int m_FBBoastID = 0;
        std::string m_ImageURL;
        GLEnum::FacebookShareType m_ConditionType{};
        int m_Condition1 = 0; // depends on m_ConditionType, for instance a hero's grade; -1 for none
        int m_Condition2 = 0;
        int m_Condition3 = 0;
    };

    struct UserSymbolData
    {
        explicit UserSymbolData(const TableRow& row);

        int m_SymbolID = 0;
        GLEnum::UserSymbolType m_SymbolType{};
        std::string m_ProfileSpriteName;
    };

    struct UserSymbolColorData
    {
        explicit UserSymbolColorData(const TableRow& row);

        int m_SymbolColorID = 0;
        GLEnum::UserSymbolType m_SymbolType{};
        Color m_Color;
    };

    // What lands of one type produce.
    struct TerritoryInfoData
    {
        explicit TerritoryInfoData(const TableRow& row);

        GLEnum::KingdomLandType m_KingdomLandType{};
        int m_GoldCountPerReport = 0;
        int m_FoodCountPerReport = 0;
        int m_WoodCountPerReport = 0;
        int m_IronCountPerReport = 0;
        int m_WaterCountPerDay = 0;
        int m_FireCountPerDay = 0;
        int m_LightCountPerDay = 0;
        int m_WindCountPerDay = 0;
        int m_EarthCountPerDay = 0;
        float m_IncreaseRateByProsperity = 0;
    };

    struct WeatherInfoData
    {
        explicit WeatherInfoData(const TableRow& row);

        GLEnum::EventSeasonType m_SeasonType{};
        GLEnum::BattleWeatherType m_WeatherType{};
        float m_Probability = 0;
    };

    struct TerrainShares
    {
        float flatLand = 0;
        float mountain = 0;
        float river = 0;
    };

    explicit ManageInfoData(const TableRow& table);
    ~ManageInfoData();

    // ---- What the player can do with a land

    std::vector<GLEnum::KingdomActionType> GetActionTypeList(GLEnum::KingdomLandType landType,
                                                             GLEnum::KingdomLandHoldingType holdingType) const;
    // What the player can do with this land, such as attack it. This depends on who holds the land: nobody, another
    // player, or the player. If it's the player, it also depends on whether the land is the current holding.
    std::vector<GLEnum::KingdomActionType> GetActionTypeList(const KingdomLandData& land) const;

    // ---- What lands produce

    Ptr<TerritoryInfoData> GetTerritoryInfoData(GLEnum::KingdomLandType landType) const;

    // ---- Extra buffs for the primary town

    const BuffEffects& PrimaryTerrEffects() const { return m_PrimaryTerritoryEffectDict; }
    double GetPrimaryTerrEffectData(GLEnum::BuffEffectType type) const;
    std::vector<GLEnum::BuffEffectType> GetPrimaryTerrEffectDataList() const;

    // ---- Chance to find a fortress

    // How much heroes of this level raise the chance to find a bandits' fortress, which the code calls a "big crack".
    float GetBigCrackProbIncData(int level) const;

    // ---- IDs and names of the worlds

    int RealWorldCount() const;
    std::vector<int> RealWorldIDList() const;
    std::string RealWorldName(int worldID) const;

    // ---- Weather in each season

    std::vector<Ptr<WeatherInfoData>> GetWeatherInfoDataList(GLEnum::EventSeasonType season) const;

    // ---- Army bases

    Ptr<ArmyBaseCodeData> GetArmyBaseCodeData(int worldID, int landIndex) const;
    Ptr<ArmyBaseCodeData> GetArmyBaseCapitalCodeData(int worldID) const;
    std::vector<Ptr<ArmyBaseRouteData>> GetArmyBaseRouteDataList(int worldID, int landIndex) const;
    // How much of this world's army bases is flat land, mountain and river. All three shares are 0 if the table has no
    // data for the world.
    TerrainShares GetArmyBaseFieldType(int worldID) const;

    // ---- Prices of transferring skills and properties (talents) between heroes

    Ptr<SkillTransPaymentData> GetSkillTransPaymentData(int grade, int slotID) const;
    std::vector<Store<int, SkillTransPaymentData>> GetSkillTransPaymentDataList() const;
    int GetAttributeTransDiaCount(GLEnum::HeroAttrTransType type) const;

    // ---- Diamonds paid or received for exchanging a hero

    int GetChangeTempleHeroData(int grade) const;
    std::vector<int> GetChangeTempleHeroDataList() const;

    // ---- How heroes rate their commander

    // How well a hero accepts a commander. `relativeValue` is the commander's stats divided by the hero's stats.
    float GetHeroStatRelativeValue(float relativeValue) const;

    // ---- Rewards for hero collections

    std::vector<Ptr<HeroGradeCollectRewardData>> GetHeroGradeCollectRewardDataList(int grade) const;
    // For each collection, the first step whose reward the player hasn't taken yet. If all rewards are taken, the last
    // step, marked as complete.
    std::vector<Ptr<HeroCollectionData>> GetHeroCollectionDataList() const;
    // The steps whose reward the player can take now, in collections that include this hero.
    std::vector<Ptr<HeroCollectionData>> GetNewCompleteHeroCollectionDataList(int heroID) const;

    // ---- Prices of skipping waits

    // The price in diamonds of skipping `seconds` of a wait. `GetRequiredDiaCount` is for the tasks of a holding, such
    // as a construction.
    static int64_t GetDiaCount(int64_t seconds, int secondsPerDiamond)
    {
        return seconds > 0 && secondsPerDiamond > 0 ? std::min(seconds / secondsPerDiamond, INT64_MAX - 1) + 1 : 0;
    }
    int64_t GetRequiredDiaCount(int64_t seconds) const { return GetDiaCount(seconds, m_TaskSecondsPerDiamond); }

    // ---- Linked web pages

    Ptr<BoardData> GetBoardData(int boardID) const;
    Ptr<BoardData> GetBoardData(GLEnum::ManageBoardType type) const;
    std::vector<Ptr<BoardData>> GetBoardList() const;
    std::vector<Ptr<BoardData>> GetBoardList(GLEnum::ManageBoardType type) const;

    // ---- Lights that show when players last signed in

    std::vector<Ptr<SignalLightData>> GetLightList() const;

    // ---- Rewards for inviting friends and sharing

    std::vector<int> GetDizedRewardInvitationList() const;
    Ptr<DizedRewardData> GetDizedRewardData(int invitationCount) const;
    Ptr<FacebookBoastData> GetFacebookBoastData(GLEnum::FacebookShareType type, int condition) const;

    // ---- Players' symbols and their colours

    Ptr<UserSymbolData> GetUserSymbolData(int symbolID) const;
    Ptr<UserSymbolData> GetUserSymbolData(GLEnum::UserSymbolType type) const;
    std::vector<Ptr<UserSymbolData>> GetUserSymbolDataList(GLEnum::UserSymbolType type) const;
    std::vector<int> GetUserSymbolDataIDList(GLEnum::UserSymbolType type) const;
    Ptr<UserSymbolColorData> GetUserSymbolColorData(int colorID) const;
    Ptr<UserSymbolColorData> GetUserSymbolColorData(GLEnum::UserSymbolType type) const;
    std::vector<Ptr<UserSymbolColorData>> GetUserSymbolColorDataList(GLEnum::UserSymbolType type) const;
    std::vector<int> GetUserSymbolColorDataIDList(GLEnum::UserSymbolType type) const;

private:
    void ReadLands(const TableRow& table);
    void ReadArmyBases(const TableRow& table);
    void ReadHeroPrices(const TableRow& table);
    void ReadHeroCollections(const TableRow& table);
    void ReadCommunity(const TableRow& table);

    std::map<std::pair<GLEnum::KingdomLandType, GLEnum::KingdomLandHoldingType>, std::vector<GLEnum::KingdomActionType>>
        m_ActionTypeDict;
    Store<GLEnum::KingdomLandType, TerritoryInfoData> m_TerritoryInfoDataDict;
    BuffEffects m_PrimaryTerritoryEffectDict;
    OrderedMap<int, float> m_BigCrackProbIncDataDict;
    OrderedMap<int, int64_t> m_RealWorldDataDict;
    Groups<GLEnum::EventSeasonType, WeatherInfoData> m_WeatherBySeason;

    Store<std::string, ArmyBaseCodeData> m_ArmyBaseCodeDataDict;
    Groups<int, ArmyBaseCodeData> m_CapitalsByWorld;
    OrderedMap<std::string, Store<int, ArmyBaseRouteData>> m_RoutesByLand;

    OrderedMap<int, Store<int, SkillTransPaymentData>> m_SkillTransPaymentDataDict;
    OrderedMap<GLEnum::HeroAttrTransType, int> m_AttributeTransPaymentDict;
    OrderedMap<int, int> m_ChangeTempleHeroDataDict;
    std::map<float, float> m_HeroStatRelativeDict;
    OrderedMap<int, Store<GLEnum::QuestRewardType, HeroGradeCollectRewardData>> m_HeroGradeCollectRewardDict;
    Groups<int, HeroCollectionData> m_HeroCollectionDataDict;

    Store<int, BoardData> m_BoardDataDict;
    Groups<GLEnum::ManageBoardType, BoardData> m_BoardsByType;
    Store<GLEnum::SignalLightType, SignalLightData> m_LightDataDict;
    Store<int, DizedRewardData> m_DizedRewardDict;
    OrderedMap<GLEnum::FacebookShareType, Groups<int, FacebookBoastData>> m_Boasts;
    Store<int, UserSymbolData> m_UserSymbolDataDict;
    Groups<GLEnum::UserSymbolType, UserSymbolData> m_SymbolsByType;
    Store<int, UserSymbolColorData> m_UserSymbolColorDataDict;
    Groups<GLEnum::UserSymbolType, UserSymbolColorData> m_ColorsByType;
};
