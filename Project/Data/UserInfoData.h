#pragma once
// What the client knows of the signed-in player. Each sign-in and sign-out replaces this object with a new one.
// Handlers that were added to its events are then lost.
//
// An Extract... function reads the reply to a request. If the reply is broken, the function throws and changes nothing.
// If a reply contains two records with the same ID, the first one counts. Looking up an unknown ID returns null, and
// usually logs a warning.

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/Ref.h"
#include "Project/Data/Common/Record.h"

#include <map>
#include <optional>
#include <set>

class CommonRewardBase;
class IHolding;
class Json;
class TerritoryData;
struct ArmUnitTypeData;
struct ArmyBaseData;
struct ArmyBaseLandData;
struct FBInvitationData;
struct FamilyData;
struct FamilyLandData;
struct GuildBaseData;
struct HeroItemData;
struct KingdomActionData;
struct KingdomData;
struct KingdomLandData;
struct LoginEventInfoCBData;
struct LordInfoData;
struct QuestStateData;
struct UserMessageData;
struct UserQuestData;
struct UserRankingData;
struct WorldData;

namespace GLEnum
{
enum class QuestEndType : int;
}

// The kinds of waits that the player can skip for diamonds. Each has its own price.
enum class WaitKind
{
    Required, // building, research, drill and healing
    Action,   // a march
    ETC,      // a caravan, and the pause between two shrine actions
    Temple,   // the temple's next list of heroes
    Settle    // the pause between two settlements
};

struct UserInfoData : std::enable_shared_from_this<UserInfoData>
{
    using QuestList = std::vector<Ptr<UserQuestData>>;
    using QuestTypes = const std::vector<GLEnum::QuestType>&;
    using LandList = std::vector<Ptr<KingdomLandData>>;
    using MessageList = std::vector<Ptr<UserMessageData>>;

    UserInfoData();
    ~UserInfoData();

    // ---- Loading the account (UserInfoData.cpp)

    // Creates the record of the player who has just signed in, and replaces the previous one.
    static void ExtractUserInfo(const Json& reply);
    // Updates the record of the signed-in player. The holdings stay loaded.
    void RefreshUserInfo(const Json& reply);

    // ---- Setters for account values
    // Outside this class, a field that has a setter here is written only through it.

    void SetEmailAddr(std::string email);
    void SetPrimaryTerritoryID(int64_t territoryID);
    void SetDiamondCount(int count);
    // If this changes the VIP level, the game offers to share the news.
    void SetVIPPoint(int point);

    // ---- Reading parts of the player's data from server replies

    void ExtractDiaCount(const Json& reply);
    void ExtractVIPPoint(const Json& reply);
    // Reads the counts of the five elements: water, fire, light, wind and earth.
    void ExtractSpecialRes(const Json& reply);
    void ExtractPrimaryTerritoryData(const Json& reply);
    void ExtractTempleHeroUpdateTimeData(const Json& reply);
    void ExtractShrineActiontime(const Json& reply);
    void ExtractSettleActiontime(const Json& reply);
    void ExtractNextADTime(const Json& reply);
    void ExtractADRewardData(const Json& reply);
    void ExtractUserVIPEffectData(const Json& reply);
    void ExtractCollectionPointData(const Json& reply);
    void ExtractTerrArmUnitList(const Json& reply);
    void ExtractLordInfoData(const Json& reply);

    // ---- Reputation and access to the world map

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    bool IsBeginnerKingdom() const { return m_KingdomType == GLEnum::KingdomType::Beginner; }
    // Whether the player may go to the world map. If not, this function shows an alert with the reason.
    bool CanGoingWorld() const;

    // ---- Guild donations and VIP bonuses

    // How many diamonds the player may still donate to the guild. It can be negative.
    int64_t AvailableDonateDia() const { return int64_t(m_VIPPoint) - m_TotalDiaDonationCount; }
    // `GetVIPBuffEffectValue`: the bonus of the VIP level. `GetUserVIPBuffEffectValue`: the permanent bonus from used
    // items.
    double GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    double GetUserVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const { return m_UserVIPEffectDict.Get(type); }

