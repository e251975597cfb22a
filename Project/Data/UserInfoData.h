#pragma once
// What the client knows of the signed-in player. It is replaced whole at each sign-in and sign-out, and the handlers of
// its events go with it.
//
// An Extract... operation takes a reply, and reads its share whole before it changes anything: a broken one throws and
// leaves all as it was. A look-up by key warns when it misses, and gives none. Of a repeated key the first entry stays.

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

// Each kind of wait has its own price in diamonds.
enum class WaitKind
{
    Required, // building, research, drill and healing
    Action,   // a march
    ETC,      // a caravan, the pause between two shrine actions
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

    // ---- The account (UserInfoData.cpp). A field that has a setter here is written only through it.

    // Reads a new user, who takes the place of the signed-in one.
    static void ExtractUserInfo(const Json& reply);
    // The same user stays, with his holdings.
    void RefreshUserInfo(const Json& reply);
    void SetEmailAddr(std::string email);
    void SetPrimaryTerritoryID(int64_t territoryID);
    void SetDiamondCount(int count);
    // A new VIP level is offered for sharing.
    void SetVIPPoint(int point);

    void ExtractDiaCount(const Json& reply);
    void ExtractVIPPoint(const Json& reply);
    // The five elements.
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

    std::string ReputationName() const { return FormatText(m_ReputationNameFmID); }
    bool IsBeginnerKingdom() const { return m_KingdomType == GLEnum::KingdomType::Beginner; }
    // A beginner may not, and is told why.
    bool CanGoingWorld() const;
    // What may still go to the guild; it can be negative.
    int64_t AvailableDonateDia() const { return int64_t(m_VIPPoint) - m_TotalDiaDonationCount; }
    // What the VIP level grants, and what items have added for good.
    double GetVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const;
    double GetUserVIPBuffEffectValue(GLEnum::VIPBuffEffectType type) const { return m_UserVIPEffectDict.Get(type); }

    // ---- Waits and their prices (UserInfoData.Waits.cpp). Progress runs from 0 to 1.

    float ADTimeProgressValue() const;
    int64_t ADTimeRemainingSeconds() const;
    float PrimaryTerrProgressValue() const;
    int64_t PrimaryTerrRemainingSeconds() const;
    // For choosing another capital now.
    int CurrPrimaryTerrDiaCount() const;
    float SettlementActionProgressValue() const;
    int64_t SettlementActionRemainingSeconds() const;
    float ShrineActionProgressValue() const;
    int64_t ShrineActionRemainingSeconds() const;
    float GuildBankruptcyProgressValue() const;

    // The price of skipping so many seconds, and whether the player has it.
    static int64_t GetDiaCount(WaitKind kind, int64_t seconds);
    bool CheckDiaCount(WaitKind kind, int64_t seconds) const { return m_DiamondCount >= GetDiaCount(kind, seconds); }
    // Takes it off the count, or answers false.
    bool CalcDiaCount(WaitKind kind, int64_t seconds);

    // ---- Rewards (UserInfoData.Rewards.cpp). The server grants them without telling the new counts.

    void ExtractCommonRewardData(const std::vector<Ptr<CommonRewardBase>>& rewards);
    // What a used item gives.
    void ExtractHeroItemRewardData(const HeroItemData& item);
    // After the holding's items in use have been read.
    void ExtractBuyShopItemData(int shopItemID);

    bool IsHeroCollectionReward(int grade) const { return m_HeroCollectionRewardList.contains(grade); }
    void AddHeroCollectionRewardData(int grade) { m_HeroCollectionRewardList.insert(grade); }
    // The highest level of the album's hero skills that the taken rewards have opened; at least 1.
    int MaxHeroLevelCollectionReward() const;
    bool IsCollectionCollectionData(int type, int step) const { return m_CollectionDataSet.contains({type, step}); }
    void AddCollectionCollectionData(int type, int step) { m_CollectionDataSet.insert({type, step}); }

    // ---- Holdings, maps and marches (UserInfoData.Lands.cpp). Clearing a store also forgets its current ID.

