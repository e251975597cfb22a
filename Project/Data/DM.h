#pragma once
// The game's data for the whole run: the local settings, the signed-in player, and the records of the code tables.
//
// A look-up by key warns when it misses, and gives none. Lists are new, and in the order of their table unless they are
// called sorted. A reloaded table has new records; who holds an old one keeps it.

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
    // No member's constructor may ask for it.
    static const DM& Inst();
    DM();
    ~DM();

    ::ConfigData& ConfigData() const { return *m_ConfigData; }
    const Ptr<::UserInfoData>& UserInfoData() const { return m_UserInfoData; }
    const VisualNovelDataMgr& VNDataMgr() const { return *m_VNDataMgr; }
    VisualNovelDataMgr& VNDataMgr() { return *m_VNDataMgr; }
    CodeDataExtractor& Extractor() { return m_Extractor; }
    // These three are none until their tables are read.
    const Ptr<ManageInfoData>& ManageData() const { return m_ManageInfoData; }
    const Ptr<::GuildCodeData>& GuildCodeData() const { return m_GuildCodeData; }
    const Ptr<::EventData>& EventData() const { return m_EventData; }
    // Each of these is defined beside its class, and outlives a sign-out.
    ::TerritoryDataExtractor& TerritoryDataExtractor() const;
    ::BattleLogDataExtractor& BattleLogDataExtractor() const;
    const ::GuildData& GuildData() const;
    ::GuildData& GuildData();
    const ::HeroCommentData& HeroCommentData() const;
    ::HeroCommentData& HeroCommentData();
    // The battle that was read last, or none. Its replay wears it down.
    const MutablePtr<::BattleLogInfoData>& BattleLogInfoData() const;
    void SetBattleLogInfoData(MutablePtr<::BattleLogInfoData> log);

    // Puts an empty state in the place of the player's, who has put no technologies aside; all else stays.
    static void ClearUserInfoData();
    void SetUserInfoData(Ptr<::UserInfoData> user);
    // The first daily reset after now, by the server's clock.
    DateTime NextDailyReset() const;
    // Whether a world's introduction is due: true once between two daily resets.
    bool IsShowWorldView(int worldID) const;

    // Buildings, technologies and the army (DM.Territory.cpp)
    Ptr<BuildingData> GetBuildingData(GLEnum::BuildingType type) const;
    // Sorted: what can be built on such a land.
    std::vector<Ptr<BuildingData>> GetBuildingList(GLEnum::TerritoryLandType landType, bool includeBuilded) const;
    // A miss is silent.
    Ptr<ShrineExplorationData> GetShrineExplorationData(int hellgateLevel) const;

    Ptr<TechnologyData> GetTechData(int techType) const;
    // Those with a positive effect of this kind.
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::BuffEffectType effectType) const;
    // Sorted.
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::TechCategory category) const;
    std::vector<Ptr<TechnologyData>> GetTechList(GLEnum::TechCategory category, bool inactive) const;
    // The player may put technologies aside in the laboratory. Without a value, the setter flips the flag.
    bool GetTechnologyInactvie(int techType) const;
    void SetTechnologyInactvie(int techType);
    void SetTechnologyInactvie(int techType, bool inActive);
    // Those put aside that the holding shows or is researching.
    int GetTechnologyInactvieCount(const IHolding* holding, GLEnum::TechCategory category) const;
    Event<> TechInactiveChangedCallBack;

    Ptr<ArmUnitData> GetArmUnitData(int unitType) const;
    // Sorted for the drill.
    std::vector<Ptr<ArmUnitData>> GetArmUnitList() const;
    std::vector<Ptr<ArmUnitData>> GetArmUnitList(GLEnum::BuildingType drillBuilding) const;
    std::vector<Ptr<ArmUnitData>> GetArmUnitList(GLEnum::ArmCategoryType category) const;
    Ptr<ArmSectionData> GetArmSectionData(GLEnum::ArmSectionType section) const;
    Ptr<ArmAttackData> GetArmAttackData(GLEnum::ArmAttackType type) const;
    Ptr<WeaponData> GetWeaponData(GLEnum::WeaponType type) const;

    // Heroes and items (DM.Heroes.cpp). For heroes, skills and items the ID -1 gives none, in silence.
    Ptr<HeroUnitData> GetHeroUnitData(int heroID) const;
    // Sorted: so many heroes of this source, drawn by chance.
    std::vector<Ptr<HeroUnitData>> GetHeroUnitList(GLEnum::HeroSectionType section, int count) const;
    // The card that stands for the player bears the player's name.
    static std::string GetHeroUnitName(const Ptr<HeroUnitData>& hero, const std::string& userNickName);
    Ptr<HeroSectionData> GetHeroSectionData(GLEnum::ArmSectionType section, GLEnum::HeroStatCoefType kind) const;
    Ptr<HeroSkillData> GetHeroSkillData(int skillID) const;
    // What stands in an emptied skill slot.
    Ptr<HeroSkillData> GetEmptySkillData(int slotID) const;
    Ptr<HeroRegionData> GetHeroRegionData(int regionType) const;
    Ptr<FormationData> GetFormationData(GLEnum::HeroFormation formation) const;
    Ptr<HeroItemData> GetHeroItemData(int itemID) const;
    Ptr<HeroItemData::EquipEffectData> GetHeroItemEquipEffectData(int equipEffectType) const;
    Ptr<HeroItemData::EnchantData> GetItemEnchantData(int enchantLevel, GLEnum::ItemGrade grade) const;

    // The heroes that the player has ever owned (DM.Collection.cpp)
    void ClearCollectedHeroData();
    void AddCollectedHero(int heroID, int heroLV);
    // A hero just gained. If he is the first of his kind, each collection step that he completes gets a toast, and the
    // event marks the menu.
    void AddCollectedHero(int heroID);
    Event<const std::vector<Ptr<HeroCollectionData>>&> CollectionCompletedCallBack;
    int CollectedMaxHeroGrade() const { return m_CollectedMaxHeroGrade; }
    // The highest level at which the player had or has the hero; 0 for never.
    int GetCollectionHeroLevel(int heroID) const;
    // The same, to be shown: at least 1.
    int GetCollectedHeroLevel(int heroID) const;
    // Sorted.
    std::vector<Ptr<HeroUnitData>> GetCollectionHeroUnitList(int collectionType) const;
    bool IsCollectionHeroUnitList(int heroID, int collectionType) const;
    // These count only the heroes of collection 0, the album.
    bool IsCollectedHero(int heroID) const;
    std::vector<Ptr<HeroUnitData>> GetCollectedGradeHeroList(int grade, int& totalCount) const;
    int GetCollectedGradeHeroCount(int grade) const;
    int GetCollectedRegionHeroCount(int region) const;
    int GetCollectedPositionHeroCount(GLEnum::HeroLikePosition position) const;

    // Quests, the shop and VIP levels (DM.Shop.cpp). Only look-ups by ID warn.
    Ptr<QuestData> GetQuestData(int questID) const;
    std::vector<Ptr<QuestData>> GetQuestList() const;
    // The intro of the chapter that this main mission lies in; 0 before the first.
    int GetMainStartIntro(int missionID) const;

    Ptr<ShopItemData> GetShopItemData(int id) const;
    // The first of this type.
    Ptr<ShopItemData> GetShopItemData(GLEnum::ShopItemType type) const;
    void RemoveShopItemData(int id);
    std::vector<Ptr<ShopItemData>> GetShopItemList() const;
    // Sorted: what a tab of the shop offers.
    std::vector<Ptr<ShopItemData>> GetShopItemList(GLEnum::ShopItemCategory category) const;
    // Sorted: shown or not, but not paid with resources.
    std::vector<Ptr<ShopItemData>> GetShopItemList(GLEnum::ShopItemType type) const;
    std::vector<std::string> GetShopItemIDList(GLEnum::ShopItemCategory category) const;
    // Notes each tab's offer in the settings, so that a changed one can be marked as new.
    void MakeShopItemHashData();
    // Sorted: what the market sells for this currency.
    std::vector<Ptr<ShopItemData>> GetMarketItemList(GLEnum::ShopItemCategory category,
                                                     GLEnum::ShopItemPayType payType) const;
    // Sorted: the offers of this good that are not paid with diamonds.
    std::vector<Ptr<ShopItemData>> GetMarketItemList(GLEnum::ShopItemCategory category,
                                                     GLEnum::ShopItemType type) const;
    int GetShopDiscountMaxCount() const;
    // Count and rate, by rising count.
    std::vector<std::pair<int, float>> GetShopDiscountData() const;

    std::vector<Ptr<ShopItemCashData>> GetShopItemCashList(bool visibleOnly) const;
    // The shown ones by product ID; of equals the first.
    Store<std::string, ShopItemCashData> GetShopItemCashDict() const;
    Ptr<ShopItemCashData> GetShopItemCashData(int groupID) const;
    GLEnum::ProductType GetCashProductType(const std::string& marketItemID) const;
    bool IsSubscriptionItem(const std::string& marketItemID) const;
    std::vector<std::string> GetShopItemMarketIDList() const;
    // Where there is a store, which must be asked for the products' prices.
    Event<> CashItemsLoadedCallBack;

    Ptr<VIPInfoData> GetVIPInfoData(int vipID) const;
    // The level that these points reach.
    Ptr<VIPInfoData> GetVIPInfoDataByPoint(int point) const;
    Ptr<VIPInfoData> GetVIPInfoDataByLevel(int level) const;

    // Offers to share an achievement, and answers whether anybody showed the offer. `subData` is the Ptr<HeroUnitData>
    // of a hired hero, or the Ptr<VIPInfoData> of a new level.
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
    OrderedMap<int, int> m_CollectedHeroDict; // the highest level by hero
    int m_CollectedMaxHeroGrade = 0;
    mutable OrderedMap<int, DateTime> m_WorldViewData; // by world: until when its introduction has been seen
};