    // ---- Waiting times and prices to skip them (UserInfoData.Waits.cpp)
    // Progress runs from 0 to 1.

    float ADTimeProgressValue() const;
    int64_t ADTimeRemainingSeconds() const;
    float PrimaryTerrProgressValue() const;
    int64_t PrimaryTerrRemainingSeconds() const;
    // The price in diamonds of making another town the capital. It rises with each move.
    int CurrPrimaryTerrDiaCount() const;
    float SettlementActionProgressValue() const;
    int64_t SettlementActionRemainingSeconds() const;
    float ShrineActionProgressValue() const;
    int64_t ShrineActionRemainingSeconds() const;
    float GuildBankruptcyProgressValue() const;

    // The price of skipping this many seconds, and whether the player has enough diamonds for it.
    static int64_t GetDiaCount(WaitKind kind, int64_t seconds);
    bool CheckDiaCount(WaitKind kind, int64_t seconds) const { return m_DiamondCount >= GetDiaCount(kind, seconds); }
    // Subtracts this price from the player's diamonds. Returns false, and changes nothing, if there are too few.
    bool CalcDiaCount(WaitKind kind, int64_t seconds);

    // ---- Adding rewards and purchases to the player's data (UserInfoData.Rewards.cpp)
    // The server grants them, but its replies lack the new counts.

    void ExtractCommonRewardData(const std::vector<Ptr<CommonRewardBase>>& rewards);
    // Gives the player what a used item contains.
    void ExtractHeroItemRewardData(const HeroItemData& item);
    // Marks the item as purchased. If the item is a shield, the current holding becomes protected. The caller must
    // first read the list of items in use, since it contains the shield's times.
    void ExtractBuyShopItemData(int shopItemID);

    // ---- Rewards already taken for collecting heroes

    bool IsHeroCollectionReward(int grade) const { return m_HeroCollectionRewardList.contains(grade); }
    void AddHeroCollectionRewardData(int grade) { m_HeroCollectionRewardList.insert(grade); }
    // The highest level for which rewards of the hero album have unlocked the heroes' details, at least 1.
    int MaxHeroLevelCollectionReward() const;
    bool IsCollectionCollectionData(int type, int step) const { return m_CollectionDataSet.contains({type, step}); }
    void AddCollectionCollectionData(int type, int step) { m_CollectionDataSet.insert({type, step}); }

    // ---- Loaded holdings (UserInfoData.Lands.cpp)
    // `ClearTerritoryData`, `ClearKingdomData` and `ClearWorldData` also reset the current ID.

    void SetCurrTerritoryID(int64_t territoryID);
    void AddTerritoryData(const Ptr<TerritoryData>& holding);
    void ClearTerritoryData();
    Ptr<TerritoryData> GetTerritoryData(int64_t territoryID) const;
    std::vector<Ptr<TerritoryData>> GetTerritoryList() const;
    int GetTerritoryCount() const { return int(m_TerritoryDataDict.Count()); }

    // ---- The current holding, kingdom and world, and the capital

    // These three return null, without a warning, if none is loaded.
    Ptr<TerritoryData> CurrTerritoryData() const;
    Ptr<KingdomData> CurrKingdomData() const;
    Ptr<WorldData> CurrWorldData() const;
    std::string PrimaryTerritoryName() const;

    // ---- Loaded kingdoms and worlds

    void AddKingdomData(const Ptr<KingdomData>& kingdom);
    void ClearKingdomData();
    Ptr<KingdomData> GetKingdomData(int64_t kingdomID) const;
    std::vector<Ptr<KingdomData>> GetKingdomList() const;
    // Reads one land of the current kingdom. Does nothing for another kingdom.
    void ExtractKingdomLandData(int64_t kingdomID, GLEnum::KingdomLandIndex landID, const Json& reply);

    void AddWorldData(const Ptr<WorldData>& world);
    void ClearWorldData();
    Ptr<WorldData> GetWorldData(int worldID) const;
    std::vector<Ptr<WorldData>> GetWorldList() const;

    // ---- The player's lands on the maps

