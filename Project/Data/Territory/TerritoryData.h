#pragma once
// One holding of the player: a town of twelve lands, a shrine or an army base. Replies fill it (TerritoryDataSerializer
// whole, TerritoryDataExtractor piece by piece), the map scenes step it, and screens read it and hear its events.
//
// Times are the server's; DateTime() is none. A hired ID of -1 is no hero. Of a repeated key the first record stays.
// Lists are new, in the order of their table unless they are called sorted. Nothing that is computed is cached.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Data/Army/IArmCorpsData.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/Record.h"
#include "Project/Data/Territory/HoldingRef.h"
#include "Project/Global/DisplayText.h"

#include <array>
#include <set>

class BuffSums;
class HeroSklllNotifyMgr;
class ItemMoves;
struct ArmCorpsData;
struct ArmUnitDrillData;
struct ArmUnitTechBuffData;
struct ArmUnitTypeData;
struct ArmyBaseHeroData;
struct CommonCBData;
struct DeployBuildingData;
struct DispatchHeroData;
struct HeroBuffs;
struct HeroCorpsData;
struct HeroHealingData;
struct HeroShrineExpData;
struct HeroSkillNotifyData;
struct HeroTransItemInfoData;
struct HeroUnitData;
struct IQuickButtonTaskData;
struct ITerritoryHeroItemData;
struct ItemGainedData;
struct ItemStorageData;
struct ItemUsingData;
struct KingdomLandData;
struct NeighborLandData;
struct NeighborTaxLandData;
struct PromotionData;
struct ShrineExplorationInfoData;
struct TechResearchData;
struct TerritoryHeroData;
struct TerritoryLandData;
struct TerritorySimpleData;
struct TimedTask;
struct TotalLandData;
struct TradeData;
struct TradePromotionData;
struct TradeStatusData;
struct UserInfoData;

// What grows between replies: the four resources by the hour, trade goods and hero drill points by the day.
enum class Stock
{
    Gold,
    Food,
    Wood,
    Iron,
    Goods,
    HeroDrill
};

// What is there for the next level of a building or a technology. At the highest level nothing is.
struct NextLevelCheck
{
    bool CanPay() const { return canResource && canElement; }
    bool CanBegin() const { return CanPay() && canCondition; }

    bool canResource = false;
    bool canElement = false;
    bool canCondition = false;
};

// For previews: as if this technology had this level.
struct TechAt
{
    const TechnologyData* tech = nullptr;
    int level = 0;
};

// What any holding has to tell the player.
struct HoldingNews
{
    static HoldingNews& Inst();

    // How many reports of deployed heroes, reports of the patrol and gifts are waiting.
    Event<int, int, int> Report;
};

class TerritoryData : public IHolding, public IArmCorpsData
{
public:
    // Null is no hero, whose share of any value is 0.
    using Hero = const TerritoryHeroData*;
    using TaskList = std::vector<Ptr<IQuickButtonTaskData>>;

    TerritoryData();
    ~TerritoryData() override;
    TerritoryData(const TerritoryData&) = delete;
    TerritoryData& operator=(const TerritoryData&) = delete;

    // ---- The record (TerritoryData.cpp)

    HoldingRef Link() const { return HoldingRef(m_Self); }
    // The signed-in player, when this is one of his holdings; else null.
    const UserInfoData* User() const;
    // Before a whole holding is read into this one: empties the tables that come with it but that of the heroes, whose
    // records their reader keeps. What only other replies bring stays, since open screens list it; so do the player's
    // moves, the scalars and the subscribers.
    void ClearData();

    std::string Name() const override { return FormatText(m_NameValue); }
    bool IsShrine() const override { return m_KingdomLandType == GLEnum::KingdomLandType::Shrine; }
    bool IsArmyBase() const override;
    bool IsPrimaryTerritory() const;
    // The holding as the player's list of lands has it, or none.
    Ptr<KingdomLandData> LandOnMap() const;
    // No shield is up.
    bool IsNormalState() const;

    Ptr<TerritoryHeroData> GetHeroData(int64_t hiredID) const { return m_HeroDataDict.Get(hiredID); }
    Ptr<TerritoryHeroData> GetLordHero() const { return GetHeroData(m_LordHeroHiredID); }
    // Also tells the holding's land on the kingdom map.
    void SetLordHeroHiredID(int64_t hiredID);
    void SetTempleFreeUpdateCount(int count);
    // From the shop items in use.
    void SetTempleFreeUpdateCount();
    void SetTempleHeroData(const Ptr<HeroUnitData>& removed, const Ptr<HeroUnitData>& added);
    void ClearheroAttrData();
    void ClearArmCorpsData();
    void ClearArmUnitInjuredData();

    // ---- The frame, and what follows a finished task (TerritoryData.Update.cpp)

    // Once a frame, by the map scenes. Constructions and researches complete here. About drills, healings, caravans
    // and boosts the server is asked, and they complete here only if that fails.
    void Update();
    void DoBuildingComplete(const Ptr<TerritoryLandData>& land);
    void DoResearchComplete(const Ptr<TechnologyData>& tech);
    void DoLevelDownTechComplete(const Ptr<TechnologyData>& tech);
    void DoArmUnitDrillComplete(const Ptr<ArmUnitData>& unit);
    void DoArmUnitHealingComplete(int unitType, int64_t count);
    // Tells of the waiting reports and gifts, once.
    void ShowTerritoryReport() const;

    // ---- Stocks (TerritoryData.Resources.cpp)

    // Grown until now, or until that time, but not beyond the capacity.
    double Count(Stock stock) const;
    double CountAt(Stock stock, DateTime time) const;
    // As the player reads it: whole, and never below 0.
    int64_t UICount(Stock stock) const;
    void SetCount(Stock stock, double count);
    void SetCount(Stock stock, double count, DateTime updatedTime);
    void AddCount(Stock stock, double count) { SetCount(stock, Count(stock) + count); }
    // The server's.
    double Rate(Stock stock) const { return m_Stocks[size_t(stock)].rate; }
    int64_t UIRate(Stock stock) const;
    void SetRate(Stock stock, double rate) { m_Stocks[size_t(stock)].rate = rate; }
    double Capacity(Stock stock) const;
    int64_t UIResStorageCount() const;
    // With what the player has bought.
    int TradeGoodsStorageCount() const;

