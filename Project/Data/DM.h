#pragma once
// The game's data for the whole run: the local settings, the signed-in player, and the records of the code tables.
//
// Looking up a key that doesn't exist returns null, and usually logs a warning. Returned lists are copies, in the order
// of the table unless a comment says otherwise. Loading a table again creates new records; code that holds an old
// record can still read it.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Data/Common/Record.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Tables/CodeDataExtractor.h"

#include <any>

class BattleLogDataExtractor;
class BattleLogInfoData;
class ConfigData;
class GuildData;
class HeroCommentData;
class IHolding;
class ManageInfoData;
class TerritoryDataExtractor;
class VisualNovelDataMgr;
struct ArmAttackData;
struct ArmSectionData;
struct ArmUnitData;
struct BuildingData;
struct CodeTables;
struct EventData;
struct FacebookShareOffer;
struct FormationData;
struct GuildCodeData;
struct HeroCollectionData;
struct HeroRegionData;
struct HeroSectionData;
struct HeroSkillData;
struct HeroUnitData;
struct QuestData;
struct ShopItemCashData;
struct ShopItemData;
struct ShrineExplorationData;
struct TechnologyData;
struct UserInfoData;
struct VIPInfoData;
struct WeaponData;

class DM
{
public:
    // The constructors of DM's members must not call this, since DM doesn't exist yet.
    static const DM& Inst();
    DM();
    ~DM();

    ::ConfigData& ConfigData() const { return *m_ConfigData; }
    const Ptr<::UserInfoData>& UserInfoData() const { return m_UserInfoData; }
    const VisualNovelDataMgr& VNDataMgr() const { return *m_VNDataMgr; }
    VisualNovelDataMgr& VNDataMgr() { return *m_VNDataMgr; }
    CodeDataExtractor& Extractor() { return m_Extractor; }
    // These three are null until their tables are loaded.
    const Ptr<ManageInfoData>& ManageData() const { return m_ManageInfoData; }
    const Ptr<::GuildCodeData>& GuildCodeData() const { return m_GuildCodeData; }
    const Ptr<::EventData>& EventData() const { return m_EventData; }
    // Each of these functions is defined in the source file of the class that it returns.
    ::TerritoryDataExtractor& TerritoryDataExtractor() const;
    ::BattleLogDataExtractor& BattleLogDataExtractor() const;
    const ::GuildData& GuildData() const;
    ::GuildData& GuildData();
    const ::HeroCommentData& HeroCommentData() const;
    ::HeroCommentData& HeroCommentData();
    // The battle log that was loaded last, or null. A replay changes it; `ResetBattleData` restores it.
    const MutablePtr<::BattleLogInfoData>& BattleLogInfoData() const;
    void SetBattleLogInfoData(MutablePtr<::BattleLogInfoData> log);

    // Replaces the player's data with an empty record, and forgets which technologies the player has hidden. The rest
    // of DM's data stays.
    static void ClearUserInfoData();
    void SetUserInfoData(Ptr<::UserInfoData> user);
    // The first daily reset after now, by the server's clock.
    DateTime NextDailyReset() const;
    // Whether to show the world's introduction: true for the first call after each daily reset.
    bool IsShowWorldView(int worldID) const;

    // Buildings, technologies and the army (DM.Territory.cpp)
    Ptr<BuildingData> GetBuildingData(GLEnum::BuildingType type) const;
    // The buildings that can be built on this type of land, in display order. Without `includeBuilded`, those that the
    // current holding already has are left out.
    std::vector<Ptr<BuildingData>> GetBuildingList(GLEnum::TerritoryLandType landType, bool includeBuilded) const;
    // Returns null, without a warning, if this level of the hellgate has no exploration.
    Ptr<ShrineExplorationData> GetShrineExplorationData(int hellgateLevel) const;