    // The player's towns, villages and shrines, with the data that the maps show. `GetUserTerrKLandData` returns null,
    // without a warning, if the player doesn't have the land.
    void AddUserTerrKLandData(const Ptr<KingdomLandData>& land);
    Ptr<KingdomLandData> GetUserTerrKLandData(int64_t territoryID) const;
    // Both lists are in the sort order that the player has chosen.
    LandList GetUserTerrKLandList(GLEnum::KingdomLandType landType) const;
    LandList GetUserTerrKLandResourceVilList() const;
    int GetUserTerrKLandCount() const { return int(m_UserTerrKingdomLandDataDict.Count()); }
    int GetUserTerrKLandCount(GLEnum::KingdomLandType landType) const;
    int GetUserTerrKLandResourceVilCount() const;
    // Replaces all of the player's lands, with their units and heroes.
    void ExtractUserTerrKLandDataInTerritoryList(const Json& reply);
    // Updates the player's lands after the player has abandoned one. The other lands keep their records, units and
    // heroes.
    void ExtractUserTerrKLandData(const Json& reply);
    void ExtractUserTerrKLandArmUnitData(int64_t kingdomID, GLEnum::KingdomLandIndex landIndex, const Json& reply);

    // ---- Marches and army bases

    void ExtractKingdomActionData(const Json& reply);
    void ExtractDispatchingHiredIDData(const Json& reply);

    void ExtractArmyBaseAddrLandDataList(const Json& reply);
    // Updates `land` and its copy in `m_ArmyBaseData`.
    void ExtractArmyBaseLandData(const Ptr<ArmyBaseLandData>& land, const Json& reply);
    void ExtractArmyBaseSubData(const Json& reply);
    void ExtractArmyBaseProsperityData(const Json& reply);
    // The prosperity of the army base that is this world's capital.
    int GetArmyBaseProsperity(int64_t worldID) const { return m_ArmyBaseProsperityDict.Get(worldID); }
    void AddArmyBaseProsperityData(int64_t worldID, int prosperity)
    {
        m_ArmyBaseProsperityDict.Set(worldID, prosperity);
    }

    // ---- Changing a holding's name or its shield against attacks (UserInfoData.Changes.cpp)
    // Each value in this section and the next two is stored in several records. The functions change every copy.

    void ChangeTerritoryName(int64_t territoryID, const std::string& name);
    void ChangeCurrTerritoryName(const std::string& name) { ChangeTerritoryName(m_CurrTerritoryID, name); }
    void ChangePrimaryTerritoryName(const std::string& name) { ChangeTerritoryName(m_PrimaryTerritoryID, name); }
    // The state `Normal` also ends a shield that the player has bought.
    void ChangeTerritoryState(int64_t territoryID, GLEnum::KingdomLandState state, DateTime startTime,
                              int64_t durationTime);

    // ---- Changing the player's name, symbol and reputation

    void ChangeUserNickName(const std::string& nickName);
    void ChangeUserSymbolData(int markID, int markColor, int flagID, int flagColor);
    void ExtractReputationData(const Json& reply);

    // ---- Changes in guilds and in the player's family

    // `guild` is the guild to which the player belongs now. Null means no guild.
    void ChangeUserGuild(const GuildBaseData* guild);
    void ChangeUserGuildName(int64_t guildID, const std::string& guildName);
    void ChangeUserGuildMark(int64_t guildID, int guildMark);
    void ChangeUserGuildStatue(int64_t guildID, int guildBuildingType);
    void ChangeFamilyStateData(int64_t userID, GLEnum::FamilyState state);
    void ChangeFamilyStateData(const std::string& nickName, GLEnum::FamilyState state);

    // ---- Names in story texts

    // These put the names of the player and the capital into a story's text. `GetVNContentsReplacedString` also colours
    // the names.
    std::string GetVNReplacedString(const std::string& before) const;
    std::string GetVNContentsReplacedString(const std::string& before) const;

    // ---- Quests (UserInfoData.Quests.cpp)
    // Every stored quest has mission data; a shrine's quest may lack it.

    void AddUserQuestData(const Ptr<UserQuestData>& quest);
    Ptr<UserQuestData> GetUserQuestData(int64_t orderedID) const;
    int GetUserQuestCount() const { return int(m_UserQuestDataDict.Count()); }