    void SetCurrTerritoryID(int64_t territoryID);
    void AddTerritoryData(const Ptr<TerritoryData>& holding);
    void ClearTerritoryData();
    Ptr<TerritoryData> GetTerritoryData(int64_t territoryID) const;
    std::vector<Ptr<TerritoryData>> GetTerritoryList() const;
    int GetTerritoryCount() const { return int(m_TerritoryDataDict.Count()); }
    // These three are none, in silence, while nothing of the kind is loaded.
    Ptr<TerritoryData> CurrTerritoryData() const;
    Ptr<KingdomData> CurrKingdomData() const;
    Ptr<WorldData> CurrWorldData() const;
    std::string PrimaryTerritoryName() const;

    void AddKingdomData(const Ptr<KingdomData>& kingdom);
    void ClearKingdomData();
    Ptr<KingdomData> GetKingdomData(int64_t kingdomID) const;
    std::vector<Ptr<KingdomData>> GetKingdomList() const;
    // One land of the current kingdom; that of another is passed over.
    void ExtractKingdomLandData(int64_t kingdomID, GLEnum::KingdomLandIndex landID, const Json& reply);

    void AddWorldData(const Ptr<WorldData>& world);
    void ClearWorldData();
    Ptr<WorldData> GetWorldData(int worldID) const;
    std::vector<Ptr<WorldData>> GetWorldList() const;

    // The own lands: the player's towns, villages and shrines as the maps show them. A miss is silent.
    void AddUserTerrKLandData(const Ptr<KingdomLandData>& land);
    Ptr<KingdomLandData> GetUserTerrKLandData(int64_t territoryID) const;
    // Both in the order that the player has chosen.
    LandList GetUserTerrKLandList(GLEnum::KingdomLandType landType) const;
    LandList GetUserTerrKLandResourceVilList() const;
    int GetUserTerrKLandCount() const { return int(m_UserTerrKingdomLandDataDict.Count()); }
    int GetUserTerrKLandCount(GLEnum::KingdomLandType landType) const;
    int GetUserTerrKLandResourceVilCount() const;
    // Replaces them, with their units and heroes.
    void ExtractUserTerrKLandDataInTerritoryList(const Json& reply);
    // After giving one up: those that stay keep their records, units and heroes.
    void ExtractUserTerrKLandData(const Json& reply);
    void ExtractUserTerrKLandArmUnitData(int64_t kingdomID, GLEnum::KingdomLandIndex landIndex, const Json& reply);

    void ExtractKingdomActionData(const Json& reply);
    void ExtractDispatchingHiredIDData(const Json& reply);

    void ExtractArmyBaseAddrLandDataList(const Json& reply);
    // Fills `land`, and hands its values on to the map's land of that place.
    void ExtractArmyBaseLandData(const Ptr<ArmyBaseLandData>& land, const Json& reply);
    void ExtractArmyBaseSubData(const Json& reply);
    void ExtractArmyBaseProsperityData(const Json& reply);
    // Of that world's capital.
    int GetArmyBaseProsperity(int64_t worldID) const { return m_ArmyBaseProsperityDict.Get(worldID); }
    void AddArmyBaseProsperityData(int64_t worldID, int prosperity)
    {
        m_ArmyBaseProsperityDict.Set(worldID, prosperity);
    }

    // ---- Facts that lie in several records (UserInfoData.Changes.cpp): each of these reaches every copy.

    void ChangeTerritoryName(int64_t territoryID, const std::string& name);
    void ChangeCurrTerritoryName(const std::string& name) { ChangeTerritoryName(m_CurrTerritoryID, name); }
    void ChangePrimaryTerritoryName(const std::string& name) { ChangeTerritoryName(m_PrimaryTerritoryID, name); }
    // Normal also ends the shield that was bought.
    void ChangeTerritoryState(int64_t territoryID, GLEnum::KingdomLandState state, DateTime startTime,
                              int64_t durationTime);
    void ChangeUserNickName(const std::string& nickName);
    void ChangeUserSymbolData(int markID, int markColor, int flagID, int flagColor);
    void ExtractReputationData(const Json& reply);
    // He is a member of this guild now, or of none.
    void ChangeUserGuild(const GuildBaseData* guild);
    void ChangeUserGuildName(int64_t guildID, const std::string& guildName);
    void ChangeUserGuildMark(int64_t guildID, int guildMark);
    void ChangeUserGuildStatue(int64_t guildID, int guildBuildingType);
    void ChangeFamilyStateData(int64_t userID, GLEnum::FamilyState state);
    void ChangeFamilyStateData(const std::string& nickName, GLEnum::FamilyState state);