    Ptr<TechnologyData> GetTechData(int techType) const;
    // The technologies with a positive effect of this type.
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::BuffEffectType effectType) const;
    // The technologies of this category, in display order.
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::TechCategory category) const;
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::TechCategory category, bool inactive) const;
    // Whether the player has hidden this technology in the laboratory's list. The setter without `inActive` hides a
    // visible technology, and shows a hidden one.
    bool GetTechnologyInactvie(int techType) const;
    void SetTechnologyInactvie(int techType);
    void SetTechnologyInactvie(int techType, bool inActive);
    // How many hidden technologies of this category the laboratory of this holding can list.
    int GetTechnologyInactvieCount(const IHolding* holding, GLEnum::TechCategory category) const;
    Event<> TechInactiveChangedCallBack;

    Ptr<ArmUnitData> GetArmUnitData(int unitType) const;
    // In these three lists, units in training come first, then units that can be trained now.
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const;
    std::vector<Ptr<ArmUnitData>> GetArmUnitList(GLEnum::BuildingType drillBuilding) const;
    std::vector<Ptr<ArmUnitData>> GetArmUnitList(GLEnum::ArmCategoryType category) const;
    Ptr<ArmSectionData> GetArmSectionData(GLEnum::ArmSectionType section) const;
    Ptr<ArmAttackData> GetArmAttackData(GLEnum::ArmAttackType type) const;
    Ptr<WeaponData> GetWeaponData(GLEnum::WeaponType type) const;

    // Heroes and items (DM.Heroes.cpp). For heroes, skills and items, the ID -1 gives null without a warning.
    Ptr<HeroUnitData> GetHeroUnitData(int heroID) const;
    // Up to `count` heroes, picked at random, in display order. `section` is where they come from, such as the temple.
    std::vector<Ptr<HeroUnitData>> GetHeroUnitList(GLEnum::HeroSectionType section, int count) const;
    // The hero's name. For the card that represents a lord, this is the lord's nickname, `userNickName`.
    static std::string GetHeroUnitName(const Ptr<HeroUnitData>& hero, const std::string& userNickName);
    Ptr<HeroSectionData> GetHeroSectionData(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind) const;
    Ptr<HeroSkillData> GetHeroSkillData(int skillID) const;
    // The record that stands for an empty skill slot.
    Ptr<HeroSkillData> GetEmptySkillData(int slotID) const;
    Ptr<HeroRegionData> GetHeroRegionData(int regionType) const;
    Ptr<FormationData> GetFormationData(GLEnum::HeroFormation formation) const;
    Ptr<HeroItemData> GetHeroItemData(int itemID) const;
    Ptr<HeroItemData::EquipEffectData> GetHeroItemEquipEffectData(int equipEffectType) const;
    Ptr<HeroItemData::EnchantData> GetItemEnchantData(int enchantLevel, GLEnum::ItemGrade grade) const;

    // The heroes that the player has ever owned (DM.Collection.cpp)
    void ClearCollectedHeroData();
    void AddCollectedHero(int heroID, int heroLV);
    // Call this for a hero that the player has just gained. If this completes a step of a collection, shows a toast and
    // raises CollectionCompletedCallBack.
    void AddCollectedHero(int heroID);
    Event<const std::vector<Ptr<HeroCollectionData>>&> CollectionCompletedCallBack;
    int CollectedMaxHeroGrade() const { return m_CollectedMaxHeroGrade; }
    // The highest level that the player's hero has ever reached. 0 if the player has never owned the hero.
    int GetCollectionHeroLevel(int heroID) const;
    // Like `GetCollectionHeroLevel`, but at least 1, for display.
    int GetCollectedHeroLevel(int heroID) const;
    // The heroes of this collection, in display order.
    std::vector<Ptr<HeroUnitData>> GetCollectionHeroUnitList(int collectionType) const;
    bool IsCollectionHeroUnitList(int heroID, int collectionType) const;
    // These functions consider only the heroes in the collection `GLEnum::CollectionType::HeroLevel`.
    bool IsCollectedHero(int heroID) const;
    std::vector<Ptr<HeroUnitData>> GetCollectedGradeHeroList(int grade, int& totalCount) const;
    int GetCollectedGradeHeroCount(int grade) const;
    int GetCollectedRegionHeroCount(int region) const;
    int GetCollectedPositionHeroCount(GLEnum::HeroLikePosition position) const;

    // Quests, the shop and VIP levels (DM.Shop.cpp). Only the look-ups by ID log a warning if there is no such record.
    Ptr<QuestData> GetQuestData(int questID) const;
    std::vector<Ptr<QuestData>> GetQuestList() const;
    // The title screen's picture for a player who has finished the main quest up to this mission.
    int GetMainStartIntro(int missionID) const;

    Ptr<ShopItemData> GetShopItemData(int id) const;
    // The first item of this type.
    Ptr<ShopItemData> GetShopItemData(GLEnum::ShopItemType type) const;
    void RemoveShopItemData(int id);
    std::vector<Ptr<ShopItemData>> GetShopItemList() const;
    // The items that this tab of the shop offers, in display order.
    std::vector<Ptr<ShopItemData>> GetShopItemList(GLEnum::ShopItemCategory category) const;
    // The items of this type that don't cost resources, in display order. The list includes hidden items.
    std::vector<Ptr<ShopItemData>> GetShopItemList(GLEnum::ShopItemType type) const;
    std::vector<std::string> GetShopItemIDList(GLEnum::ShopItemCategory category) const;
    // Saves in the settings what each tab offers, so that a tab whose offer has changed can be marked as new.
    void MakeShopItemHashData();
    // What the market sells in this category for this currency, in display order.
    std::vector<Ptr<ShopItemData>> GetMarketItemList(GLEnum::ShopItemCategory category,
                                                     GLEnum::ShopItemPayType payType) const;
    // What the market sells of this category and type, except for items that cost diamonds. In display order.
    std::vector<Ptr<ShopItemData>> GetMarketItemList(GLEnum::ShopItemCategory category,
                                                     GLEnum::ShopItemType type) const;
    int GetShopDiscountMaxCount() const;
    // Pairs of a purchase count and the discount rate that applies from this count on. Sorted by count.
    std::vector<std::pair<int, float>> GetShopDiscountData() const;

    std::vector<Ptr<ShopItemCashData>> GetShopItemCashList(bool visibleOnly) const;
    // The visible products by product ID. If several have the same ID, only the first one is included.
    Store<std::string, ShopItemCashData> GetShopItemCashDict() const;
    Ptr<ShopItemCashData> GetShopItemCashData(int groupID) const;
    GLEnum::ProductType GetCashProductType(const std::string& marketItemID) const;
    bool IsSubscriptionItem(const std::string& marketItemID) const;
    std::vector<std::string> GetShopItemMarketIDList() const;
    // Raised when the products are loaded, so that `InAppMgr` can ask the app store for their prices.
    Event<> CashItemsLoadedCallBack;

    Ptr<VIPInfoData> GetVIPInfoData(int vipID) const;
    // The highest VIP level that can be reached with these points.
    Ptr<VIPInfoData> GetVIPInfoDataByPoint(int point) const;
    Ptr<VIPInfoData> GetVIPInfoDataByLevel(int level) const;

    // Asks the player whether to share an achievement. Returns false if the player wasn't asked.
    // For a new hero, `subData` must be a Ptr<HeroUnitData>. For a new VIP level, it must be a Ptr<VIPInfoData>.
    bool FacebookShare(GLEnum::FacebookShareType type, const std::any& subData, int64_t subLongData) const;
    Event<const FacebookShareOffer&> FacebookShareCallBack;

private:
    friend class CodeDataExtractor;

    std::unique_ptr<::ConfigData> m_ConfigData;
    Ptr<::UserInfoData> m_UserInfoData;
    std::unique_ptr<VisualNovelDataMgr> m_VNDataMgr;
    std::unique_ptr<CodeTables> m_Tables;
    Ptr<ManageInfoData> m_ManageInfoData;
    Ptr<::GuildCodeData> m_GuildCodeData;
    Ptr<::EventData> m_EventData;
    CodeDataExtractor m_Extractor;

    OrderedMap<int, bool> m_TechInactiveFlagDict;
    OrderedMap<int, int> m_CollectedHeroDict; // the highest level of each hero, by hero ID
    int m_CollectedMaxHeroGrade = 0;
    // By world ID: the time until which the world's introduction isn't shown again.
    mutable OrderedMap<int, DateTime> m_WorldViewData;
};
