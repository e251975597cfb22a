#pragma once
// One holding of the player: a town of twelve lands, a shrine or an army base. TerritoryDataSerializer reads a whole
// holding from a reply, and TerritoryDataExtractor reads parts of one. The map scenes update the holding each frame;
// screens read it and subscribe to its events.
//
// Times are those of the server's clock, and DateTime() means "none". The hired ID -1 means "no hero". Returned lists
// are copies.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Data/Army/IArmCorpsData.h"
#include "Project/Data/Common/IHolding.h"
#include "Project/Data/Common/Patience.h"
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

// What a holding constantly produces. `TerritoryData::Rate` is per hour for the four resources, and per day for `Goods`
// and `HeroDrill`.
enum class Stock
{
    Gold,
    Food,
    Wood,
    Iron,
    Goods,
    HeroDrill
};

// Which requirements for the next level of a building or a technology are met. All are false if there is no next level.
struct NextLevelCheck
{
    bool CanPay() const { return canResource && canElement; }
    bool CanBegin() const { return CanPay() && canCondition; }

    bool canResource = false;
    bool canElement = false;
    bool canCondition = false;
};

// For previews: values are calculated as if this technology had this level.
struct TechAt
{
    const TechnologyData* tech = nullptr;
    int level = 0;
};

// An event that all holdings share. Its handlers stay subscribed when another holding is loaded.
struct HoldingNews
{
    static HoldingNews& Inst();

    // How many reports from deployed heroes are waiting, how many from the patrol, and how many gifts.
    Event<int, int, int> Report;
};

class TerritoryData : public IHolding, public IArmCorpsData
{
public:
    using Hero = const TerritoryHeroData*;
    using TaskList = std::vector<Ptr<IQuickButtonTaskData>>;

    TerritoryData();
    ~TerritoryData() override;
    TerritoryData(const TerritoryData&) = delete;
    TerritoryData& operator=(const TerritoryData&) = delete;

    // ---- Owner, name, type and governor (TerritoryData.cpp)

    HoldingRef Link() const { return HoldingRef(m_Self); }
    // The signed-in player if this is one of the player's holdings, otherwise null.
    const UserInfoData* User() const;
    // Called before the whole holding is read again. Keeps the heroes, since their records are reused. Also keeps the
    // data that only other replies contain, since open screens may show it.
    void ClearData();

    std::string Name() const override { return FormatText(m_NameValue); }
    bool IsShrine() const override { return m_KingdomLandType == GLEnum::KingdomLandType::Shrine; }
    bool IsArmyBase() const override;
    bool IsPrimaryTerritory() const;
    // This holding's record in the player's list of own lands, or null.
    Ptr<KingdomLandData> LandOnMap() const;
    // Whether the holding has no shield.
    bool IsNormalState() const;

    Ptr<TerritoryHeroData> GetHeroData(int64_t hiredID) const { return m_HeroDataDict.Get(hiredID); }
    Ptr<TerritoryHeroData> GetLordHero() const { return GetHeroData(m_LordHeroHiredID); }
    // Also changes the lord in `LandOnMap`.
    void SetLordHeroHiredID(int64_t hiredID);

    // ---- Heroes offered by the temple

    // Sets how many times the player can renew the temple's list of heroes for free. Without `count`, this number is
    // calculated from the shop items in use.
    void SetTempleFreeUpdateCount(int count);
    void SetTempleFreeUpdateCount();
    void SetTempleHeroData(const Ptr<HeroUnitData>& removed, const Ptr<HeroUnitData>& added);

    // ---- Clearing parts of the holding's data

    void ClearheroAttrData();
    void ClearArmCorpsData();
    void ClearArmUnitInjuredData();

    // ---- Frame update (TerritoryData.Update.cpp)

    // Called each frame by the map scenes. Completes constructions and researches whose time is up. For other tasks,
    // asks the server for the result.
    void Update();

    // ---- Effects of a finished task

    void DoBuildingComplete(const Ptr<TerritoryLandData>& land);
    void DoResearchComplete(const Ptr<TechnologyData>& tech);
    void DoLevelDownTechComplete(const Ptr<TechnologyData>& tech);
    void DoArmUnitDrillComplete(const Ptr<ArmUnitData>& unit);
    void DoArmUnitHealingComplete(int unitType, int64_t count);

    // ---- Announcing new reports and gifts

    // If reports or gifts are waiting, raises HoldingNews::Report and resets their counts.
    void ShowTerritoryReport() const;

    // ---- Resource stocks (TerritoryData.Resources.cpp)

    // The count now, or at `time`. It includes what has grown since the last reply, but doesn't grow beyond the
    // capacity.
    double Count(Stock stock) const;
    double CountAt(Stock stock, DateTime time) const;
    // The count for display: a whole number, and never below 0.
    int64_t UICount(Stock stock) const;
    void SetCount(Stock stock, double count);
    void SetCount(Stock stock, double count, DateTime updatedTime);
    void AddCount(Stock stock, double count) { SetCount(stock, Count(stock) + count); }
    // The rate that the server has sent.
    double Rate(Stock stock) const { return m_Stocks[size_t(stock)].rate; }
    int64_t UIRate(Stock stock) const;
    void SetRate(Stock stock, double rate) { m_Stocks[size_t(stock)].rate = rate; }
    double Capacity(Stock stock) const;
    int64_t UIResStorageCount() const;
    // Includes the capacity that the player has bought.
    int TradeGoodsStorageCount() const;

    // ---- Production and capacities with buffs

    // How fast this stock grows, calculated from the buffs. `HeroDrill` isn't supported. `lord` is used instead of the
    // holding's lord.
    double RateFromEffectValue(Stock stock) const { return RateFromEffectValue(stock, Lord()); }
    double RateFromEffectValue(Stock stock, Hero lord) const;
    double RateFromEffectValue(Stock stock, TechAt preview) const;
    double ResStorageCountFromEffectValue() const;
    int64_t ProtectResStorageCount(TechAt preview = {}) const;
    int64_t SecretStorageCount(TechAt preview = {}) const;

    // ---- Price increase of drills

    double GetArmUnitDrillResIncRateForUnit(TechAt preview = {}) const;
    double GetArmUnitDrillResIncRateForUnit(Hero lord, TechAt preview = {}) const;

    // ---- Buffs (TerritoryData.Buffs.cpp)
    // Each term is rounded to three decimals by itself.