    // The quests with this progress, in the order in which the server sent them. If `dailyType` is `Merchant`, only the
    // merchant's daily quests are returned; otherwise, the merchant's quests are left out. Quests whose time has run
    // out are included only if `includeTimeoutData` is true.
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, bool includeTimeoutData) const;
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, GLEnum::DailyQuestType dailyType,
                               bool includeTimeoutData) const;
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, GLEnum::QuestType questType,
                               bool includeTimeoutData) const;
    QuestList GetUserQuestListWithCheckEvent(GLEnum::QuestProgressType progress, bool isEvent) const;
    // The quests that are offered, accepted, or completed with a reward to collect, in display order.
    QuestList GetUserQuestValidList(QuestTypes types) const;
    QuestList GetUserQuestValidList(GLEnum::QuestType type) const;
    QuestList GetUserMerchantQuestValidList() const;
    // The finished quests in display order.
    QuestList GetUserQuestReplayList() const;
    // These two return which quests are new, which are accepted, and which have a reward to collect.
    QuestStateData GetQuestState(GLEnum::QuestListType list) const;
    QuestStateData GetMerchantQuestState() const;

    bool IsUserQuest(GLEnum::QuestProgressType progress, QuestTypes types) const;
    bool IsUserQuestReward(QuestTypes types) const { return IsUserQuest(GLEnum::QuestProgressType::Reward, types); }
    // Whether `GetUserQuestValidList` has no more quests of this type. The quest that asks for completing all the
    // others doesn't count.
    bool IsQuestComplete(GLEnum::QuestType type) const;

    // The highest ID of a finished main mission, or 0.
    int GetLastMainMissionID() const;
    bool IsClearMainMissionID(int questID, int missionID) const;
    // The game's first mission, or null once the player has accepted it.
    Ptr<UserQuestData> GetMainQuestData() const;
    // The game's first quest, whether or not it is finished.
    Ptr<UserQuestData> GetMainQuestDataForVN() const;
    void SetQuestChapter() const;

    // The counts that the server sent last.
    int GetQuestCount(GLEnum::QuestProgressType progress) const { return m_UserQuestCountDict.Get(progress); }
    int GetEventQuestCount(GLEnum::QuestProgressType progress) const { return m_UserEventQuestCountDict.Get(progress); }

    void ExtractUserQuestList(const Json& reply);
    void ExtractUserQuestCount(const Json& reply);
    // If the reply contains no quest, these two change nothing.
    void ExtractUserQuestData(int64_t orderedID, const Json& reply);
    void ExtractUserQuestEndData(int64_t orderedID, const Json& reply);

    Ptr<UserQuestData> GetShrineQuestData(int64_t orderedID) const;
    // The shrine's quests in display order.
    QuestList GetShrineQuestDataList() const;
    void ExtractShrineQuestList(const Json& reply);
    void ExtractShrineQuestData(int64_t orderedID, const Json& reply);
    void ExtractShrineQuestEndData(int64_t orderedID, const Json& reply);

    // ---- Mail (UserInfoData.Mail.cpp)
    // The inbox holds the page that was loaded last.

    Ptr<UserMessageData> GetUserMessageData(int64_t messageID) const;
    Ptr<UserMessageData> GetKeepingMessageData(int64_t messageID) const;
    // Marks this request as answered in every mail that contains it. `about` is the ID of the player, guild or
    // exploration.
    void EndMailedRequest(GLEnum::MessageReqType type, int64_t about);
    bool HasUserMessageData(int64_t messageID) const { return m_UserMessageDataDict.Contains(messageID); }
    bool HasKeepingMessageData(int64_t messageID) const { return m_KeepingMessageDataDict.Contains(messageID); }
    // Both return whether the message was there.
    bool RemoveUserMessageData(int64_t messageID) { return m_UserMessageDataDict.Remove(messageID); }
    bool RemoveKeepingMessageData(int64_t messageID) { return m_KeepingMessageDataDict.Remove(messageID); }
    // Looks in both boxes. Returns null if the message is in neither.
    Ptr<UserMessageData> FindMessage(int64_t messageID) const;
    // The newest mails come first. In the inbox list, a row with the date separates the mails of different days.
    MessageList GetUserMessageDataList() const;
    static MessageList WithDates(const MessageList& mails);
    MessageList GetKeepingMessageDataList() const;
    int GetKeepingMessageCount() const { return int(m_KeepingMessageDataDict.Count()); }
    // With `isNext`, the next older mail in the box, otherwise the next newer one. Null if there is none.
    Ptr<UserMessageData> GetNextUserMessageData(GLEnum::MessageKeepFlag keepFlag, int64_t messageID, bool isNext) const;

    int GetMessageCount(GLEnum::MessageGroupType group, GLEnum::MessageType type, GLEnum::MessageState state) const;
    int GetMessageCount(GLEnum::MessageGroupType group, GLEnum::MessageState state) const;
    int GetMessageCount(GLEnum::MessageState state) const;

    void ExtractUserMessageCount(const Json& reply);
    // `ExtractUserMessageList` and `ExtractUserMessageDetailInfo` also read the message counts in the reply.
    void ExtractUserMessageList(const Json& reply);
    void ExtractUserMessageDetailInfo(int64_t messageID, const Json& reply);
    void ExtractKeepingMessageList(const Json& reply);
    // These three update the player's mail after the server has confirmed the change.
    void ExtractDeleteUserMessageList(const std::vector<int64_t>& messageIDList);
    void ExtractKeepingMessage(int64_t messageID);
    void ExtractUserMessageGiftReceive(int64_t messageID);

    // ---- Bans from chat and mail

    // Reads how long the player is still blocked from chatting and from writing mail.
    void ExtractChatMessageBlock(const Json& reply);
    bool CanChatting() const;
    bool CanMessage() const;

    // ---- Rankings (UserInfoData.Community.cpp)

    // Returns std::nullopt while no entries of this ranking are loaded.
    std::optional<std::vector<Ptr<UserRankingData>>> GetUserRankingDataList(GLEnum::RankingType rankingType,
                                                                            GLEnum::RankingDataType dataType) const;
    void ExtractUserRankingData(GLEnum::RankingType rankingType, const Json& reply);

    // ---- Friends invited to the game

    // Invitations that the player has sent to friends. Both getters leave out expired invitations.
    std::vector<int64_t> GetFBInvitationExcludeIDList() const;
    int GetFBInvitationCurrCount() const;
    void ExtractFBInvitationList(const Json& reply);

    // ---- The player's family and requests for new members

    std::vector<Ptr<FamilyLandData>> GetFamilyLandDataList() const;
    Ptr<FamilyLandData> GetFamilyLandData(int64_t userID) const { return m_FamilyDataDict.Get(userID); }
    // Adds a page of the family list, with rows numbered from `startIndex`. If that is 0, the old list is replaced.
    void ExtractFamilyLandList(int startIndex, const Json& reply);
    void ExtractDeleteFamilyList(const std::vector<int64_t>& familyIDList);
    // How many family requests the player may have open at the same time.
    int CurrFamilyMaxCount() const;
    bool IsCanFamilyReq() const { return m_CurrFamilyReqCount < CurrFamilyMaxCount(); }

    // ---- Asking the server about quests, mail and marches (UserInfoData.Checks.cpp)

    // Calls `RequestQuestCount` if an accepted quest has a condition of this type.
    void CheckQuestEndCondition(GLEnum::QuestEndType endType) const;
    void CheckQuestEndCondition(const std::vector<GLEnum::QuestEndType>& endTypes) const;
    // Asks the server how many quests are new, accepted or completed. If such a request is already running, the next
    // one waits for its reply.
    void RequestQuestCount() const;
    // These three show no message if the request fails.
    static void UpdateQuestCount();
    static void UpdateMessageCount();
    static void KingdomActionDataUpdate();
    // Loads the quests again once the daily reset has passed.
    static void CheckQeustReset();

    // ---- Daily attendance rewards

    // Requests the attendance reward of the day, and opens the attendance book. Without `isMustShow`, does so only once
    // a day. Works only while a map is shown.
    void CheckDailyAttendance(bool isMustShow) const;

    // ---- Shop offers
    // They are raised as events of LordNews.

    // Both are called when the attendance book closes, to offer the player something from the shop.
    void CheckCoffeeADPopup() const;
    void CheckSubscriptionItem() const;

    // ---- Events for changed data
    // They are raised when the change is complete.

    // Raised when the player's name, email address, reputation or guild has changed. Also raised when the name, mark or
    // statue of any guild has changed.
    Event<> UserInfoDataUpdatedCallBack;
    Event<> DiamondCountUpdatedCallBack;
    Event<> VIPPointUpdatedCallBack;
    Event<> ActionDataUpdatedCallBack;
    Event<int64_t> ActionDataItemUpdatedCallBack; // the march's ID
    Event<> UserTerrKLandDataUpdatedCallBack;
    Event<int64_t> UserQuestDataUpdatedCallBack; // the quest's `m_OrderedID`
    Event<> UserQuestListUpdatedCallBack;
    Event<> UserQuestCountUpdatedCallBack;
    Event<> UserMessageCountUpdatedCallBack;
    Event<> UserMessageListUpdatedCallBack;
    // Raised when a holding's name or shield has changed, or when an army base on the map was updated.
    Event<> TerritoryInfoUpdatedCallBack;
    Event<> PrimaryTerritoryUpdatedCallBack;
    Event<int64_t> FamilyListUpdateCallBack; // the member's ID
    Event<> ADTimeUpdateCallBack;
    Event<int64_t> ShrineQuestDataUpdatedCallBack; // the quest's `m_OrderedID`
    Event<> ShrineQuestListUpdatedCallBack;
    Event<> ShrineExplorationUpdatedCallBack;
    Event<> ChatAndMessageBlockUpdateCallBack;
    Event<> ArmyBaseInfoUpdatedCallBack;

    // ---- The player's name, symbol, reputation and points

    bool m_InitData = false; // whether the server's data has been read
    int64_t m_UserID = 0;
    std::string m_NickName;
    std::string m_EmailAddr;
    int m_MarkID = 0;
    int m_MarkColorID = 0;
    int m_FlagID = 0;
    int m_FlagColorID = 0;
    GLEnum::KingdomType m_KingdomType = GLEnum::KingdomType::Beginner;
    int m_ReputationValue = 0;
    int64_t m_ReputationNameFmID = 0;
    int64_t m_RankingPoint = 0;
    int64_t m_CollectionPoint = 0;

    // ---- Diamonds, elements and VIP points

    int m_DiamondCount = 0;
    int m_WaterCount = 0;
    int m_FireCount = 0;
    int m_LightCount = 0;
    int m_WindCount = 0;
    int m_EarthCount = 0;
    int m_VIPPoint = 0;

    // ---- Limits, counts and bonuses for the player's actions

    int m_TotalDiaDonationCount = 0;
    int m_TradeGoodsStoragePlus = 0; // extra capacity in every holding
    int m_QuickSlotCount = 0;
    int m_CurrFamilyReqCount = 0;
    int m_KingdomSettleMaxCount = 0;
    int m_PrimaryTerrCount = 0; // how often the capital was moved
    float m_DistanceScaleRate = 0;
    OrderedMap<GLEnum::VIPBuffEffectType, double> m_UserVIPEffectDict;

    // ---- Rewards already taken for collecting heroes

    std::set<int> m_HeroCollectionRewardList;          // hero grades whose reward was collected
    std::set<std::pair<int, int>> m_CollectionDataSet; // collection type and step of each collected reward

    // ---- When waiting times and bans begin or end

    DateTime m_ADTime;
    int64_t m_ADInterval = 0; // seconds between two rewarded videos
    DateTime m_PrimaryTerrTime;
    DateTime m_TempleHeroUpdateTime; // when the current holding's temple offers new heroes
    DateTime m_ShrineActionTime;
    DateTime m_SettlementActionTime;
    DateTime m_GuildBankruptcyStartTime;
    DateTime m_KingdomCrackStartTime;
    DateTime m_LoginRewardTime;
    DateTime m_ChattingEndTime;
    DateTime m_MessageEndTime;

    // ---- The current holding, kingdom and world, and the capital
    // -1 stands for none, also in the next section.

    int64_t m_PrimaryTerritoryID = 0;
    int64_t m_CurrTerritoryID = -1;
    // The current holding, for classes that must not depend on TerritoryData.
    Ptr<IHolding> m_CurrHolding;
    int64_t m_CurrKingdomID = -1;
    int m_CurrWorldID = -1;

    // ---- Pages of the world map

    int64_t m_PrevWorldPageIndex = -1;
    int64_t m_CurrWorldPageIndex = -1;
    int64_t m_CurrWorldPageCount = 0;

    // ---- The land that the kingdom's map shows first

    // These three are for the kingdom's map when it opens: whether to move to a certain land, which land, and whether
    // to show its information.
    mutable bool m_KingdomLandTargeted = false;
    mutable GLEnum::KingdomLandIndex m_KingdomLandTarget = GLEnum::KingdomLandIndex::None;
    mutable bool m_ShowLandInfo = false;

    // ---- Marches, army bases and the player's family
    // These are never null.

    Ptr<KingdomActionData> m_KingdomActionData;
    Ptr<ArmyBaseData> m_ArmyBaseData;
    Ptr<FamilyData> m_FamilyData;

    // ---- Data that only one popup shows
    // These are null until they are loaded.

    Ptr<LordInfoData> m_LordInfoData;
    Ptr<ArmUnitTypeData> m_ArmUnitTypeData; // the units on the land that was requested last
    Ptr<CommonRewardBase> m_ADRewardData;

    // ---- Last offer to transfer attributes between heroes

    // The hired ID of the hero for whom the game last offered an attribute transfer. An unpaid transfer is offered only
    // once after each sign-in. A paid transfer is offered until the player has finished or cancelled it.
    std::optional<int64_t> m_AttrOfferedHiredID;

    // ---- The attendance book

    // The open attendance book, or null. Only one can be open at a time.
    mutable Ref<Object> m_RollBookPopup;