    // A story's text with the names of the player and the capital put in; the second colours them.
    std::string GetVNReplacedString(const std::string& before) const;
    std::string GetVNContentsReplacedString(const std::string& before) const;

    // ---- Quests (UserInfoData.Quests.cpp). Every stored one has its mission; a shrine's may lack it.

    void AddUserQuestData(const Ptr<UserQuestData>& quest);
    Ptr<UserQuestData> GetUserQuestData(int64_t orderedID) const;
    int GetUserQuestCount() const { return int(m_UserQuestDataDict.Count()); }

    // In the server's order. The merchant's quests come only when they are asked for, and those whose time has run out
    // only with `includeTimeoutData`.
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, bool includeTimeoutData) const;
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, GLEnum::DailyQuestType dailyType,
                               bool includeTimeoutData) const;
    QuestList GetUserQuestList(GLEnum::QuestProgressType progress, GLEnum::QuestType questType,
                               bool includeTimeoutData) const;
    QuestList GetUserQuestListWithCheckEvent(GLEnum::QuestProgressType progress, bool isEvent) const;
    // Sorted: those that are offered, under way or waiting with their reward.
    QuestList GetUserQuestValidList(QuestTypes types) const;
    QuestList GetUserQuestValidList(GLEnum::QuestType type) const;
    QuestList GetUserMerchantQuestValidList() const;
    // Sorted: the finished ones.
    QuestList GetUserQuestReplayList() const;
    // What the settings hold against the last look at a list, for its "new" mark.
    QuestStateData GetQuestState(GLEnum::QuestListType list) const;
    QuestStateData GetMerchantQuestState() const;

    bool IsUserQuest(GLEnum::QuestProgressType progress, QuestTypes types) const;
    bool IsUserQuestReward(QuestTypes types) const { return IsUserQuest(GLEnum::QuestProgressType::Reward, types); }
    // Nothing of the type is open but the quest that asks for just this.
    bool IsQuestComplete(GLEnum::QuestType type) const;

    // The highest that is finished, or 0.
    int GetLastMainMissionID() const;
    bool IsClearMainMissionID(int questID, int missionID) const;
    // The game's first mission, until it is taken.
    Ptr<UserQuestData> GetMainQuestData() const;
    // Any mission of that quest.
    Ptr<UserQuestData> GetMainQuestDataForVN() const;
    void SetQuestChapter() const;

    // As the server counts them.
    int GetQuestCount(GLEnum::QuestProgressType progress) const { return m_UserQuestCountDict.Get(progress); }
    int GetEventQuestCount(GLEnum::QuestProgressType progress) const { return m_UserEventQuestCountDict.Get(progress); }

    void ExtractUserQuestList(const Json& reply);
    void ExtractUserQuestCount(const Json& reply);
    // These two, and their like for shrines, leave the quest alone when the reply carries none.
    void ExtractUserQuestData(int64_t orderedID, const Json& reply);
    void ExtractUserQuestEndData(int64_t orderedID, const Json& reply);

    Ptr<UserQuestData> GetShrineQuestData(int64_t orderedID) const;
    // Sorted.
    QuestList GetShrineQuestDataList() const;
    void ExtractShrineQuestList(const Json& reply);
    void ExtractShrineQuestData(int64_t orderedID, const Json& reply);
    void ExtractShrineQuestEndData(int64_t orderedID, const Json& reply);

    // ---- Mail (UserInfoData.Mail.cpp). The inbox holds the page that was listed last.

    Ptr<UserMessageData> GetUserMessageData(int64_t messageID) const;
    Ptr<UserMessageData> GetKeepingMessageData(int64_t messageID) const;
    // Wherever a mail asks this of the player, it asks no more.
    void EndMailedRequest(GLEnum::MessageReqType type, int64_t about);
    bool HasUserMessageData(int64_t messageID) const { return m_UserMessageDataDict.Contains(messageID); }
    bool HasKeepingMessageData(int64_t messageID) const { return m_KeepingMessageDataDict.Contains(messageID); }
    // Whether it was there.
    bool RemoveUserMessageData(int64_t messageID) { return m_UserMessageDataDict.Remove(messageID); }
    bool RemoveKeepingMessageData(int64_t messageID) { return m_KeepingMessageDataDict.Remove(messageID); }
    // In either box, or none.
    Ptr<UserMessageData> FindMessage(int64_t messageID) const;
    // The newest first. In the inbox a separator stands before each further day.
    MessageList GetUserMessageDataList() const;
    static MessageList WithDates(const MessageList& mails);
    MessageList GetKeepingMessageDataList() const;
    int GetKeepingMessageCount() const { return int(m_KeepingMessageDataDict.Count()); }
    // The older neighbour or the newer one; none at the end.
    Ptr<UserMessageData> GetNextUserMessageData(GLEnum::MessageKeepFlag keepFlag, int64_t messageID, bool isNext) const;

    int GetMessageCount(GLEnum::MessageGroupType group, GLEnum::MessageType type, GLEnum::MessageState state) const;
    int GetMessageCount(GLEnum::MessageGroupType group, GLEnum::MessageState state) const;
    int GetMessageCount(GLEnum::MessageState state) const;

    void ExtractUserMessageCount(const Json& reply);
    // These two also take the counts that come along.
    void ExtractUserMessageList(const Json& reply);
    void ExtractUserMessageDetailInfo(int64_t messageID, const Json& reply);
    void ExtractKeepingMessageList(const Json& reply);
    // What the server has agreed to.
    void ExtractDeleteUserMessageList(const std::vector<int64_t>& messageIDList);
    void ExtractKeepingMessage(int64_t messageID);
    void ExtractUserMessageGiftReceive(int64_t messageID);

    // Until when the player may not chat, or write mail.
    void ExtractChatMessageBlock(const Json& reply);
    bool CanChatting() const;
    bool CanMessage() const;

    // ---- Rankings, invitations and family (UserInfoData.Community.cpp)

    // None until this ranking has been read.
    std::optional<std::vector<Ptr<UserRankingData>>> GetUserRankingDataList(GLEnum::RankingType rankingType,
                                                                            GLEnum::RankingDataType dataType) const;
    void ExtractUserRankingData(GLEnum::RankingType rankingType, const Json& reply);

    // Of the invitations that are still open: whom they went to, and how many they count for.
    std::vector<int64_t> GetFBInvitationExcludeIDList() const;
    int GetFBInvitationCurrCount() const;
    void ExtractFBInvitationList(const Json& reply);

    std::vector<Ptr<FamilyLandData>> GetFamilyLandDataList() const;
    Ptr<FamilyLandData> GetFamilyLandData(int64_t userID) const { return m_FamilyDataDict.Get(userID); }
    // Pages add up; the first starts anew. This one's rows are numbered from `startIndex`.
    void ExtractFamilyLandList(int startIndex, const Json& reply);
    void ExtractDeleteFamilyList(const std::vector<int64_t>& familyIDList);
    // Open requests.
    int CurrFamilyMaxCount() const;
    bool IsCanFamilyReq() const { return m_CurrFamilyReqCount < CurrFamilyMaxCount(); }

    // ---- What the client asks or offers by itself (UserInfoData.Checks.cpp). Offers go out through LordNews.

    // Asks for the quest counts when a quest under way waits for such a deed.
    void CheckQuestEndCondition(GLEnum::QuestEndType endType) const;
    void CheckQuestEndCondition(const std::vector<GLEnum::QuestEndType>& endTypes) const;
    // One at a time.
    void RequestQuestCount() const;
    // These three tell of no failure.
    static void UpdateQuestCount();
    static void UpdateMessageCount();
    static void KingdomActionDataUpdate();
    // Reads the quests anew once the daily reset has passed.
    static void CheckQeustReset();

    // On a map: asks for the day's reward unless it is taken. With `isMustShow` the book opens in any case.
    void CheckDailyAttendance(bool isMustShow) const;
    // What follows when the book closes.
    void CheckCoffeeADPopup() const;
    void CheckSubscriptionItem() const;

    // ---- Events. They are raised when the change is complete.

    Event<> UserInfoDataUpdatedCallBack; // name, address, reputation, guild, or a guild's name, mark or statue
    Event<> DiamondCountUpdatedCallBack;
    Event<> VIPPointUpdatedCallBack;
    Event<> ActionDataUpdatedCallBack;
    Event<int64_t> ActionDataItemUpdatedCallBack; // the march's ID
    Event<> UserTerrKLandDataUpdatedCallBack;
    Event<int64_t> UserQuestDataUpdatedCallBack; // the ordered ID
    Event<> UserQuestListUpdatedCallBack;
    Event<> UserQuestCountUpdatedCallBack;
    Event<> UserMessageCountUpdatedCallBack;
    Event<> UserMessageListUpdatedCallBack;
    Event<> TerritoryInfoUpdatedCallBack; // a holding's name or shield, an army base's land
    Event<> PrimaryTerritoryUpdatedCallBack;
    Event<int64_t> FamilyListUpdateCallBack; // the member's ID
    Event<> ADTimeUpdateCallBack;
    Event<int64_t> ShrineQuestDataUpdatedCallBack; // the ordered ID
    Event<> ShrineQuestListUpdatedCallBack;
    Event<> ShrineExplorationUpdatedCallBack;
    Event<> ChatAndMessageBlockUpdateCallBack;
    Event<> ArmyBaseInfoUpdatedCallBack;

    // ---- Who the player is

    bool m_InitData = false; // the server has told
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

    // ---- What the player has

    int m_DiamondCount = 0;
    int m_WaterCount = 0;
    int m_FireCount = 0;
    int m_LightCount = 0;
    int m_WindCount = 0;
    int m_EarthCount = 0;
    int m_VIPPoint = 0;
    int m_TotalDiaDonationCount = 0;
    int m_TradeGoodsStoragePlus = 0; // in every holding
    int m_QuickSlotCount = 0;
    int m_CurrFamilyReqCount = 0;
    int m_KingdomSettleMaxCount = 0;
    int m_PrimaryTerrCount = 0; // how often the capital was moved
    float m_DistanceScaleRate = 0;
    OrderedMap<GLEnum::VIPBuffEffectType, double> m_UserVIPEffectDict;
    std::set<int> m_HeroCollectionRewardList;          // the hero grades whose reward is taken
    std::set<std::pair<int, int>> m_CollectionDataSet; // the collected steps of hero collections: type, step

    // ---- When a wait began, or a block ends

    DateTime m_ADTime;
    int64_t m_ADInterval = 0; // seconds between two rewarded videos
    DateTime m_PrimaryTerrTime;
    DateTime m_TempleHeroUpdateTime; // of the current holding's temple
    DateTime m_ShrineActionTime;
    DateTime m_SettlementActionTime;
    DateTime m_GuildBankruptcyStartTime;
    DateTime m_KingdomCrackStartTime;
    DateTime m_LoginRewardTime;
    DateTime m_ChattingEndTime;
    DateTime m_MessageEndTime;

    // ---- Where the player is, and looks; -1 is none

    int64_t m_PrimaryTerritoryID = 0;
    int64_t m_CurrTerritoryID = -1;
    Ptr<IHolding> m_CurrHolding; // follows the current holding, for the lists of the tables
    int64_t m_CurrKingdomID = -1;
    int m_CurrWorldID = -1;
    int64_t m_PrevWorldPageIndex = -1;
    int64_t m_CurrWorldPageIndex = -1;
    int64_t m_CurrWorldPageCount = 0;
    // The kingdom's map moves to this land when it opens, and may show its information.
    mutable bool m_KingdomLandTargeted = false;
    mutable GLEnum::KingdomLandIndex m_KingdomLandTarget = GLEnum::KingdomLandIndex::None;
    mutable bool m_ShowLandInfo = false;

    // ---- Always there
    Ptr<KingdomActionData> m_KingdomActionData;
    Ptr<ArmyBaseData> m_ArmyBaseData;
    Ptr<FamilyData> m_FamilyData;

    // ---- None until they are read
    Ptr<LordInfoData> m_LordInfoData;
    Ptr<ArmUnitTypeData> m_ArmUnitTypeData; // of the land that was last asked about
    Ptr<CommonRewardBase> m_ADRewardData;

    // The hero who was offered another's attribute last. Such an offer opens by itself once a sign-in.
    std::optional<int64_t> m_AttrOfferedHiredID;

    // Whoever opens the attendance book puts it here, so that no second one is asked for.
    mutable Ref<Object> m_RollBookPopup;

private:
    using MessageCounts =
        std::map<std::tuple<GLEnum::MessageGroupType, GLEnum::MessageType, GLEnum::MessageState>, int>;

    void ReadAccount(const Json& reply);
    // Those of the current kingdom, then the own ones.
    LandList LandsOnMaps() const;
    // And those of the marches.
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