    // The sum of the effects of buildings and technologies, and of the capital's bonus.
    // `GetBuffEffectValueAllBuildingTech` also counts buildings that aren't on this holding's lands.
    double GetBuffEffectValueBuildingTech(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    double GetBuffEffectValueAllBuildingTech(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    // GetBuffEffectValueBuildingTech, with the lord's skills added.
    double GetBuffEffectValue(GLEnum::BuffEffectType type, TechAt preview = {}) const;
    double GetBuffEffectValue(GLEnum::BuffEffectType type, Hero lord, TechAt preview = {}) const;
    double GetBuffEffectValueLord(GLEnum::BuffEffectType type, Hero lord) const;
    // The effect of a hero's equipment. `GetLordItemBuffEffectValue` is for the lord, `GetItemBuffEffectValue` for any
    // other hero.
    static double GetLordItemBuffEffectValue(GLEnum::BuffEffectType type, Hero lord);
    static double GetItemBuffEffectValue(GLEnum::BuffEffectType type, Hero hero);
    // The effect of all heroes in buildings. The second function calculates it as if `lord` were the holding's lord.
    double GetBuffEffectValueDeployedHero(GLEnum::BuffEffectType type) const
    {
        return GetBuffEffectValueDeployedHero(type, Lord());
    }
    double GetBuffEffectValueDeployedHero(GLEnum::BuffEffectType type, Hero lord) const;
    // The sum of this effect over all technologies that affect this type of unit. The technology in `preview` is always
    // counted, even if it doesn't affect the unit.
    double GetUnitBuffEffectValueTech(GLEnum::BuffEffectType type, int unitType, TechAt preview = {}) const;
    // `GetVIPBuffEffectValue`: the bonus of the player's VIP level. `GetUserVIPBuffEffectValue`: the permanent bonus
    // from items that the player has used.
    double GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    double GetUserVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    // The sum of `m_ItemCount` over all shop items of this type that are in use and haven't expired.
    double GetItemUsingCount(GLEnum::ShopItemType type, bool isPermanentItemOnly = false) const;

    // ---- Durations with buffs

    // These six functions return the time after all reductions, but at least a hundredth of the given time.
    double BuildingTimeEffectValue(double reqTime, TechAt preview = {}) const;
    double BuildingTimeEffectValue(double reqTime, Hero lord, TechAt preview = {}) const;
    double ResearchTimeEffectValue(double reqTime, TechAt preview = {}) const;
    double ResearchTimeEffectValue(double reqTime, Hero lord, TechAt preview = {}) const;
    double ArmUnitDrillTimeEffectValue(double totalDrillTime, TechAt preview = {}) const;
    double ArmUnitDrillTimeEffectValue(double totalDrillTime, Hero lord, TechAt preview = {}) const;
    // These four functions return a factor for the time, for example 0.9 if the time is reduced by 10%.
    double TradingTimeRateFromTotalEffectValue(TechAt preview = {}) const;
    double TradingTimeRateFromTotalEffectValue(Hero lord, TechAt preview = {}) const;
    double ExplorationTimeRateFromEffectValue() const;
    double DimensionTimeRateFromEffectValue() const;
    // These two factors leave out some buffs. For the real times, call `BuildingTimeEffectValue` and
    // `ResearchTimeEffectValue`.
    double BuildingTimeRateFromEffectValue() const;
    double ResearchTimeRateFromEffectValue() const;

    // ---- Unit count used to calculate drill prices

    int64_t DrillTaxEffectValue(int64_t unitCount) const { return DrillTaxEffectValue(unitCount, Lord()); }
    int64_t DrillTaxEffectValue(int64_t unitCount, Hero lord) const;

    // ---- Limits on holdings, heroes and corps at another technology level (TerritoryData.Previews.cpp)
    // These are the limits that another technology level would give.

    int SettlementMaxCountWithTech(TechAt preview) const;
    int ResourceVilMaxCountWithTech(TechAt preview) const;
    int GetHiringHeroMaxCountWithTech(TechAt preview) const;
    int GetMaxCorpsCountWithTech(TechAt preview) const;
    // How many corps a new town could have if the player founded one now.
    int GetMaxCorpsCountOfNewTown() const;

    // ---- Preview of the combat values of units
    // These are the values that another technology level or skill would give.

    int64_t GetUnitBuffAttackPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                           TechAt preview) const;
    int64_t GetUnitBuffHitPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem, TechAt preview) const;
    // `GetUnitBuffArmorPointsWithTech`: light, heavy and magic armour, each rounded down.
    // `GetUnitBuffArmorPointWithTech`: the sum of the three.
    std::array<int64_t, 3> GetUnitBuffArmorPointsWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                                          TechAt preview) const;
    int64_t GetUnitBuffArmorPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem, TechAt preview) const;
    int64_t GetUnitBuffMovingPointWithTech(Hero commander, const ArmUnitData& unit, bool withItem,
                                           TechAt preview) const;
    int64_t GetUnitBuffConvoyPointWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const;
    int64_t GetUnitBuffBattleReqFoodWithTech(Hero commander, const ArmUnitData& unit, TechAt preview) const;
    // `GetTechArmSectionEffect`: how the next level of a technology changes the player's units.
    // `GetSkillTransArmSectionEffect`: how a new skill of their commander changes them. Both return null if no unit is
    // affected.
    Ptr<ArmUnitTechBuffData> GetTechArmSectionEffect(const TechnologyData& tech, int curLevel) const;
    Ptr<ArmUnitTechBuffData> GetSkillTransArmSectionEffect(const std::set<GLEnum::ArmSectionType>& sections,
                                                           Hero before, Hero after) const;

    // ---- Heroes included in the town's next report (TerritoryData.Limits.cpp)

    bool IsCanReport() const { return !IsShrine() && !IsArmyBase(); }
    DateTime GetPatrolDepolyTime(int64_t hiredID) const;
    bool CanPatrolReportHero(int64_t hiredID) const;
    int GetPatrolReportHeroCount() const;
    int GetDeployReportHeroCount() const;
    int GetTotalDeployHeroCount() const;

    // ---- Remaining times of shields, tasks and waits
    // Seconds are whole, and never below 0.

    int64_t GetShieldRemainSeconds() const;
    // How long until the next construction, drill or research ends; 0 if none is running.
    int64_t GetRecentFinishConstructRemainSeconds() const;
    int64_t GetRecentFinishArmUnitRemainSeconds() const;
    int64_t GetRecentFinishTechRemainSeconds() const;
    // How long until the player gets the next trade good or hero drill point; 0 if the stock isn't growing.
    int64_t GetUpdateTradeRemainSeconds() const { return SecondsToNextUnit(Stock::Goods); }
    int64_t GetUpdateHeroDrillRemainSeconds() const { return SecondsToNextUnit(Stock::HeroDrill); }
    int64_t GetUpdateTempleHeroListRemainSeconds() const;
    int64_t LordHeroRemainingSeconds() const;
    int64_t RestrictProtectRemainingSeconds() const;
    bool IsRestrictProtect() const { return RestrictProtectRemainingSeconds() > 0; }

    // ---- Prosperity

    // For a building under construction, `TotalProsperity` counts the old level, and `TotalProsperityForGoKingdom`
    // counts the new one. The second sum decides whether the player may leave the beginners' kingdom.
    int64_t TotalProsperity() const;
    int64_t TotalProsperityForGoKingdom() const;
    // Whether the player is still in the beginners' kingdom, but may leave it.
    bool HasOutgrownBeginners() const;
    void CheckCanGoingWorld();

    // ---- Values that buffs change, such as limits and tax rates

    // Whether a technology with this effect hasn't reached its highest level yet.
    bool CanStudyRaise(GLEnum::BuffEffectType effect) const;
    int SettlementMaxCount() const;
    int ResourceVilMaxCount() const;
    double UnionHeroExpPointRate() const;
    float BigCrackProbability() const;
    float TradeTaxRateMin() const;
    float TradeTaxRateMax() const;
    float PlusArmUnitDrillResIncRate() const;
    // `UpdateTempleHeroCount`: how many heroes the temple offers. `HealingHeroCount`: how many heroes it heals at once.
    int UpdateTempleHeroCount() const;
    int HealingHeroCount() const;
    static constexpr int VisitHeroCount() { return 10; }
    double GetHeroItemEnchantIncRate() const;

    // ---- Technologies for exploring with all heroes, and trading from all towns

    bool IsAllExploreTechComplete() const;
    bool IsAllTradeTechComplete() const;

    // ---- Penalties for distant attacks

    // The fraction by which an attack on this land is weakened because its kingdom is far away.
    float GetKingdomAttackReduceRate(const KingdomLandData& target) const;
    bool IsKingdomAttackPenalty(const KingdomLandData& target) const { return GetKingdomAttackReduceRate(target) > 0; }
    bool IsShrineAttackPenalty(const KingdomLandData& target) const;

    // ---- Lands and their buildings (TerritoryData.Lands.cpp)

    // These two log a warning if the holding lacks this land.
    Ptr<TerritoryLandData> GetLandData(GLEnum::TerritoryLandIndex index) const;
    Ptr<TerritoryLandData> GetLandData(std::string_view indexName) const;
    // The first land with a building of this type, or null.
    Ptr<TerritoryLandData> GetLandData(GLEnum::BuildingType type) const;
    std::vector<Ptr<TerritoryLandData>> GetLandDataList() const { return m_LandDataDict.Values(); }
    std::vector<Ptr<TerritoryLandData>> GetLandDataList(GLEnum::TerritoryLandType type) const;
    bool HasBuilding(GLEnum::BuildingType type) const override { return bool(GetLandData(type)); }
    bool IsTemple() const { return HasBuilding(GLEnum::BuildingType::Temple); }

    // ---- Heroes in buildings and on patrol

    // Sets which hero is in the castle or the shrine. That is the hero who governs the holding.
    void SetLordLandData(int64_t hiredID, DateTime deployTime);
    void SetHeroLandData(GLEnum::TerritoryLandIndex index, int64_t hiredID, DateTime deployTime);
    void RemoveHeroLandData(GLEnum::TerritoryLandIndex index);
    void RemoveTrainingHero();
    void ClearHeroPatrolData();
    Ptr<TerritoryHeroData> GetDeployLandHeroData(GLEnum::BuildingType type) const;
    DateTime GetDeployLandDeployTime(GLEnum::BuildingType type) const;
    // The building where the hero is deployed, or `None`. The patrol and the training hall count as buildings too.
    GLEnum::BuildingType GetHeroLandBuildingType(int64_t hiredID) const;
    bool IsHeroDeployedBuilding(int64_t hiredID) const { return LandOfHero(hiredID) != nullptr; }
    bool IsHeroDeployedBuildingExceptLord(int64_t hiredID) const;

    // ---- Drill, research and healing tasks

    Ptr<ArmUnitDrillData> GetArmUnitDrillData(int unitType) const { return m_ArmUnitDrillDict.Get(unitType); }
    Ptr<TechResearchData> GetResearchData(int techType) const { return m_ResearchDataDict.Get(techType); }
    // While the technology is being researched, this is already the new level.
    int GetTechnologyLevel(int techType) const { return m_TechLevelDict.Get(techType); }
    void SetTechnologyLevel(int techType, int level) { m_TechLevelDict.Set(techType, level); }
    Ptr<HeroHealingData> GetHeroHealingData(int64_t healingID) const { return m_HealingDataDict.Get(healingID); }
    std::vector<Ptr<HeroHealingData>> GetHeroHealingDataList() const { return m_HealingDataDict.Values(); }

    // ---- Shop items in use, items that the shop hides, and purchases not yet received

    // Adds a shop item in use, and links it to this holding.
    void AddItemUsingData(const Ptr<ItemUsingData>& boost);
    // The first matching shop item in use, or null. The look-up by ID ignores items with a count of 0, unless their
    // category is `Period`.
    Ptr<ItemUsingData> GetItemUsingData(int shopItemID) const;
    Ptr<ItemUsingData> GetItemUsingData(GLEnum::ShopItemType type) const;
    std::vector<Ptr<ItemUsingData>> GetItemUsingDataList() const { return m_ItemUsingDataDict.Values(); }
    bool IsItemUsing(GLEnum::ShopItemType type) const { return bool(GetItemUsingData(type)); }
    void RemoveItemUsingData(GLEnum::ShopItemType type);
    void SetItemUsingDataWithValue(GLEnum::ShopItemType type, double count);

    // The shop doesn't offer hidden items.
    void AddHideItem(int shopItemID);
    bool IsHideItem(int shopItemID) const { return m_ItemHideDataSet.contains(shopItemID); }
    bool IsHideItem(GLEnum::ShopItemType type) const;
    // The player has paid for an unprocessed item, but hasn't received it yet.
    void AddUnprocItem(int shopItemID) const;
    void RemoveUnprocItem(int shopItemID) { m_ItemUnprocDataSet.erase(shopItemID); }
    bool IsUnprocItem(int shopItemID) const { return m_ItemUnprocDataSet.contains(shopItemID); }

    // ---- Running tasks, and how many may run at once (TerritoryData.Checks.cpp)

    TaskList GetUnderConstructionList() const;
    TaskList GetUnderDrillingList(GLEnum::BuildingType drillBuilding) const;
    TaskList GetUnderResearchingList() const;
    int GetUnderConstructionCount() const { return int(GetUnderConstructionList().size()); }
    int GetUnderDrillingCount(GLEnum::BuildingType type) const { return int(GetUnderDrillingList(type).size()); }
    int GetUnderResearchingCount() const { return int(GetUnderResearchingList().size()); }
    int GetUnderHeroHealingCount() const { return int(m_HealingDataDict.Count()); }
    bool IsUnderConstruction(GLEnum::BuildingType type) const;

    // How many tasks may run at once. For drills, this is the limit of each building. With `maxCheck`, the result is
    // the limit that the player could reach by buying a temporary extra place.
    int GetMaxConstructionCount(bool maxCheck) const;
    int GetArmUnitDrillLineCount(bool maxCheck) const;
    int GetMaxResearchingCount(bool maxCheck) const;
    // Whether one more task can start, or one more hero can be hired or healed.
    bool CheckConstructionLineCount(bool maxCheck) const;
    bool CheckArmUnitDrillLineCount(GLEnum::BuildingType drillBuilding, bool maxCheck) const;
    bool CheckTechResearchingLineCount(bool maxCheck) const;
    bool CheckHiringHeroLineCountCount() const;
    bool CheckHeroHealingLineCount() const { return GetUnderHeroHealingCount() < HealingHeroCount(); }

    // ---- Requirements for buildings, technologies and units

    // The completed level, without the one that is being built or researched.
    int GetActualBuildingLevel(GLEnum::BuildingType type) const;
    int GetActualTechnologyLevel(int techType) const;
    bool CheckRequiredProsperityCondition(int prosperity) const { return TotalProsperity() >= prosperity; }
    bool CheckRequiredBuildingCondition(GLEnum::BuildingType type, int level) const;
    bool CheckRequiredTechCondition(int techType, int level) const;
    // Whether all these levels are reached.
    bool CheckRequiredBuildingCondition(const BuildingLevels& levels) const;
    bool CheckRequiredTechCondition(const TechLevels& levels) const;
    // `CheckHideTechCondition`: whether the holding has reached at least one of these technology levels.
    // `CheckViewTechCondition`: the same, but an entry with the key -1 counts as reached.
    bool CheckViewTechCondition(const TechLevels& levels) const;
    bool CheckHideTechCondition(const TechLevels& levels) const;
    bool IsTechShown(const TechnologyData& tech) const override;

    NextLevelCheck CheckCanBuildNextLevel(const BuildingData& building) const;
    NextLevelCheck CheckCanResearchNextLevel(const TechnologyData& tech) const;
    bool CheckCanDrillArmUnit(const ArmUnitData& unit) const;
    bool CheckCanViewDrillArmUnit(const ArmUnitData& unit) const;

    // ---- Status and level of buildings, technologies and units

    Standing StandingOf(const BuildingData& building) const override;
    Standing StandingOf(const TechnologyData& tech) const override;
    Standing StandingOf(const ArmUnitData& unit) const override;
    int HeroLevel(int heroID) const override;

    // ---- Moving units between the holding and a hero

    // Sets how many units of this type the hero has. The difference is taken from the holding's pool of units, or
    // returned to it.
    void DeployHeroArmUnit(int64_t hiredID, int unitType, int64_t count);
    // Replaces the hero's units with `units`, and adds the counts in `unset` to the holding's pool. A negative count
    // takes units from the pool. Raises no event.
    void DeployHeroArmUnitList(int64_t hiredID, const OrderedMap<int, int64_t>& units,
                               const OrderedMap<int, int64_t>& unset);

    // ---- Neighbours and trade (TerritoryData.Trade.cpp)

    // These log a warning if there is no such neighbour.
    Ptr<NeighborLandData> GetNeighborKLandData(int64_t territoryID) const;
    Ptr<NeighborTaxLandData> GetNeighborTaxKLandData(int64_t territoryID) const;
    // These lists are in display order. `GetNeighborKLandDataList` also updates the trade status of the neighbours,
    // since their order depends on it.
    std::vector<Ptr<NeighborLandData>> GetNeighborKLandDataList() const;
    std::vector<Ptr<NeighborTaxLandData>> GetNeighborTaxKLandDataList() const;
    std::vector<Ptr<TradePromotionData>> GetTradePromoDataList() const;
    std::vector<Ptr<TradeStatusData>> GetTradeStatusDataList() const;

    Ptr<TradeData> GetNeighborTradeData(int64_t tradeID) const { return m_NeighborTradeDataDict.Get(tradeID); }
    // The caravan that was sent to this neighbour, or if `isSending` is false, the neighbour's caravan that the player
    // hasn't accepted yet.
    Ptr<TradeData> GetNeighborTradeData(const NeighborLandData& neighbor, bool isSending) const;
    std::vector<Ptr<TradeData>> GetNeighborTradeDataList() const { return m_NeighborTradeDataDict.Values(); }
    // The neighbours' caravans that the player hasn't accepted yet.
    std::vector<Ptr<TradeData>> GetNeighborReceivingTradeDataList() const;
    int GetNeighborReceivingTradeDataListCount() const;
    // To how many neighbours the player can send a caravan. Until the neighbours are loaded, this is the count that the
    // server has sent.
    int GetNeighborWaitTradeDataListCount() const;
    void ChangeFamilyStateData(const std::string& nickName, GLEnum::FamilyState state);
    void ChangeFamilyStateData(int64_t userID, GLEnum::FamilyState state);

    // ---- Adding, removing and finding heroes (TerritoryData.Heroes.cpp)

    using HeroList = std::vector<Ptr<TerritoryHeroData>>;

    // Adds the hero, and links the hero to this holding. Raises no event.
    void AddHeroData(const Ptr<TerritoryHeroData>& hero);
    // Removes the hero from this holding. The hero's units return to the holding's pool of units.
    void UnhireHero(int64_t hiredID);
    // The player's first hired hero with this hero ID, or null.
    Ptr<TerritoryHeroData> GetHeroDataByHeroID(int heroID) const;
    // The heroes with these hired IDs, in the same order. IDs without a hero are left out.
    HeroList GetHeroData(const std::vector<int64_t>& hiredIDList) const;
    bool IsLordHero(const TerritoryHeroData& hero) const;

    // ---- Limit of hired heroes

    int HiringHeroMaxCount() const;
    // How many heroes count towards the limit. Unique heroes and those from the story don't.
    int HiredHeroCount() const;
    // The price in diamonds of raising the limit of hired heroes by one.
    int CurrHeroMaxPlusDiaCount() const;

    // ---- Heroes for hire in the temple

    void SetTempleHeroList(std::vector<Ptr<HeroUnitData>> heroes);
    int64_t TempleHeroRemainingSeconds() const;

    // ---- Lists of heroes
    // They are in the order that the player chose.

    // The busy heroes of this holding, or if `isMovingHero` is false, the idle ones. A hero is busy while marching,
    // dispatched, exploring, on patrol, in training or in a building. Governing the holding doesn't make a hero busy.
    HeroList GetTerritoryHeroDataList(bool isMovingHero) const;
    HeroList GetTerritoryCorpsCommanderDataList(bool isMovingHero) const;
    // Like `GetTerritoryHeroDataList`, but heroes on patrol count as idle, and the hero who governs the holding counts
    // as busy.
    HeroList GetTerritoryPatrolableHeroDataList(bool isMovingHero) const;
    // Like `GetTerritoryHeroDataList`, but heroes in buildings count as idle.
    HeroList GetTerritoryHeroDataExceptDeployBuildingList(bool isMovingHero) const;
    // These lists contain only idle heroes. `GetMovableHeroDataList` also leaves out hurt heroes.
    HeroList GetMovableHeroDataList(bool includeLordHero) const;
    HeroList GetConsumableHeroDataList(int64_t expectHiredID) const;
    HeroList GetItemReceiveHeroDataList(bool includeLordHero) const;
    HeroList GetTrainingableHeroDataList(bool ignoreCorpHero) const;
    // The idle heroes in the holding with this ID, without the lord. Of a corps, only the master is listed.
    // `GetMovableHeroDataListWithCorpsMasterIgnoreHP` includes hurt heroes.
    HeroList GetMovableHeroDataListWithCorpsMaster(int64_t territoryID) const;
    HeroList GetMovableHeroDataListWithCorpsMasterIgnoreHP(int64_t territoryID) const;
    // The heroes who can go on patrol, and those who are already on patrol. Hurt heroes are left out.
    HeroList GetMovablePatrolableHeroDataList(bool includeLordHero) const;
    // The hurt heroes who are idle or in a building. The fewest hit points come first.
    HeroList GetHealingHeroDataList() const;
    HeroList GetUserHeroDataList(bool includeDispatchedHero) const;
    // For these three functions, a moving hero is one who is marching, exploring, dispatched or at an army base.
    // `GetTerritoryAllHeroDataList` covers all holdings if the player has chosen that in the settings.
    HeroList GetTerritoryAllHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const;
    HeroList GetTerritoryHeroDataList(const TerritorySimpleData& summary, bool isMovingHero) const;
    HeroList GetTerritoryMovableHeroDataList(const TerritorySimpleData& summary, bool isMovingHero, bool includeCorps,
                                             bool isDeployed) const;

    // ---- Counts of heroes and units

    // Counts of a holding's heroes, and of their units. Waiting heroes are those who could lead a march now.
    int GetTerritoryHeroCount(const KingdomLandData& land, bool onlyWaiting) const;
    int GetTerritoryHurtHeroCount(const KingdomLandData& land) const;
    int GetTerritoryDispatchingHeroCount(int64_t territoryID) const;
    int64_t GetTerritoryHeroAllUnitCount(int64_t territoryID) const;

    // ---- Popups and badges about heroes

    // Whether there is an unfinished attribute transfer.
    bool IsHeroAttrDataExist() const { return m_AttrTransTerritoryID != -1; }
    void OpenHeroAttrTransPopup() const;
    void SetNewHeroItemUIData() const;
    void ShowTargetHeroInfo(int64_t hiredID) const;
    HeroSklllNotifyMgr& SklllNotifyMgr() const;

    // ---- Dispatched heroes (TerritoryData.Assignments.cpp)

    // The heroes who were dispatched from here, or if `isMine` is false, the heroes who came here. Of a corps, only the
    // master is listed. In display order.
    std::vector<Ptr<DispatchHeroData>> GetDispatchDataList(bool isMine) const;
    // The members of this corps, starting with its master.
    std::vector<int64_t> GetDispatchCorpsHiredIDList(int64_t corpsID) const;
    // Both are true for a hero who was dispatched to this holding. `IsDispatchingHero` is also true for a hero who was
    // dispatched from here.
    bool IsDispatchingHero(const TerritoryHeroData& hero) const;
    bool IsDispatchedHero(const TerritoryHeroData& hero) const;
    bool HasDispatchingHero(int64_t targetTerritoryID) const;
    // Whether the hero was dispatched from any of the player's holdings.
    bool IsTerritoryDispatchingHero(int64_t hiredID) const { return m_DispatchingHiredIDDataDict.Contains(hiredID); }

    // ---- Shrine explorations

    void UpdateHeroShrineExpEndTimeData(int64_t explorationID, DateTime endTime);
    void RemoveHeroShrineExpData(int64_t explorationID);
    Ptr<HeroShrineExpData> GetShirineExploreHero(const TerritoryHeroData& hero) const;
    bool IsShirineExploreHero(const TerritoryHeroData& hero) const { return bool(GetShirineExploreHero(hero)); }
    // Whether one of the player's heroes has joined an exploration at the shrine with this ID.
    bool IsShirineExploreHeroWithTerritoryID(int64_t territoryID) const;
    // The explorations of this holding's heroes.
    std::vector<Ptr<HeroShrineExpData>> GetShirineExploreHeroList() const;
    // How many heroes of the holding with this ID have joined an exploration.
    int GetShirineExploreHeroCount(int64_t territoryID) const;
    int GetShirineExploreHeroCount() const { return GetShirineExploreHeroCount(m_TerritoryID); }
    std::vector<Ptr<ShrineExplorationInfoData>> GetShrineExplorationDataList() const;
    Ptr<ShrineExplorationInfoData> GetShrineExplorationInfoData(int64_t explorationID) const;
    bool IsCanShrineExplore() const;

    // ---- Heroes on patrol and in buildings

    bool IsPatrolHero(int64_t hiredID) const;
    // The heroes on patrol, starting with their master. Without a master, the list is empty.
    HeroList GetHeroPatrolAllHeroDataList() const;
    DateTime GetPatrolMaxDepolyTime() const;
    bool IsTrainingHero(int64_t hiredID) const { return hiredID == m_TrainingHiredID; }
    // The places to which heroes can be deployed, in display order.
    std::vector<Ptr<DeployBuildingData>> GetHeroDeployableBuildingDataList() const;

    // ---- Corps (TerritoryData.Corps.cpp)
    // A disbanded corps keeps its place until its flag can be used again.

    // Replaces the corps with the same ID.
    void UpdateHeroCorpsData(const Ptr<HeroCorpsData>& corps);
    // Logs a warning if there is no such corps.
    void RemoveHeroCorpsData(int64_t corpsID);
    // The corps that this hero is in, or null.
    Ptr<HeroCorpsData> GetHeroCorpsData(int64_t hiredID) const;
    bool IsHeroCorpsData(int64_t hiredID) const { return bool(GetHeroCorpsData(hiredID)); }
    bool IsHeroCorpsMaster(int64_t hiredID) const;
    // Whether the hero is in a corps without being its master. Such heroes march only with the corps, and lead no
    // units.
    bool IsCorpsFollower(int64_t hiredID) const { return IsHeroCorpsData(hiredID) && !IsHeroCorpsMaster(hiredID); }
    Ptr<HeroCorpsData> GetHeroCorpsDataFromFlagID(int flagID) const;
    // The corps in display order.
    std::vector<Ptr<HeroCorpsData>> GetHeroCorpsList() const;
    // The members of all corps, except for the corps with this ID.
    std::vector<int64_t> GetHeroCorpsHiredIDList(int64_t curCorpsID = -1) const;
    // The number of corps that have a master.
    int HeroCorpsCount() const;
    int AvailableCorpsCount() const;
    int GetMaxCorpsCount() const;
    bool CanCreateCorps() const { return AvailableCorpsCount() < GetMaxCorpsCount(); }
    // The flags that no corps uses.
    std::vector<int> GetCorpsFlagList() const;
    // Whether no member of the corps is hurt.
    bool CanHeroKingdomAction(const HeroCorpsData& corps) const;

    // `GetTerritoryCorpsCommanderableHeroDataList`: the heroes who can command the corps that `curHero` is in.
    // `GetTerritoryCorpsHeroDataList`: the heroes who can serve in `corps`. Null means a new corps.
    HeroList GetTerritoryCorpsCommanderableHeroDataList(Hero curHero, bool includeLord) const;
    HeroList GetTerritoryCorpsHeroDataList(const HeroCorpsData* corps, bool includeLord) const;
    // `GetActionHeroDataList`: the heroes who can lead a march. `GetActionLordHeroDataList`: the heroes who can govern
    // the holding that a march gains.
    HeroList GetActionHeroDataList(bool includeLordHero) const;
    HeroList GetActionLordHeroDataList() const;
    // The masters of all corps, in the order of their flags.
    HeroList GetCorpsMasterHeroDataList() const;

    // ---- Units (TerritoryData.Units.cpp)
    // The functions of IArmCorpsData refer to the holding's pool of units.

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
    // Moves all units of the hero to the holding's pool of units.
    void ReleaseTotalArmUnitFromHero(int64_t hiredID);

    // ---- Resources that the player can spend

    // How much the player can spend of this resource. Diamonds and elements belong to the player, other resources to
    // the holding.
    int64_t GetResCount(GLEnum::ReqResourceType resType) const;

    // ---- Corps and units at army bases

    // `GetArmyBaseCorpsCount`: the number of idle corps at an army base. `GetArmyBaseArmyCount`: the number of units
    // that its idle heroes have.
    int64_t GetArmyBaseCorpsCount() const;
    int64_t GetArmyBaseArmyCount() const;
    // A number of corps or units at an army base. `total` includes corps on a march, `cur` doesn't.
    struct Presence
    {
        int64_t total = 0;
        int64_t cur = 0;
    };
    Presence GetArmyBaseCorpsCountInfo() const;
    Presence GetArmyBaseArmUnitCountInfo() const;

    // ---- Combat values of heroes and units (TerritoryData.Combat.cpp)

    // The results of `GetBuffEffectValue` for all types of effect at once.
    BuffSums GetBuffSums() const;
    // The buffs that apply to all heroes in this holding. Each hero adds their own.
    HeroBuffs SharedHeroBuffs() const;
    // Makes calculations for many heroes faster: as long as this object exists, the shared buffs are collected only
    // once. The holding must not change meanwhile.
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
    // The effect of the hero's skills and equipment on the hero.
    static double GetBuffHeroOwnValue(GLEnum::BuffEffectType type, const TerritoryHeroData& hero);
    // The effect of the commander's skills and equipment on units of this type. `GetBuffUnitValue` also includes the
    // effect of technologies.
    static double GetCommanderBuffUnitValue(GLEnum::BuffEffectType type, int unitType, Hero commander);
    double GetBuffUnitValue(GLEnum::BuffEffectType type, int unitType, Hero commander) const;
    // Applies all buffs to the hero's basic strength.
    int GetHeroBuffStrength(const TerritoryHeroData& hero, int basicValue) const;
    // The values of a single unit, with the bonuses of its commander and of `corps`. Without a commander, `corps` is
    // ignored. With `withItem`, the boosts from the shop are included.
    using Corps = const HeroCorpsData*;
    int64_t GetUnitBuffHitPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffAttackPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    // `GetUnitBuffArmorPoints`: light, heavy and magic armour, each rounded down. `GetUnitBuffArmorPoint`: the sum of
    // the three.
    std::array<int64_t, 3> GetUnitBuffArmorPoints(Hero commander, const ArmUnitData& unit, bool withItem,
                                                  Corps corps = {}) const;
    int64_t GetUnitBuffArmorPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffMovingPoint(Hero commander, const ArmUnitData& unit, bool withItem, Corps corps = {}) const;
    int64_t GetUnitBuffConvoyPoint(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;
    int64_t GetUnitBuffBattleReqFood(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;
    double GetUnitBuffBattleRawReqFood(Hero commander, const ArmUnitData& unit, Corps corps = {}) const;

    // ---- Heroes' items and the warehouse (TerritoryData.Items.cpp)
    //
    // When the player moves items on a hero's card, the moves are stored, and sent later in one request. Until then,
    // these functions return the hero's items, and the warehouse beside them, as they will be after the moves.

    using Item = ITerritoryHeroItemData;
    using ItemList = std::vector<Ptr<Item>>;
    using ItemLayout = std::vector<HeroTransItemInfoData>;

    Ptr<ItemGainedData> GetItemGainedData(int64_t gainedID) const { return m_ItemGainedDataDict.Get(gainedID); }
    bool HaveStorageItem() const { return !m_ItemStorageDataDict.IsEmpty(); }
    Ptr<ItemStorageData> GetTerritoryStorageItemData(int64_t gainedID) const;
    // How many items are in the warehouse's first stack of this item.
    int GetTerritoryStorageItemCount(int itemID) const;
    // Adds `count` to the number of items in the warehouse's first stack of this item, and returns the new number. An
    // empty stack is removed.
    int AddTerritoryStorageItemCount(int itemID, int count);
    int GetMaxStoageCount(bool maxCheck = false) const;
    bool IsExistItemStorage() const { return GetMaxStoageCount() > 0; }
    // Removes the item from its store, and from the items that the player owns.
    void RemoveHeroItemData(const Item& item, TerritoryHeroData* hero);

    // These functions return the items as if the hero's pending moves were already done. If `hero` is null, pending
    // moves are ignored. The inventory and the warehouse are sorted by slot.
    ItemList GetHeroEquipItemDataList(const TerritoryHeroData& hero) const;
    Store<int, Item> GetHeroEquipItemDataDict(const TerritoryHeroData& hero) const;
    ItemList GetHeroInventoryItemDataList(const TerritoryHeroData& hero) const;
    ItemList GetTerritoryStorageItemDataList(Hero hero) const;
    std::vector<std::string> GetItemIconSpriteList(const TerritoryHeroData& hero, GLEnum::ItemStoreType store) const;
    // The item if the server still has it in this store, otherwise null.
    Ptr<Item> GetCurrectHeroItemData(Hero hero, GLEnum::ItemStoreType store, int64_t gainedID) const;
    // The store where the item will be after the player's pending moves.
    GLEnum::ItemStoreType GetCurrectHeroItemStoreType(Hero hero, const Item& item) const;

    // Whether there is room in the inventory or the warehouse, and in which slot. The slot -1 means "none".
    struct ItemRoom
    {
        bool canSend = false;
        int slotID = -1;
        bool isExistItem = false; // that slot holds a stack of the same kind
    };
    ItemRoom CanSendToItem(GLEnum::ItemStoreType store, Hero hero, const Item& item) const;
    bool CheckItemMoveToStorage(Hero hero) const;
    int GetEmptySlotID(Hero hero, GLEnum::ItemStoreType store) const;
    // The slot that the item has in this store after the pending moves. If the item isn't there, an empty slot.
    int FindMoveSlotID(Hero hero, const Item& item, GLEnum::ItemStoreType store) const;
    int GetEquipableSlotID(Hero hero, const Item& item) const;

    // The pending item moves of the hero with this hired ID. The ID -1 is for moves within the warehouse.
    ItemMoves& MovesOf(int64_t hiredID) const;
    // Sends the pending item moves of all heroes and of the warehouse.
    void SendItemMoves() const;
    // What the stores will contain after the hero's pending moves, in the form that is sent to the server.
    ItemLayout GetStorageItemInfoList(Hero hero) const;
    ItemLayout GetInvenItemInfoList(const TerritoryHeroData& hero) const;
    ItemLayout GetEquipItemInfoList(const TerritoryHeroData& hero) const;
    // Moves an item to the store onto which the player has dragged it. If the item is a stack, a popup first asks the
    // player how many items to move.
    void MoveHeroItemTransData(const Ptr<Item>& item, const Ptr<TerritoryHeroData>& hero,
                               GLEnum::ItemStoreType targetStore, int slotID) const;

    // ---- Items that the player hasn't seen yet

    // An item is new until the player has looked at it. The IDs of the items that were looked at are collected, and
    // then sent to the server in one request.
    bool IsExistLookedItemGainedID(int64_t gainedID) const;
    void AddLookedItemGainedID(int64_t gainedID) const;
    void SetLookHeroItem(const TerritoryHeroData& hero) const;
    void SetLookHeroItemStorage() const;
    void SendLookedItemGainedIDListData() const;
    void LookedNewItemList(const std::vector<int64_t>& gainedIDList);
    bool IsNewHeroItemInStorage() const;
    // The ID -1 means "any idle hero".
    bool IsNewHeroItemInHero(int64_t hiredID) const;

    // ---- Badges of buildings

    // Whether the building shows a badge, because it is idle or has something for the player.
    bool IsShowBuildingPopInfo(GLEnum::BuildingType type) const;

    // ---- Events of this holding
    // Each is raised after its change is complete.

    // Also raised when the whole holding has been loaded again.
    Event<> BuildingCompleteCallBack;
    Event<const Ptr<TerritoryLandData>&> BuildingCompleteCallBackWithParam;
    // Also raised when a technology has lost a level.
    Event<> ResearchCompleteCallBack;
    Event<const Ptr<TechnologyData>&> ResearchCompleteCallBackWithParam;
    // Raised when the map must update the badge, the hero or the flag beside a building.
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
    Event<int64_t> HeroStatResetCallBack;         // the hero's `m_HiredID`
    Event<int64_t> HeroDrillCountUpdatedCallBack; // the hero's `m_HiredID`
    Event<> HeroHealingDataUpdatedCallBack;
    Event<> HeroItemDataUpdatedCallBack;
    Event<> HeroDeployBuildingUpdateCallBack;
    Event<> HeroCorpsDataUpdateCallBack;
    Event<> DispatchDataUpdatedCallBack;
    Event<> ShrineExplorationDataUpdateCallBack;
    Event<> TempleHeroUpdatedCallBack;
    // The arguments are the hero who has left the temple and the new hero. If this event has no handlers,
    // TempleHeroUpdatedCallBack is raised instead.
    Event<const Ptr<HeroUnitData>&, const Ptr<HeroUnitData>&> TempleHeroChangedCallBack;

    // ---- The holding's stored values

    bool m_HasUser = false; // whether `UserInfoData` stores this record among the player's holdings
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
    GLEnum::KingdomLandState m_KingdomLandState{}; // `Abnormal` if the holding has a shield
    DateTime m_StateStartTime;
    int64_t m_StateDurationTime = 0;
    DateTime m_RestrictStartTime; // for some time after this, the holding can't get a shield

    int m_ConstructionLineCount = 0;
    int m_ArmUnitDrillLineCount = 0;
    int m_TechResearchLineCount = 0;
    int m_HiringHeroLineCount = 0;
    int m_TempleFreeUpdateCount = 0;
    double m_ResStorageCount = 0; // the capacity for each of the four resources
    int m_GoodsStorageCount = 0;
    int m_HeroDrillStorageCount = 0;

    int m_TradePossibleCount = 0;
    bool m_AutoTradeFlag = false;
    int64_t m_TotalTradeGoldCount = 0; // gold from trade that waits to be collected
    int m_ShrineCount = 0;
    int m_CityCount = 0; // how many market villages the player has
    int m_VilCount = 0;
    DateTime m_LastReqFamilyTime;
    DateTime m_DoubleEventFlagResetStartTime;

    // An unfinished attribute transfer from one hero to another. If there is none, these five are -1.
    int64_t m_AttrTransTerritoryID = 0;
    int64_t m_AttrTargetHiredID = 0;
    int m_AttrTargetSlotID = 0;
    int64_t m_AttrTransHiredID = 0;
    int m_AttrTransSlotID = 0;

    int64_t m_LordHeroHiredID = 0;
    std::string m_LordHeroGreeting;
    DateTime m_LordHeroUpdateTime; // the lord can't be replaced before this time

    Store<GLEnum::TerritoryLandIndex, TerritoryLandData> m_LandDataDict;
    std::vector<Ptr<TotalLandData>> m_TotalLandList;
    Store<int, ArmUnitDrillData> m_ArmUnitDrillDict; // by unit type
    Store<int, TechResearchData> m_ResearchDataDict; // by technology
    TechLevels m_TechLevelDict;
    Store<int64_t, HeroHealingData> m_HealingDataDict;
    Store<int64_t, ItemUsingData> m_ItemUsingDataDict;
    std::set<int> m_ItemHideDataSet;
    // The shop items that the player has paid for, but hasn't received yet. Mutable, since the shop adds them to a
    // const holding.
    mutable std::set<int> m_ItemUnprocDataSet;
    Ptr<PromotionData> m_PromotionData;

    Store<int64_t, TerritoryHeroData> m_HeroDataDict; // by hired ID; includes the heroes in the player's other holdings
    Store<int64_t, HeroCorpsData> m_HeroCorpsDataDict;
    Store<int64_t, DispatchHeroData> m_DispatchDataDict;
    OrderedMap<int64_t, int64_t> m_DispatchingHiredIDDataDict;
    Store<int64_t, HeroSkillNotifyData> m_HeroSkillNotifyDataDict;
    Store<int64_t, HeroShrineExpData> m_HeroShrineExpDataDict; // by the exploration's ID
    std::vector<Ptr<ShrineExplorationInfoData>> m_ShrineExplorationDataList;
    Store<int64_t, ArmyBaseHeroData> m_ArmyBaseHeroDataDict; // by hired ID
    std::vector<Ptr<HeroUnitData>> m_TempleHeroList;
    // The state in the last frame: whether the temple had new heroes to offer, and whether a shrine exploration could
    // start. When one of these becomes true, an event is raised.
    bool m_IsTempleHeroNew = false;
    bool m_IsHellgateRested = false;

    int64_t m_PatrolMasterHiredID = -1;
    DateTime m_PatrolMasterDeployTime;
    // When each hero's patrol began, by hired ID. The patrol master isn't included.
    OrderedMap<int64_t, DateTime> m_HeroPatrolDataList;
    int64_t m_TrainingHiredID = -1;
    DateTime m_TrainingDeployTime;

    DateTime m_ReportUpdateTime; // when the next report is due
    mutable int m_PresentCount = 0;
    mutable int m_DeployReportCount = 0;
    mutable int m_PatrolReportCount = 0;

    Ptr<ArmCorpsData> m_ArmCorpsData; // the pool: healthy units that no hero leads
    Ptr<ArmCorpsData> m_ArmUnitInjuredData;
    Ptr<ArmUnitTypeData> m_TotalArmUnitData;         // all the player's units, by section
    OrderedMap<int, int64_t> m_TotalArmUnitDataDict; // the same units, by type

    Store<int64_t, ItemGainedData> m_ItemGainedDataDict;
    Store<int64_t, ItemStorageData> m_ItemStorageDataDict;
    mutable OrderedMap<int64_t, MutablePtr<ItemMoves>> m_ItemMovesDict; // by the hero's `m_HiredID`
    mutable std::vector<int64_t> m_LookedItemGainedIDList;

    // The keys are the IDs of the other holdings. In `m_NeighborTradeDataDict`, the keys are the IDs of the caravans.
    Store<int64_t, NeighborLandData> m_NeighborLandDataDict;
    Store<int64_t, NeighborTaxLandData> m_NeighborTaxLandDataDict;
    Store<int64_t, TradePromotionData> m_TradePromotionDataDict;
    Store<int64_t, TradeStatusData> m_TradeStatusDataDict;
    Store<int64_t, TradeData> m_NeighborTradeDataDict;

private:
    struct StockState
    {
        double count = 0; // at `updatedTime`
        DateTime updatedTime;
        double rate = 0;
    };

    Hero Lord() const { return GetLordHero().Get(); }
    const TerritoryLandData* LandOfHero(int64_t hiredID) const;
    int64_t SecondsToNextUnit(Stock stock) const;
    // Adds to `value` the effects of the lord's equipment, the lord's skills and the deployed heroes, in this order.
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
    // Returns the callback for a request about this task. The callback passes true to `conclude` if the request has
    // failed. `conclude` may use `this`, since it isn't called after the holding is destroyed.
    Handler<const Ptr<CommonCBData>&> AwaitAnswer(const Ptr<TimedTask>& task, Handler<bool> conclude);
    void ConcludeDrill(const Ptr<ArmUnitDrillData>& drill, bool failed);
    void AnnounceTechLevel(const Ptr<TechnologyData>& tech, Message message);

    MutablePtr<TerritoryData*> m_Self;
    mutable MutablePtr<HeroSklllNotifyMgr> m_HeroSklllNotifyMgr;
    // Mutable, since the const function `Count` changes the stocks.
    mutable std::array<StockState, 6> m_Stocks;
    mutable std::shared_ptr<const HeroBuffs> m_SharedHeroBuffs;
    bool m_IsCallTerritoryReport = false;
    Patience m_Patience;
};