private:
    using MessageCounts =
        std::map<std::tuple<GLEnum::MessageGroupType, GLEnum::MessageType, GLEnum::MessageState>, int>;

    void ReadAccount(const Json& reply);
    // The lands of the current kingdom, followed by the player's own lands.
    LandList LandsOnMaps() const;
    // All of `LandsOnMaps`, and the copies that marches hold.
    LandList LandsEverywhere() const;
    void SignAsMine(KingdomLandData& land) const;
    static MessageCounts ReadMessageCounts(const Json& reply);
    void SetMessageCounts(MessageCounts counts);
    void TakeAttendance(const LoginEventInfoCBData& result, bool isMustShow);

    Store<int64_t, TerritoryData> m_TerritoryDataDict;
    Store<int64_t, KingdomData> m_KingdomDataDict;
    Store<int, WorldData> m_WorldDataDict;
    Store<int64_t, KingdomLandData> m_UserTerrKingdomLandDataDict;
    OrderedMap<int64_t, int> m_ArmyBaseProsperityDict;

    Store<int64_t, UserQuestData> m_UserQuestDataDict;
    Store<int64_t, UserQuestData> m_ShrineQuestDataDict;
    OrderedMap<GLEnum::QuestProgressType, int> m_UserQuestCountDict;
    OrderedMap<GLEnum::QuestProgressType, int> m_UserEventQuestCountDict;

    Store<int64_t, UserMessageData> m_UserMessageDataDict;
    Store<int64_t, UserMessageData> m_KeepingMessageDataDict;
    MessageCounts m_UserMessageCountDict;

    Groups<GLEnum::RankingType, UserRankingData> m_UserRankingDataDict;
    Store<int64_t, FBInvitationData> m_FBInvitationDataDict;
    Store<int64_t, FamilyLandData> m_FamilyDataDict;

    mutable bool m_IsQuestCountUpdating = false;
    bool m_CanShowCoffeeAD = false;
    mutable bool m_IsShowCoffeeAD = false;
};