    // What the buffs give: for a resource or the trade goods; under another lord, or with another technology.
    double RateFromEffectValue(Stock stock) const { return RateFromEffectValue(stock, Lord()); }
    double RateFromEffectValue(Stock stock, Hero lord) const;
    double RateFromEffectValue(Stock stock, TechAt preview) const;
    double ResStorageCountFromEffectValue() const;
    int64_t ProtectResStorageCount(TechAt preview = {}) const;
    int64_t SecretStorageCount(TechAt preview = {}) const;
    double GetArmUnitDrillResIncRateForUnit(TechAt preview = {}) const;
    double GetArmUnitDrillResIncRateForUnit(Hero lord, TechAt preview = {}) const;

    // ---- Buff sums and time rates (TerritoryData.Buffs.cpp). Each term is rounded to three decimals by itself.

    // Buildings, technologies and the bonus of the primary holding; "All" counts the buildings of m_TotalLandList too.
    double GetBuffEffectValueBuildingTech(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    double GetBuffEffectValueAllBuildingTech(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    // The first of these and the lord's skills.
    double GetBuffEffectValue(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    double GetBuffEffectValue(GLEnum::BuffEffectType type, Hero lord, TechAt preview = {}) const;
    double GetBuffEffectValueLord(GLEnum::BuffEffectType type, Hero lord) const;
    // What his equipment does as the lord's, and as any other hero's.
    static double GetLordItemBuffEffectValue(GLEnum::BuffEffectType type, Hero lord);
    static double GetItemBuffEffectValue(GLEnum::BuffEffectType type, Hero hero);
    // What the heroes on the buildings do, with this lord in his seat.
    double GetBuffEffectValueDeployedHero(GLEnum::BuffEffectType type) const
    {
        return GetBuffEffectValueDeployedHero(type, Lord());
    }
    double GetBuffEffectValueDeployedHero(GLEnum::BuffEffectType type, Hero lord) const;
    // The technologies that act on this kind of unit; one that is previewed counts in any case.
    double GetUnitBuffEffectValueTech(GLEnum::BuffEffectType type, int unitType, TechAt preview = {}) const;
    // Of the player's VIP level, and what the player has bought for good.
    double GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    double GetUserVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    // The boosts of this type that have not run out.
    double GetItemUsingCount(GLEnum::ShopItemType type, bool isPermanentItemOnly = false) const;

    // Seconds after all reductions; never less than a hundredth. A time of 1 gives the rate.
    double BuildingTimeEffectValue(double reqTime, TechAt preview = {}) const;
    double BuildingTimeEffectValue(double reqTime, Hero lord, TechAt preview = {}) const;
    double ResearchTimeEffectValue(double reqTime, TechAt preview = {}) const;
    double ResearchTimeEffectValue(double reqTime, Hero lord, TechAt preview = {}) const;
    double ArmUnitDrillTimeEffectValue(double totalDrillTime, TechAt preview = {}) const;
    double ArmUnitDrillTimeEffectValue(double totalDrillTime, Hero lord, TechAt preview = {}) const;
    double TradingTimeRateFromTotalEffectValue(TechAt preview = {}) const;
    double TradingTimeRateFromTotalEffectValue(Hero lord, TechAt preview = {}) const;
    double ExplorationTimeRateFromEffectValue() const;
    double DimensionTimeRateFromEffectValue() const;
    // Of GetBuffEffectValue alone, and without a bound.
    double BuildingTimeRateFromEffectValue() const;
    double ResearchTimeRateFromEffectValue() const;
    int64_t DrillTaxEffectValue(int64_t unitCount) const { return DrillTaxEffectValue(unitCount, Lord()); }
    int64_t DrillTaxEffectValue(int64_t unitCount, Hero lord) const;

    // ---- Previews that have rules of their own (TerritoryData.Previews.cpp)

    int SettlementMaxCountWithTech(TechAt preview) const;
    int ResourceVilMaxCountWithTech(TechAt preview) const;
    int GetHiringHeroMaxCountWithTech(TechAt preview) const;
    int GetMaxCorpsCountWithTech(TechAt preview) const;
    // In a town that the lord founds now.
    int GetMaxCorpsCountOfNewTown() const;
    int64_t GetUnitBuffAttackPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                           TechAt preview) const;
    int64_t GetUnitBuffHitPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem, TechAt preview) const;
    // Light, heavy and magic armour, each rounded down; and their sum.
    std::array<int64_t, 3> GetUnitBuffArmorPointsWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                          TechAt preview) const;
    int64_t GetUnitBuffArmorPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem, TechAt preview) const;
    int64_t GetUnitBuffMovingPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                           TechAt preview) const;
    int64_t GetUnitBuffConvoyPointWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const;
    int64_t GetUnitBuffBattleReqFoodWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const;
    // The player's units before and after the next level, or a change of commander. None when no unit is concerned.
    Ptr<ArmUnitTechBuffData> GetTechArmSectionEffect(const TechnologyData& tech, int curLevel) const;
    Ptr<ArmUnitTechBuffData> GetSkillTransArmSectionEffect(const std::set<GLEnum::ArmSectionType>& sections,
                                                           Hero before, Hero after) const;

    // ---- Timers, prosperity and limits (TerritoryData.Limits.cpp). Seconds are whole, and never below 0.

    bool IsCanReport() const { return !IsShrine() && !IsArmyBase(); }
    DateTime GetPatrolDepolyTime(int64_t hiredID) const;
    bool CanPatrolReportHero(int64_t hiredID) const;
    int GetPatrolReportHeroCount() const;
    int GetDeployReportHeroCount() const;
    int GetTotalDeployHeroCount() const;

    int64_t GetShieldRemainSeconds() const;
    // Until the next of its kind ends; 0 when none runs.
    int64_t GetRecentFinishConstructRemainSeconds() const;
    int64_t GetRecentFinishArmUnitRemainSeconds() const;
    int64_t GetRecentFinishTechRemainSeconds() const;
    // Until the next whole trade good, or hero drill point; 0 when none will come.
    int64_t GetUpdateTradeRemainSeconds() const { return SecondsToNextUnit(Stock::Goods); }
    int64_t GetUpdateHeroDrillRemainSeconds() const { return SecondsToNextUnit(Stock::HeroDrill); }
    int64_t GetUpdateTempleHeroListRemainSeconds() const;
    int64_t LordHeroRemainingSeconds() const;
    int64_t RestrictProtectRemainingSeconds() const;
    bool IsRestrictProtect() const { return RestrictProtectRemainingSeconds() > 0; }

    // A building under construction counts at its old level, but at its new one for leaving the beginners' kingdom.
    int64_t TotalProsperity() const;
    int64_t TotalProsperityForGoKingdom() const;
    // Whether its lord may leave the beginners' kingdom, and is still there.
    bool HasOutgrownBeginners() const;
    void CheckCanGoingWorld();

    // Whether an art that raises this can still be studied further.
    bool CanStudyRaise(GLEnum::BuffEffectType effect) const;
    int SettlementMaxCount() const;
    int ResourceVilMaxCount() const;
    double UnionHeroExpPointRate() const;
    float BigCrackProbability() const;
    float TradeTaxRateMin() const;
    float TradeTaxRateMax() const;
    float PlusArmUnitDrillResIncRate() const;
    // How many heroes the temple offers, and how many it heals at once.
    int UpdateTempleHeroCount() const;
    int HealingHeroCount() const;
    static constexpr int VisitHeroCount() { return 10; }
    double GetHeroItemEnchantIncRate() const;
    bool IsAllExploreTechComplete() const;
    bool IsAllTradeTechComplete() const;

    // An attack weakens with the distance between the kingdoms.
    float GetKingdomAttackReduceRate(const KingdomLandData& target) const;
    bool IsKingdomAttackPenalty(const KingdomLandData& target) const { return GetKingdomAttackReduceRate(target) > 0; }
    bool IsShrineAttackPenalty(const KingdomLandData& target) const;

    // ---- Lands, tasks and shop items (TerritoryData.Lands.cpp)

    // A missing land warns.
    Ptr<TerritoryLandData> GetLandData(GLEnum::TerritoryLandIndex index) const;
    Ptr<TerritoryLandData> GetLandData(std::string_view indexName) const;
    // The first with such a building.
    Ptr<TerritoryLandData> GetLandData(GLEnum::BuildingType type) const;
    std::vector<Ptr<TerritoryLandData>> GetLandDataList() const { return m_LandDataDict.Values(); }
    std::vector<Ptr<TerritoryLandData>> GetLandDataList(GLEnum::TerritoryLandType type) const;
    bool HasBuilding(GLEnum::BuildingType type) const override { return bool(GetLandData(type)); }
    bool IsTemple() const { return HasBuilding(GLEnum::BuildingType::Temple); }

    // The lord sits in the castle, or in the shrine.
    void SetLordLandData(int64_t hiredID, DateTime deployTime);
    void SetHeroLandData(GLEnum::TerritoryLandIndex index, int64_t hiredID, DateTime deployTime);
    void RemoveHeroLandData(GLEnum::TerritoryLandIndex index);
    void RemoveTrainingHero();
    void ClearHeroPatrolData();
    Ptr<TerritoryHeroData> GetDeployLandHeroData(GLEnum::BuildingType type) const;
    DateTime GetDeployLandDeployTime(GLEnum::BuildingType type) const;
    // Also the patrol and the training hall; None for a hero who is at none of them.
    GLEnum::BuildingType GetHeroLandBuildingType(int64_t hiredID) const;
    bool IsHeroDeployedBuilding(int64_t hiredID) const { return LandOfHero(hiredID) != nullptr; }
    bool IsHeroDeployedBuildingExceptLord(int64_t hiredID) const;

    Ptr<ArmUnitDrillData> GetArmUnitDrillData(int unitType) const { return m_ArmUnitDrillDict.Get(unitType); }
    Ptr<TechResearchData> GetResearchData(int techType) const { return m_ResearchDataDict.Get(techType); }
    // During a research, the level being researched.
    int GetTechnologyLevel(int techType) const { return m_TechLevelDict.Get(techType); }
    void SetTechnologyLevel(int techType, int level) { m_TechLevelDict.Set(techType, level); }
    Ptr<HeroHealingData> GetHeroHealingData(int64_t healingID) const { return m_HealingDataDict.Get(healingID); }
    std::vector<Ptr<HeroHealingData>> GetHeroHealingDataList() const { return m_HealingDataDict.Values(); }

    // It becomes this holding's.
    void AddItemUsingData(const Ptr<ItemUsingData>& boost);
    // The first that fits. By shop item: one that is bought for a period, or is not used up.
    Ptr<ItemUsingData> GetItemUsingData(int shopItemID) const;
    Ptr<ItemUsingData> GetItemUsingData(GLEnum::ShopItemType type) const;
    std::vector<Ptr<ItemUsingData>> GetItemUsingDataList() const { return m_ItemUsingDataDict.Values(); }
    bool IsItemUsing(GLEnum::ShopItemType type) const { return bool(GetItemUsingData(type)); }
    void RemoveItemUsingData(GLEnum::ShopItemType type);
    void SetItemUsingDataWithValue(GLEnum::ShopItemType type, double count);

    // No longer offered here.
    void AddHideItem(int shopItemID);
    bool IsHideItem(int shopItemID) const { return m_ItemHideDataSet.contains(shopItemID); }
    bool IsHideItem(GLEnum::ShopItemType type) const;
    // Charged by the store, and not yet credited by the server.
    void AddUnprocItem(int shopItemID) const;
    void RemoveUnprocItem(int shopItemID) { m_ItemUnprocDataSet.erase(shopItemID); }
    bool IsUnprocItem(int shopItemID) const { return m_ItemUnprocDataSet.contains(shopItemID); }

    // ---- Lines and requirements (TerritoryData.Checks.cpp)

    TaskList GetUnderConstructionList() const;
    TaskList GetUnderDrillingList(GLEnum::BuildingType drillBuilding) const;
    TaskList GetUnderResearchingList() const;
    int GetUnderConstructionCount() const { return int(GetUnderConstructionList().size()); }
    int GetUnderDrillingCount(GLEnum::BuildingType type) const { return int(GetUnderDrillingList(type).size()); }
    int GetUnderResearchingCount() const { return int(GetUnderResearchingList().size()); }
    int GetUnderHeroHealingCount() const { return int(m_HealingDataDict.Count()); }
    bool IsUnderConstruction(GLEnum::BuildingType type) const;

    // How many may run at once; drills count by building. `maxCheck`: with one line more, and without timed ones.
    int GetMaxConstructionCount(bool maxCheck) const;
    int GetArmUnitDrillLineCount(bool maxCheck) const;
    int GetMaxResearchingCount(bool maxCheck) const;
    // Whether there is room for one more.
    bool CheckConstructionLineCount(bool maxCheck) const;
    bool CheckArmUnitDrillLineCount(GLEnum::BuildingType drillBuilding, bool maxCheck) const;
    bool CheckTechResearchingLineCount(bool maxCheck) const;
    bool CheckHiringHeroLineCountCount() const;
    bool CheckHeroHealingLineCount() const { return GetUnderHeroHealingCount() < HealingHeroCount(); }

    // Without the level that is being built or researched.
    int GetActualBuildingLevel(GLEnum::BuildingType type) const;
    int GetActualTechnologyLevel(int techType) const;
    bool CheckRequiredProsperityCondition(int prosperity) const { return TotalProsperity() >= prosperity; }
    bool CheckRequiredBuildingCondition(GLEnum::BuildingType type, int level) const;
    bool CheckRequiredTechCondition(int techType, int level) const;
    // All of them.
    bool CheckRequiredBuildingCondition(const BuildingLevels& levels) const;
    bool CheckRequiredTechCondition(const TechLevels& levels) const;
    // Any of them. An entry that names no technology shows, and doesn't hide.
    bool CheckViewTechCondition(const TechLevels& levels) const;
    bool CheckHideTechCondition(const TechLevels& levels) const;
    bool IsTechShown(const TechnologyData& tech) const override;

    NextLevelCheck CheckCanBuildNextLevel(const BuildingData& building) const;
    NextLevelCheck CheckCanResearchNextLevel(const TechnologyData& tech) const;
    bool CheckCanDrillArmUnit(const ArmUnitData& unit) const;
    bool CheckCanViewDrillArmUnit(const ArmUnitData& unit) const;
    Standing StandingOf(const BuildingData& building) const override;
    Standing StandingOf(const TechnologyData& tech) const override;
    Standing StandingOf(const ArmUnitData& unit) const override;
    int HeroLevel(int heroID) const override;

    // The hero has this count afterwards; the pool gives or takes the difference.
    void DeployHeroArmUnit(int64_t hiredID, int unitType, int64_t count);
    // The hero has just `units` afterwards, and the pool gains `unset`. No event is raised.
    void DeployHeroArmUnitList(int64_t hiredID, const OrderedMap<int, int64_t>& units,
                               const OrderedMap<int, int64_t>& unset);

    // ---- Neighbours and trade (TerritoryData.Trade.cpp)

    // A miss warns.
    Ptr<NeighborLandData> GetNeighborKLandData(int64_t territoryID) const;
    Ptr<NeighborTaxLandData> GetNeighborTaxKLandData(int64_t territoryID) const;
    // Sorted. The neighbours are first told of their caravans, which decide their order.
    std::vector<Ptr<NeighborLandData>> GetNeighborKLandDataList() const;
    std::vector<Ptr<NeighborTaxLandData>> GetNeighborTaxKLandDataList() const;
    std::vector<Ptr<TradePromotionData>> GetTradePromoDataList() const;
    std::vector<Ptr<TradeStatusData>> GetTradeStatusDataList() const;

    Ptr<TradeData> GetNeighborTradeData(int64_t tradeID) const { return m_NeighborTradeDataDict.Get(tradeID); }
    // The caravan that went to this neighbour, or the one that is on its way from there.
    Ptr<TradeData> GetNeighborTradeData(const NeighborLandData& neighbor, bool isSending) const;
    std::vector<Ptr<TradeData>> GetNeighborTradeDataList() const { return m_NeighborTradeDataDict.Values(); }
    // On their way here.
    std::vector<Ptr<TradeData>> GetNeighborReceivingTradeDataList() const;
    int GetNeighborReceivingTradeDataListCount() const;
    // The neighbours without a caravan either way; the server's figure until they have been asked for.
    int GetNeighborWaitTradeDataListCount() const;
    void ChangeFamilyStateData(const std::string& nickName, GLEnum::FamilyState state);
    void ChangeFamilyStateData(int64_t userID, GLEnum::FamilyState state);

    // ---- Heroes and the temple (TerritoryData.Heroes.cpp). Lists of heroes are in the order that the player chose.

    using HeroList = std::vector<Ptr<TerritoryHeroData>>;

    // He becomes this holding's. No event is raised.
    void AddHeroData(const Ptr<TerritoryHeroData>& hero);
    // His units go back to the pool.
    void UnhireHero(int64_t hiredID);
    // The player's first of this kind.
    Ptr<TerritoryHeroData> GetHeroDataByHeroID(int heroID) const;
    // Those that are there, in the order asked.
    HeroList GetHeroData(const std::vector<int64_t>& hiredIDList) const;
    bool IsLordHero(const TerritoryHeroData& hero) const;

    int HiringHeroMaxCount() const;
    // The story's heroes and the unique ones take no room.
    int HiredHeroCount() const;
    // The price of room for one more.
    int CurrHeroMaxPlusDiaCount() const;
    void SetTempleHeroList(std::vector<Ptr<HeroUnitData>> heroes);
    int64_t TempleHeroRemainingSeconds() const;

    // Those who stand here and are busy, or idle. Busy is away (marching, dispatched, exploring) or at a post (in a
    // building other than the lord's seat, on patrol, in training).
    HeroList GetTerritoryHeroDataList(bool isMovingHero) const;
    HeroList GetTerritoryCorpsCommanderDataList(bool isMovingHero) const;
    // The same, but who patrols is idle, and who sits on the lord's seat is busy.
    HeroList GetTerritoryPatrolableHeroDataList(bool isMovingHero) const;
    // The same, but who works in a building is idle.
    HeroList GetTerritoryHeroDataExceptDeployBuildingList(bool isMovingHero) const;
    // Of the idle; the movable ones are not hurt.
    HeroList GetMovableHeroDataList(bool includeLordHero) const;
    HeroList GetConsumableHeroDataList(int64_t expectHiredID) const;
    HeroList GetItemReceiveHeroDataList(bool includeLordHero) const;
    HeroList GetTrainingableHeroDataList(bool ignoreCorpHero) const;
    // Of the idle in that holding: not the lord, and of a corps only its master.
    HeroList GetMovableHeroDataListWithCorpsMaster(int64_t territoryID) const;
    HeroList GetMovableHeroDataListWithCorpsMasterIgnoreHP(int64_t territoryID) const;
    // With those who patrol already.
    HeroList GetMovablePatrolableHeroDataList(bool includeLordHero) const;
    // The hurt, also those in buildings; the worst first.
    HeroList GetHealingHeroDataList() const;
    HeroList GetUserHeroDataList(bool includeDispatchedHero) const;
    // In these three busy is away, also at an army base. The first spans all holdings if the player's setting says so.
    HeroList GetTerritoryAllHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const;
    HeroList GetTerritoryHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const;
    HeroList GetTerritoryMovableHeroDataList(const TerritorySimpleData& summary, bool isMovingHero, bool includeCorps,
                                             bool isDeployed) const;

    // For the list of holdings. Waiting heroes could lead a march now.
    int GetTerritoryHeroCount(const KingdomLandData& land, bool onlyWaiting) const;
    int GetTerritoryHurtHeroCount(const KingdomLandData& land) const;
    int GetTerritoryDispatchingHeroCount(int64_t territoryID) const;
    int64_t GetTerritoryHeroAllUnitCount(int64_t territoryID) const;

    // What a scene asks for once it has faded in; the screens hear of it through HeroNews.
    bool IsHeroAttrDataExist() const { return m_AttrTransTerritoryID != -1; }
    void OpenHeroAttrTransPopup() const;
    void SetNewHeroItemUIData() const;
    void ShowTargetHeroInfo(int64_t hiredID) const;
    HeroSklllNotifyMgr& SklllNotifyMgr() const;

    // ---- Where heroes are (TerritoryData.Assignments.cpp)

    // Sorted: those sent from here, or those received here; of a corps only its master.
    std::vector<Ptr<DispatchHeroData>> GetDispatchDataList(bool isMine) const;
    // The master first.
    std::vector<int64_t> GetDispatchCorpsHiredIDList(int64_t corpsID) const;
    // Sent or received; and received.
    bool IsDispatchingHero(const TerritoryHeroData& hero) const;
    bool IsDispatchedHero(const TerritoryHeroData& hero) const;
    bool HasDispatchingHero(int64_t targetTerritoryID) const;
    // Sent from any of the player's holdings.
    bool IsTerritoryDispatchingHero(int64_t hiredID) const { return m_DispatchingHiredIDDataDict.Contains(hiredID); }

    void UpdateHeroShrineExpEndTimeData(int64_t explorationID, DateTime endTime);
    void RemoveHeroShrineExpData(int64_t explorationID);
    Ptr<HeroShrineExpData> GetShirineExploreHero(const TerritoryHeroData& hero) const;
    bool IsShirineExploreHero(const TerritoryHeroData& hero) const { return bool(GetShirineExploreHero(hero)); }
    // Whether a hero explores that shrine.
    bool IsShirineExploreHeroWithTerritoryID(int64_t territoryID) const;
    // Of the heroes who stand here, or in that holding.
    std::vector<Ptr<HeroShrineExpData>> GetShirineExploreHeroList() const;
    int GetShirineExploreHeroCount(int64_t territoryID) const;
    int GetShirineExploreHeroCount() const { return GetShirineExploreHeroCount(m_TerritoryID); }
    // Those that the table knows.
    std::vector<Ptr<ShrineExplorationInfoData>> GetShrineExplorationDataList() const;
    Ptr<ShrineExplorationInfoData> GetShrineExplorationInfoData(int64_t explorationID) const;
    bool IsCanShrineExplore() const;

    bool IsPatrolHero(int64_t hiredID) const;
    // The master first; without him nobody.
    HeroList GetHeroPatrolAllHeroDataList() const;
    DateTime GetPatrolMaxDepolyTime() const;
    bool IsTrainingHero(int64_t hiredID) const { return hiredID == m_TrainingHiredID; }
    // Sorted: the lord's seat, the patrol and the other buildings.
    std::vector<Ptr<DeployBuildingData>> GetHeroDeployableBuildingDataList() const;

    // ---- Corps (TerritoryData.Corps.cpp). A disbanded one counts, and keeps its flag, until it may be assigned again.

    // In the place of the one with its ID.
    void UpdateHeroCorpsData(const Ptr<HeroCorpsData>& corps);
    // A miss warns.
    void RemoveHeroCorpsData(int64_t corpsID);
    // The corps that this hero is in.
    Ptr<HeroCorpsData> GetHeroCorpsData(int64_t hiredID) const;
    bool IsHeroCorpsData(int64_t hiredID) const { return bool(GetHeroCorpsData(hiredID)); }
    bool IsHeroCorpsMaster(int64_t hiredID) const;
    // In a corps, but not its master: he marches only with it, and leads no units of his own.
    bool IsCorpsFollower(int64_t hiredID) const { return IsHeroCorpsData(hiredID) && !IsHeroCorpsMaster(hiredID); }
    Ptr<HeroCorpsData> GetHeroCorpsDataFromFlagID(int flagID) const;
    // Sorted.
    std::vector<Ptr<HeroCorpsData>> GetHeroCorpsList() const;
    // The members of all corps but this one.
    std::vector<int64_t> GetHeroCorpsHiredIDList(int64_t curCorpsID = -1) const;
    // Those with a master.
    int HeroCorpsCount() const;
    int AvailableCorpsCount() const;
    int GetMaxCorpsCount() const;
    bool CanCreateCorps() const { return AvailableCorpsCount() < GetMaxCorpsCount(); }
    // The free ones.
    std::vector<int> GetCorpsFlagList() const;
    // No member is beaten.
    bool CanHeroKingdomAction(const HeroCorpsData& corps) const;

    // Who may command the corps that this hero is in, and who may serve in this corps; null is a new one.
    HeroList GetTerritoryCorpsCommanderableHeroDataList(Hero curHero, bool includeLord) const;
    HeroList GetTerritoryCorpsHeroDataList(const HeroCorpsData* corps, bool includeLord) const;
    // Who may lead a march, and who may go with it as the new holding's lord.
    HeroList GetActionHeroDataList(bool includeLordHero) const;
    HeroList GetActionLordHeroDataList() const;
    // By flag.
    HeroList GetCorpsMasterHeroDataList() const;

    // ---- Units (TerritoryData.Units.cpp). As a set of units, the holding is its pool.

    void SetArmUnitCount(int unitType, int64_t count) override;
    void AddArmUnitCount(int unitType, int64_t count) override;
    int64_t GetArmUnitCount(int unitType) const override;
    int64_t GetCorpsUnitCount() const override;
    int64_t GetCorpsAttackPoint() const override;
    int64_t GetCorpsArmorPoint() const override;
    int64_t GetCorpsHitPoint() const override;
    int64_t GetCorpsBattleReqFood() const override;
    int64_t GetCorpsMovingPoint() const override;
    int64_t GetCorpsConvoyPoint() const override;
    std::vector<int> GetArmUnitTypeList() const override;
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const override;
    void ClearArmUnitList() override;
    void AddArmUnitInjuredCount(int unitType, int64_t count);
    int64_t GetArmUnitInjuredCount(int unitType) const;
    int64_t GetTotalArmUnitDataCount(int unitType) const { return m_TotalArmUnitDataDict.Get(unitType); }
    void UpdateTotalArmUnitDataCount(int unitType, int64_t count) { m_TotalArmUnitDataDict.Set(unitType, count); }

    bool CanHeroSetArmunit(int64_t hiredID) const;
    // Into the pool.
    void ReleaseTotalArmUnitFromHero(int64_t hiredID);
    // What a price in this resource is paid from: the holding's stock, or the player's diamonds and elements.
    int64_t GetResCount(GLEnum::ReqResourceType resType) const;

    // At an army base: the corps that are idle, and the units of all idle heroes.
    int64_t GetArmyBaseCorpsCount() const;
    int64_t GetArmyBaseArmyCount() const;
    // The corps, and their units; `cur` leaves out those on a march.
    struct Presence
    {
        int64_t total = 0;
        int64_t cur = 0;
    };
    Presence GetArmyBaseCorpsCountInfo() const;
    Presence GetArmyBaseArmUnitCountInfo() const;

    // ---- What heroes and units are worth here (TerritoryData.Combat.cpp)

    // GetBuffEffectValue of every kind at once.
    BuffSums GetBuffSums() const;
    // What all heroes here have in common; each adds his own.
    HeroBuffs SharedHeroBuffs() const;
    // While it lives nothing changes, and these are gathered only once: for a count of many heroes.
    class Stillness
    {
    public:
        explicit Stillness(const TerritoryData& holding);
        ~Stillness() { m_Holding.m_SharedHeroBuffs = m_Before; }
        Stillness(const Stillness&) = delete;

    private:
        const TerritoryData& m_Holding;
        const std::shared_ptr<const HeroBuffs> m_Before;
    };
    // Of his skills and equipment: for himself, and for the units that he leads; the last with the technologies.
    static double GetBuffHeroOwnValue(GLEnum::BuffEffectType type, const TerritoryHeroData& hero);
    static double GetCommanderBuffUnitValue(GLEnum::BuffEffectType type, int unitType, Hero commander);
    double GetBuffUnitValue(GLEnum::BuffEffectType type, int unitType, Hero commander) const;
    // What this strength comes to with all buffs. HeroBuffs::Raise does the same for any other value.
    int GetHeroBuffStrength(const TerritoryHeroData& hero, int basicValue) const;
    // Of one unit. `withItem` counts the shop's boosts. A corps adds its formation and its section bonus, but only
    // under a commander.
    using Corps = const HeroCorpsData*;
    int64_t GetUnitBuffHitPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffAttackPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    // Light, heavy and magic armour, each rounded down; and their sum.
    std::array<int64_t, 3> GetUnitBuffArmorPoints(Hero commander, const ArmUnitData& unit, bool withItem,
                                                  Corps corps = {}) const;
    int64_t GetUnitBuffArmorPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffMovingPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffConvoyPoint(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;
    int64_t GetUnitBuffBattleReqFood(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;
    double GetUnitBuffBattleRawReqFood(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;

    // ---- Heroes' items and the warehouse (TerritoryData.Items.cpp)
    //
    // What the player moves on a hero's card is only noted, and sent later in one request. Until then the views show
    // this hero's stores, and the warehouse beside them, as they will be.

    using Item = ITerritoryHeroItemData;
    using ItemList = std::vector<Ptr<Item>>;
    using ItemLayout = std::vector<HeroTransItemInfoData>;

    Ptr<ItemGainedData> GetItemGainedData(int64_t gainedID) const { return m_ItemGainedDataDict.Get(gainedID); }
    bool HaveStorageItem() const { return !m_ItemStorageDataDict.IsEmpty(); }
    Ptr<ItemStorageData> GetTerritoryStorageItemData(int64_t gainedID) const;
    // Of the first stack of this kind. An emptied one leaves the warehouse; the answer is what is left.
    int GetTerritoryStorageItemCount(int itemID) const;
    int AddTerritoryStorageItemCount(int itemID, int count);
    int GetMaxStoageCount(bool maxCheck = false) const;
    bool IsExistItemStorage() const { return GetMaxStoageCount() > 0; }
    // From its store, and from what the player owns.
    void RemoveHeroItemData(const Item& item, TerritoryHeroData* hero);

    // The views; the last two by slot. Without a hero the warehouse is shown as the server knows it.
    ItemList GetHeroEquipItemDataList(const TerritoryHeroData& hero) const;
    Store<int, Item> GetHeroEquipItemDataDict(const TerritoryHeroData& hero) const;
    ItemList GetHeroInventoryItemDataList(const TerritoryHeroData& hero) const;
    ItemList GetTerritoryStorageItemDataList(Hero hero) const;
    std::vector<std::string> GetItemIconSpriteList(const TerritoryHeroData& hero, GLEnum::ItemStoreType store) const;
    // In the store where the server knows it.
    Ptr<Item> GetCurrectHeroItemData(Hero hero, GLEnum::ItemStoreType store, int64_t gainedID) const;
    GLEnum::ItemStoreType GetCurrectHeroItemStoreType(Hero hero, const Item& item) const;

    // Room in the inventory or the warehouse. A slot of -1 is none.
    struct ItemRoom
    {
        bool canSend = false;
        int slotID = -1;
        bool isExistItem = false; // that slot holds a stack of the same kind
    };
    ItemRoom CanSendToItem(GLEnum::ItemStoreType store, Hero hero, const Item& item) const;
    bool CheckItemMoveToStorage(Hero hero) const;
    int GetEmptySlotID(Hero hero, GLEnum::ItemStoreType store) const;
    // The item's own slot there, or else an empty one.
    int FindMoveSlotID(Hero hero, const Item& item, GLEnum::ItemStoreType store) const;
    int GetEquipableSlotID(Hero hero, const Item& item) const;

    // On the card of the hero with this hired ID; -1 is for the warehouse alone.
    ItemMoves& MovesOf(int64_t hiredID) const;
    // Those on all cards that are still open.
    void SendItemMoves() const;
    // The stores after the hero's moves, as they are sent.
    ItemLayout GetStorageItemInfoList(Hero hero) const;
    ItemLayout GetInvenItemInfoList(const TerritoryHeroData& hero) const;
    ItemLayout GetEquipItemInfoList(const TerritoryHeroData& hero) const;
    // A drop into another store: a single piece is sent at once, and for a stack HeroNews asks how many.
    void MoveHeroItemTransData(const Ptr<Item>& item, const Ptr<TerritoryHeroData>& hero,
                               GLEnum::ItemStoreType targetStore, int slotID) const;

    // An item is new until the player has looked at it. The server hears of those looks in one request.
    bool IsExistLookedItemGainedID(int64_t gainedID) const;
    void AddLookedItemGainedID(int64_t gainedID) const;
    void SetLookHeroItem(const TerritoryHeroData& hero) const;
    void SetLookHeroItemStorage() const;
    void SendLookedItemGainedIDListData() const;
    void LookedNewItemList(const std::vector<int64_t>& gainedIDList);
    bool IsNewHeroItemInStorage() const;
    // -1 is any idle hero.
    bool IsNewHeroItemInHero(int64_t hiredID) const;
    // Whether the building wears a badge: it is idle, or has something for the player.
    bool IsShowBuildingPopInfo(GLEnum::BuildingType type) const;

    // ==== The events. Each is raised once its change is complete.

    // Also when the whole holding has been read anew.
    Event<> BuildingCompleteCallBack;
    Event<const Ptr<TerritoryLandData>&> BuildingCompleteCallBackWithParam;
    // Also when a technology has lost a level.
    Event<> ResearchCompleteCallBack;
    Event<const Ptr<TechnologyData>&> ResearchCompleteCallBackWithParam;
    // Something that the town shows at a building has changed.
    Event<> TerritoryBuildingStatusChangedCallBack;
    Event<> CanGoingWorldCallBack;
    Event<> ResCountUpdatedCallBack;
    Event<> GoodsCountUpdatedCallBack;
    Event<> ArmUnitCountUpdatedCallBack;
    Event<> ItemUsingDataUpdatedCallBack;
    Event<> BuyItemDataCallBack;
    Event<> NeighborDataUpdatedCallBack;
    Event<> NeighborTradeDataUpdatedCallBack;
    Event<> NeighborTaxDataUpdatedCallBack;
    Event<> HeroCountUpdatedCallBack;
    Event<> HeroDataUpdatedCallBack;
    Event<> LordHeroUpdatedCallBack;
    Event<int64_t> HeroStatResetCallBack;         // the hired ID
    Event<int64_t> HeroDrillCountUpdatedCallBack; // the hired ID
    Event<> HeroHealingDataUpdatedCallBack;
    Event<> HeroItemDataUpdatedCallBack;
    Event<> HeroDeployBuildingUpdateCallBack;
    Event<> HeroCorpsDataUpdateCallBack;
    Event<> DispatchDataUpdatedCallBack;
    Event<> ShrineExplorationDataUpdateCallBack;
    Event<> TempleHeroUpdatedCallBack;
    // One recruit for another. Only when nobody hears this, TempleHeroUpdatedCallBack tells of it.
    Event<const Ptr<HeroUnitData>&, const Ptr<HeroUnitData>&> TempleHeroChangedCallBack;

    // ==== The fields

    bool m_HasUser = false; // false for the record that only carries a village's units
    int64_t m_TerritoryID = 0;
    std::string m_NameValue;

    int m_WorldID = 0;
    int m_WorldAddress = 0;
    int64_t m_KingdomID = 0;
    int64_t m_KingdomAddress = 0;
    float m_KingdomTaxRate = 0;
    DateTime m_KingdomTaxRateUpdateTime;
    DateTime m_ArmyBaseTaxRateUpdateTime;
    std::string m_KingdomNotice;
    GLEnum::KingdomLandIndex m_KingdomLandID{};
    GLEnum::KingdomLandType m_KingdomLandType{};
    int m_KingdomLandAddrX = 0;
    int m_KingdomLandAddrY = 0;
    GLEnum::KingdomLandState m_KingdomLandState{}; // Abnormal is the shield
    DateTime m_StateStartTime;
    int64_t m_StateDurationTime = 0;
    DateTime m_RestrictStartTime; // no shield for a while after this

    int m_ConstructionLineCount = 0;
    int m_ArmUnitDrillLineCount = 0;
    int m_TechResearchLineCount = 0;
    int m_HiringHeroLineCount = 0;
    int m_TempleFreeUpdateCount = 0;
    double m_ResStorageCount = 0; // of each of the four resources
    int m_GoodsStorageCount = 0;
    int m_HeroDrillStorageCount = 0;

    int m_TradePossibleCount = 0;
    bool m_AutoTradeFlag = false;
    int64_t m_TotalTradeGoldCount = 0; // waiting to be collected
    int m_ShrineCount = 0;
    int m_CityCount = 0; // market villages held in this kingdom
    int m_VilCount = 0;
    DateTime m_LastReqFamilyTime;
    DateTime m_DoubleEventFlagResetStartTime;

    // The transmission of an attribute that waits for the player's choice; all -1 for none.
    int64_t m_AttrTransTerritoryID = 0;
    int64_t m_AttrTargetHiredID = 0;
    int m_AttrTargetSlotID = 0;
    int64_t m_AttrTransHiredID = 0;
    int m_AttrTransSlotID = 0;

    int64_t m_LordHeroHiredID = 0;
    std::string m_LordHeroGreeting;
    DateTime m_LordHeroUpdateTime; // no other lord until then

    Store<GLEnum::TerritoryLandIndex, TerritoryLandData> m_LandDataDict;
    std::vector<Ptr<TotalLandData>> m_TotalLandList;
    Store<int, ArmUnitDrillData> m_ArmUnitDrillDict; // by unit type
    Store<int, TechResearchData> m_ResearchDataDict; // by technology
    TechLevels m_TechLevelDict;
    Store<int64_t, HeroHealingData> m_HealingDataDict;
    Store<int64_t, ItemUsingData> m_ItemUsingDataDict;
    std::set<int> m_ItemHideDataSet;
    mutable std::set<int> m_ItemUnprocDataSet; // paid, not handed over yet: the shop hears of it before the server
    Ptr<PromotionData> m_PromotionData;

    Store<int64_t, TerritoryHeroData> m_HeroDataDict; // by hired ID; those in the player's other holdings too
    Store<int64_t, HeroCorpsData> m_HeroCorpsDataDict;
    Store<int64_t, DispatchHeroData> m_DispatchDataDict;
    OrderedMap<int64_t, int64_t> m_DispatchingHiredIDDataDict;
    Store<int64_t, HeroSkillNotifyData> m_HeroSkillNotifyDataDict;
    Store<int64_t, HeroShrineExpData> m_HeroShrineExpDataDict; // by exploration
    std::vector<Ptr<ShrineExplorationInfoData>> m_ShrineExplorationDataList;
    Store<int64_t, ArmyBaseHeroData> m_ArmyBaseHeroDataDict; // by hired ID
    std::vector<Ptr<HeroUnitData>> m_TempleHeroList;
    bool m_IsTempleHeroNew = false;  // it has been noticed that new recruits are due
    bool m_IsHellgateRested = false; // and that the next exploration can be formed

    int64_t m_PatrolMasterHiredID = -1;
    DateTime m_PatrolMasterDeployTime;
    OrderedMap<int64_t, DateTime> m_HeroPatrolDataList; // since when, by hired ID
    int64_t m_TrainingHiredID = -1;
    DateTime m_TrainingDeployTime;

    DateTime m_ReportUpdateTime; // when the next report falls due
    mutable int m_PresentCount = 0;
    mutable int m_DeployReportCount = 0;
    mutable int m_PatrolReportCount = 0;

    Ptr<ArmCorpsData> m_ArmCorpsData; // the pool: healthy units that are with no hero
    Ptr<ArmCorpsData> m_ArmUnitInjuredData;
    Ptr<ArmUnitTypeData> m_TotalArmUnitData; // all the player's units, by section and by type
    OrderedMap<int, int64_t> m_TotalArmUnitDataDict;

    Store<int64_t, ItemGainedData> m_ItemGainedDataDict;
    Store<int64_t, ItemStorageData> m_ItemStorageDataDict;
    mutable OrderedMap<int64_t, MutablePtr<ItemMoves>> m_ItemMovesDict; // by hired ID
    mutable std::vector<int64_t> m_LookedItemGainedIDList;

    // By the other holding's ID; the caravans by their own.
    Store<int64_t, NeighborLandData> m_NeighborLandDataDict;
    Store<int64_t, NeighborTaxLandData> m_NeighborTaxLandDataDict;
    Store<int64_t, TradePromotionData> m_TradePromotionDataDict;
    Store<int64_t, TradeStatusData> m_TradeStatusDataDict;
    Store<int64_t, TradeData> m_NeighborTradeDataDict;

private:
    struct StockState
    {
        double count = 0; // at that time
        DateTime updatedTime;
        double rate = 0;
    };

    Hero Lord() const { return GetLordHero().Get(); }
    const TerritoryLandData* LandOfHero(int64_t hiredID) const;
    int64_t SecondsToNextUnit(Stock stock) const;
    // Adds the lord's equipment, the lord's skills and the deployed heroes, in this order.
    double PlusHeroes(double value, GLEnum::BuffEffectType type, Hero lord) const;
    double BoostedGoods(double goods, Hero lord) const;
    int64_t HiddenStorage(double byBuildings, double byLord, TechAt preview) const;
    double TimeRate(double byBuildings, GLEnum::BuffEffectType type, Hero lord, double guildFactor) const;
    int TemplePlaces(double byBuildings) const;

    void UpdateLandData();
    void UpdateArmUnitDrillData();
    void UpdateResearchData();
    void UpdateHeroHealingData();
    void UpdateTempleState();
    bool AreTempleHeroesDue() const;
    void UpdateNeighborTradeData();
    void UpdateItemUsingData();
    void UpdateHellgateState();
    void UpdateHeroShrineExploreData();
    void UpdateTerritoryReport();
    bool ShouldAskAbout(const TimedTask& task) const;
    // The callback of a request about this task. `conclude` runs only while the holding lives.
    Handler<const Ptr<CommonCBData>&> AwaitAnswer(const Ptr<TimedTask>& task, Handler<bool> conclude);
    void ConcludeDrill(const Ptr<ArmUnitDrillData>& drill, bool failed);
    void AnnounceTechLevel(const Ptr<TechnologyData>& tech, Message message);

    MutablePtr<TerritoryData*> m_Self;
    mutable MutablePtr<HeroSklllNotifyMgr> m_HeroSklllNotifyMgr;
    // Reading a full stock pins it to the clock, so that it grows from the moment at which there is room again.
    mutable std::array<StockState, 6> m_Stocks;
    mutable std::shared_ptr<const HeroBuffs> m_SharedHeroBuffs;
    bool m_IsCallTerritoryReport = false;
    // On the real clock: what the server has just answered is not asked again before this.
    double m_NextTaskCheck = 0;
    double m_NextReportCheck = 0;
};
