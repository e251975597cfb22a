#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Data/Json.h"
#include "Engine/Device/SystemLanguage.h"
#include "Engine/Scene/Component.h"
#include "Project/Data/GLEnum/Application.h"
#include "Project/Data/GLEnum/Army.h"
#include "Project/Data/GLEnum/Buildings.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/Guilds.h"
#include "Project/Data/GLEnum/Heroes.h"
#include "Project/Data/GLEnum/Lands.h"
#include "Project/Data/GLEnum/Quests.h"
#include "Project/Network/Http/CommonCBData.h"
#include "Project/Network/Http/Delivery.h"

class ReplyReader;

class TerritoryData;
struct HeroItemData;
struct AmazonIapData;
struct AppleTransactionData;
struct ChattingReqData;
struct FBPurchaseData;
struct GooglePurchaseData;
struct GuildResourceData;
struct HeroTransItemInfoData;
struct KingdomActionReqData;
struct OneProductData;
struct OnePurchaseData;
struct OneVerifyReceipt;

// All requests to the game server and the chat server go through this class, with one function for each kind of
// request. A function returns at once. Its callback is called exactly once, on the main thread. The functions are
// defined in Project/Network/Http/Protocol.
class HttpNetworkManager : public Component
{
public:
    using IDList = const std::vector<int64_t>&;
    using ItemLayout = const std::vector<HeroTransItemInfoData>&;

    // Creates the object "Protocols", which holds the requests as its components.
    void Init();
    // The server keeps the user's state, so there is nothing to save.
    void SaveCurrUserInfoData() {}

    // Raised while a slow reply is still arriving after the timeout. Passes the number of bytes received, and their
    // share of the whole reply, from 0 to 1.
    Event<int64_t, double> OnSlowDownload;

    // ---- Name, addresses and timeouts of the chosen server
    // A request keeps the address and timeout that it was created with.
    // A timeout of 0 means 30 seconds.

    int ServerID() const { return m_ServerID; }
    void SetServerID(int value) { m_ServerID = value; }
    const std::string& ServerName() const { return m_ServerName; }
    void SetServerName(const std::string& value) { m_ServerName = value; }
    const std::string& ServerUrl() const { return m_ServerURL; }
    void SetServerUrl(const std::string& value) { m_ServerURL = value; }
    const std::string& BundleUrl() const { return m_BundleURL; }
    void SetBundleUrl(const std::string& value) { m_BundleURL = value; }
    const std::string& ChatServerUrl() const { return m_ChatURL; }
    void SetChatServerUrl(const std::string& value) { m_ChatURL = value; }
    const std::string& VideoUrl() const { return m_VideoURL; }
    void SetVideoUrl(const std::string& value) { m_VideoURL = value; }
    int64_t BundleMaxSize() const { return m_BundleMaxSize; }
    void SetBundleMaxSize(int64_t value) { m_BundleMaxSize = value; }
    int CodeDataRequestTimeout() const { return m_CodeDataRequestTimeout; }
    void SetCodeDataRequestTimeout(int value) { m_CodeDataRequestTimeout = value; }
    int RequestTimeout() const { return m_RequestTimeout; }
    void SetRequestTimeout(int value) { m_RequestTimeout = value; }

    // ---- Sending a request
    // The functions below use these two.

    // Sends these fields. `read` is called only for a successful reply: it fills the result and updates the model.
    void Send(int headerID, std::vector<Json::Member> fields, NetCallBack callBack, ReplyReader read,
              Delivery delivery = {});
    // If a request with this ID is pending, calls back at once with NT_ALREADY, and returns true.
    bool RefuseDuplicate(int headerID, const NetCallBack& callBack);

    // ---- Downloading the server list, texts and pictures

    void LoadServerConfig(const std::string& configServerUrl, NetCallBack callBack);
    void LoadServerDesc(const std::string& descServerUrl, NetCallBack callBack);
    void LoadLocalLanguage(const std::string& langServerUrl, NetCallBack callBack);
    void LoadImageData(const std::string& imageServerUrl, NetCallBack callBack);

    // ---- Session and account

    void CreateSession(SystemLanguage lang, NetCallBack callBack);
    void Login(GLEnum::LoginType type, int serverType, const std::string& id, const std::string& pw,
               const std::string& param0, const std::string& param1, const std::string& deviceID,
               const std::string& country, const std::string& value, NetCallBack callBack);
    void CheckSession(NetCallBack callBack);
    void ServerTime(NetCallBack callBack, bool isForced);
    void DeleteUser(NetCallBack callBack);
    void UserInfo(NetCallBack callBack);
    void UserInfoRefresh(NetCallBack callBack);
    void ChangeGameIDInfo(const std::string& password, const std::string& email, NetCallBack callBack);
    void LinkAccountID(GLEnum::LoginType type, const std::string& id, const std::string& token,
                       const std::string& param0, const std::string& param1, NetCallBack callBack);
    void LoginEventInfo(NetCallBack callBack);
    void CustomerMessage(GLEnum::CustomerMessagePopupType customMsgType, const std::string& nickName,
                         const std::string& email, const std::string& title, const std::string& contents,
                         const std::string& deviceID, NetCallBack callBack);
    void NewNoticeInfo(NetCallBack callBack);

    // ---- Loading the code tables
    // Ask for the hash list first. A preload only starts to check the table's cache file.

    void CodeDataHashList(NetCallBack callBack);
    void BuildingCodeData(NetCallBack callBack, bool isPreLoad);
    void HeroUnitCodeData(NetCallBack callBack, bool isPreLoad);
    void ArmUnitCodeData(NetCallBack callBack, bool isPreLoad);
    void TechCodeData(NetCallBack callBack, bool isPreLoad);
    void VisualNovelCodeData(NetCallBack callBack, bool isPreLoad);
    void QuestCodeData(NetCallBack callBack, bool isPreLoad);
    void ShopItemCodeData(NetCallBack callBack, bool isPreLoad);
    void BundleInfoCodeData(NetCallBack callBack, bool isPreLoad);
    void ManageInfoCodeData(NetCallBack callBack, bool isPreLoad);
    void VIPInfoCodeData(NetCallBack callBack, bool isPreLoad);
    void GuildCodeData(NetCallBack callBack, bool isPreLoad);
    void FormatCodeData(NetCallBack callBack, bool isPreLoad);
    void EventCodeData(NetCallBack callBack, bool isPreLoad);

    // ---- The player's holdings

    void TerritoryList(NetCallBack callBack);
    void TerritoryInfo(NetCallBack callBack);
    void TerritoryInfoRefresh(NetCallBack callBack);
    void SetCurrentTerritory(int64_t territoryID, NetCallBack callBack);
    void CheckTerrKingdomType(NetCallBack callBack);
    void SetPrimaryTerritory(int64_t territoryID, NetCallBack callBack);
    void LordInfo(NetCallBack callBack);
    void NotifyInfo(GLEnum::CompleteType notifyType, NetCallBack callBack);
    void TerrArmUnitList(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void AllTradeInfo(NetCallBack callBack);
    void TerritoryCrackList(NetCallBack callBack);
    void TerritoryLandInfo(GLEnum::TerritoryLandIndex landID, NetCallBack callBack);
    void TerritoryTechInfo(int techType, NetCallBack callBack);
    void TerritoryArmUnitInfo(int unitType, NetCallBack callBack);
    void TerritoryHeroList(NetCallBack callBack);
    void TerritoryDispatchList(NetCallBack callBack);
    void TerritoryHeroListAll(NetCallBack callBack);
    void TerritoryItemUsingList(NetCallBack callBack);

    // ---- Construction, research and drill

    void StartConstruction(GLEnum::TerritoryLandIndex landID, GLEnum::BuildingType buildingType, NetCallBack callBack);
    void ImmediateConstruction(GLEnum::TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                               NetCallBack callBack);
    void DestroyConstruction(GLEnum::TerritoryLandIndex landID, GLEnum::BuildingType buildingType,
                             NetCallBack callBack);
    void CancelConstruction(GLEnum::TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                            NetCallBack callBack);
    void ReduceConstruction(GLEnum::TerritoryLandIndex landID, DateTime startTime, int64_t reqTime,
                            NetCallBack callBack);
    void StartTechResearch(int techType, NetCallBack callBack);
    void ImmediateResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack);
    void TechInactivate(int techType, NetCallBack callBack);
    void CancelTechResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack);
    void DowngradeTech(int techType, NetCallBack callBack);
    void ReduceResearch(int techType, DateTime startTime, int64_t reqTime, NetCallBack callBack);
    void StartArmUnitDrill(int unitType, int64_t drillCount, NetCallBack callBack);
    void ImmediateDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack);
    void StartArmUnitHealing(int unitType, int64_t healingCount, NetCallBack callBack);
    void DeleteArmUnit(GLEnum::ArmUnitDeleteType deleteUnitType, int unitType, int64_t unitCount, NetCallBack callBack);
    void CancelArmUnitDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack);
    void ReduceDrill(int unitType, DateTime startTime, int64_t reqTime, NetCallBack callBack);

    // ---- Heroes offered by the temple

    void TempleHeroList(NetCallBack callBack);
    void UpdateTempleHeroList(GLEnum::TempleUpdateType updateType, NetCallBack callBack);
    void HireTempleHero(int heroID, int hireType, NetCallBack callBack);

    // ---- Appointing the hero who governs the holding

    void HireLordHero(int64_t heroHiredID, NetCallBack callBack);

    // ---- Dismissing and merging heroes

    void DeleteTerritoryHero(int64_t heroHiredID, NetCallBack callBack);
    void UnionTerritoryHero(int64_t targetHeroHiredID, IDList unionHeroHiredIDList, NetCallBack callBack);

    // ---- Changing the governing hero's greeting

    void ChangeLordHeroGreeting(const std::string& lordHeroGreeting, NetCallBack callBack);

    // ---- Rewards for hero collections

    void RewardHeroGradeCollect(int type, int step, NetCallBack callBack);

    // ---- Replacing a hero offered by the temple

    void ChangeTempleHero(int64_t targetHeroHiredID, NetCallBack callBack);

    // ---- Trade

    void QuickSaleTrade(int64_t tradeID, NetCallBack callBack);
    void TerritoryNeighborList(NetCallBack callBack);
    void TerritoryTradeList(NetCallBack callBack);
    void RequestTrade(int64_t receivingTerritoryID, NetCallBack callBack);
    void ReceiveTrade(int64_t tradeID, NetCallBack callBack);
    void ImmediateTrade(int64_t tradeID, NetCallBack callBack);
    void CancelTrade(int64_t tradeID, NetCallBack callBack);
    void TradePromotionList(int64_t index, NetCallBack callBack);
    void CollectTradeGoldCount(int64_t tradeGoldCount, NetCallBack callBack);
    void TerrTradeStatusList(NetCallBack callBack);
    void TerrAllTrade(NetCallBack callBack);

    // ---- A hero's stats, experience, skills and units

    void HeroAttributeTransInfo(int64_t targetHiredID, int targetSlotID, int64_t transHiredID, int transSlotID,
                                GLEnum::HeroAttrTransType transType, NetCallBack callBack);
    void HeroAttributeTransmission(int64_t targetHiredID, int targetSlotID, int64_t transHiredID, int transSlotID,
                                   NetCallBack callBack);
    void HeroAttributeTransCancel(NetCallBack callBack);
    void HeroStatReset(int64_t heroHiredID, NetCallBack callBack);
    void HeroSkillTransmission(int64_t targetHiredID, int targetSlotID, int64_t transHiredID, int transSlotID,
                               GLEnum::SkillTransPayType payType, NetCallBack callBack);
    void ReleaseHeroArmUnit(int64_t heroHiredID, NetCallBack callBack);
    void DeployHeroArmUnitList(int64_t heroHiredID, const OrderedMap<int, int64_t>& armUnitDict,
                               const OrderedMap<int, int64_t>& unsetUnitDict, NetCallBack callBack);
    void HeroDrill(int64_t heroHiredID, int heroDrillCount, NetCallBack callBack);
    void DeleteHeroSkillNotify(IDList skillNotifyIDList, NetCallBack callBack);
    void HeroLock(int64_t hiredID, GLEnum::HeroLockType heroLockType, NetCallBack callBack);

    // ---- Healing heroes

    void StartHeroHealing(int64_t heroHiredID, int healType, NetCallBack callBack);
    void ImmediateHealing(int64_t heroHealingID, NetCallBack callBack);
    void TerritoryHealingList(NetCallBack callBack);

    // ---- Guild lists and membership

    void GuildList(int64_t pageIndex, NetCallBack callBack);
    void MyGuildInfo(NetCallBack callBack);
    void GuildSearchList(const std::string& guildName, NetCallBack callBack);
    void GuildMemberList(int64_t pageIndex, NetCallBack callBack);
    void GuildMemberMgrList(int64_t pageIndex, NetCallBack callBack);
    void GuildRequestList(int64_t pageIndex, NetCallBack callBack);
    void GuildInvitationList(int64_t pageIndex, NetCallBack callBack);
    void GuildInfo(int64_t guildID, NetCallBack callBack);
    void GuildBuildingList(NetCallBack callBack);
    void CreateGuild(const std::string& guildName, const std::string& description, int markID, NetCallBack callBack);
    void GuildRequestJoin(int64_t guildID, NetCallBack callBack);
    void GuildCancelJoin(NetCallBack callBack);
    void GuildJoinApprove(int64_t memberUserID, NetCallBack callBack);
    void GuildJoinRefuse(int64_t memberUserID, NetCallBack callBack);
    void GuildLeave(NetCallBack callBack);
    void GuildForceLeave(int64_t memberUserID, NetCallBack callBack);
    void GuildInviteMember(const std::string& nickName, NetCallBack callBack);
    void GuildInviteCancel(int64_t memberUserID, NetCallBack callBack);
    void GuildInviteApprove(int64_t guildID, NetCallBack callBack);
    void GuildInviteRefuse(int64_t guildID, NetCallBack callBack);

    // ---- Guild administration

    void GuildBlockUserList(NetCallBack callBack);
    void GuildMessageSend(int64_t targetGuildID, const std::string& title, const std::string& contents,
                          NetCallBack callBack);
    void GuildChangeDesc(const std::string& description, NetCallBack callBack);
    void GuildChangeNotice(const std::string& notice, NetCallBack callBack);
    void GuildMasterDelegate(int64_t memberUserID, NetCallBack callBack);
    void GuildResourceDonation(const std::vector<Ptr<GuildResourceData>>& guildResourceList, NetCallBack callBack);
    void GuildAuthorityResign(NetCallBack callBack);
    void GuildBuyMark(int guildMarkID, NetCallBack callBack);
    void GuildChangeMark(int guildMarkID, NetCallBack callBack);
    void GuildChangeName(const std::string& guildName, NetCallBack callBack);
    void GuildDelete(NetCallBack callBack);
    void GuildAuthorityAppoint(int64_t memberUserID, int authorityID, const std::string& authorityName,
                               NetCallBack callBack);
    void GuildChangeJoin(bool isJoin, NetCallBack callBack);
    void GuildAuthorityDismiss(int64_t memberUserID, NetCallBack callBack);
    void GuildBlockUser(const std::string& nickName, NetCallBack callBack);
    void GuildDeleteBlockUser(int64_t blockUserID, NetCallBack callBack);
    void GuildBankruptcy(NetCallBack callBack);

    // ---- Guild diplomacy

    void GuildDiplomacyRequest(int64_t guildID, GLEnum::GuildDiplomacyReqType type, NetCallBack callBack);
    void GuildDiplomacyDelete(int64_t guildID, GLEnum::GuildDiplomacyReqType type, NetCallBack callBack);
    void GuildDiplomacyApprove(GLEnum::GuildDiplomacyStatus diplomacyStatus, int64_t guildID, bool approveFlag,
                               NetCallBack callBack);
    void GuildChooseAlliance(int64_t sGuildID, int64_t dGuildID, GLEnum::WarPosition allianceFlag,
                             NetCallBack callBack);
    void GuildReceiveTradeTax(int64_t guildID, NetCallBack callBack);
    void GuildDiplomacyList(int64_t guildID, bool isSlave, NetCallBack callBack);
    void GuildDiplomacyReqList(NetCallBack callBack);
    void GuildAllianceInfo(int64_t sGuildID, int64_t dGuildID, NetCallBack callBack);
    void GuildTradeTaxList(NetCallBack callBack);

    // ---- Guild buildings

    void GuildStartConstruction(int buildingType, int buildingCount, NetCallBack callBack);
    void GuildImmediateConst(int buildingType, NetCallBack callBack);
    void GuildBuildingActivate(int buildingType, NetCallBack callBack);
    void GuildActiveBuildingReset(NetCallBack callBack);

    // ---- The guild's statue
    // The functions call it a shrine.

    void GuildShrinePeriodSet(int buildingType, int usingPeriod, NetCallBack callBack);
    void GuildShrineCountChange(int buildingType, int buildingCount, NetCallBack callBack);
    void GuildShrineBuildingReset(int resetType, NetCallBack callBack);

    // ---- Guild quests

    void GuildQuestList(NetCallBack callBack);
    void GuildQuestProgressOrder(int64_t orderedID, GLEnum::GuildQuestProgressType progressType, NetCallBack callBack);
    void GuildQuestProgressEnd(int64_t orderedID, NetCallBack callBack);
    void GuildQuestReset(int questID, NetCallBack callBack);

    // ---- Family members and family requests

    void FamilyList(int startIndex, int pageIndex, NetCallBack callBack);
    void FamilyMgrList(int pageIndex, NetCallBack callBack);
    void FamilyMgrReqList(int pageIndex, NetCallBack callBack);
    void FamilyRequest(const std::string& lordName, NetCallBack callBack);
    void FamilyApprove(int64_t familyID, NetCallBack callBack);
    void FamilyRefuse(int64_t familyID, NetCallBack callBack);
    void FamilyDelete(IDList familyIDList, NetCallBack callBack);
    void FamilyBonusDiaReceive(int64_t familyID, NetCallBack callBack);
    void FamilyRequestCancel(int64_t familyID, NetCallBack callBack);
    void FamilyMessageSend(const std::string& title, const std::string& contents, NetCallBack callBack);
    void FamilyInfo(int64_t targetUserID, NetCallBack callBack);

    // ---- Kingdom map and marches

    void KingdomActionInfo(int64_t actionID, NetCallBack callBack);
    void KingdomActionCheck(NetCallBack callBack, bool isForced);
    void KingdomActionList(NetCallBack callBack);
    void KingdomActionBack(int64_t actionID, NetCallBack callBack);
    void KingdomActionCancel(int64_t actionID, NetCallBack callBack);
    void KingdomActionInactivate(int64_t actionID, NetCallBack callBack);
    void KingdomInfo(int64_t kingdomID, NetCallBack callBack);
    void KingdomLandList(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomLandList(int64_t kingdomID, const std::vector<GLEnum::KingdomLandIndex>& landIDList,
                         NetCallBack callBack);
    void KingdomAddrInfo(int worldAddress, int64_t kingdomAddress, NetCallBack callBack);
    void KingdomLandVilInfo(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomVilRecruit(int64_t kingdomID, GLEnum::KingdomLandIndex landID, int unitType, int64_t unitCount,
                           const Ptr<TerritoryData>& vilTerritoryData, NetCallBack callBack);
    void KingdomVilAbandon(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomTerrAbandon(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomShrineAbandon(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomShrineActReset(NetCallBack callBack);
    void KingdomShrineCorpsCall(int64_t kingdomID, GLEnum::KingdomLandIndex landID, NetCallBack callBack);
    void KingdomSettleActReset(NetCallBack callBack);
    void DispatchedHeroCapture(int64_t actionID, IDList hiredIDList, NetCallBack callBack);
    void DispatchedHeroCaptureInfo(int64_t actionID, int64_t hiredID, NetCallBack callBack);
    void KingdomActionStart(const Ptr<KingdomActionReqData>& actionReqData, NetCallBack callBack);

    // ---- World map

    void WorldKingdomList(int worldID, int countPerPage, int64_t pageIndex, NetCallBack callBack);
    void WorldAddrKingdomList(int worldAddress, int countPerPage, int64_t pageIndex, NetCallBack callBack);

    // ---- Shrines

    void SetShrineTaxRate(float taxRate, NetCallBack callBack);
    void SetShrineNotice(const std::string& notice, NetCallBack callBack);
    void SetShrineMessage(const std::string& message, NetCallBack callBack);
    void ShrineMessageInfo(NetCallBack callBack);
    void ShrineMessageDelay(NetCallBack callBack);
    void ShrineMessageDelete(NetCallBack callBack);
    void ShrineMessageChange(const std::string& message, NetCallBack callBack);
    void ShrineTradeTaxList(NetCallBack callBack);
    void ShrineTradeTaxReceive(int64_t taxTerritoryID, NetCallBack callBack);
    void ShrineQuestList(NetCallBack callBack);
    void ShrineQuestProgressOrder(int64_t orderedID, NetCallBack callBack);
    void ShrineQuestProgressEnd(int64_t orderedID, NetCallBack callBack);
    void ShrineExplorationList(NetCallBack callBack);
    void ShrineExplorationInvite(int inviteType, int64_t explorationID, IDList inviteUserIDList, NetCallBack callBack);
    void ShrineExpInvitationApprove(int64_t explorationID, int64_t hiredID, bool isApproveFlag, bool isHeroMasterFlag,
                                    NetCallBack callBack);
    void ShrineExpMemberDelete(int64_t explorationID, bool shrineOwnerFlag, IDList hiredIDList, NetCallBack callBack);
    void ShrineExplorationStart(int64_t explorationID, NetCallBack callBack);
    void ShrineExplorationReward(int64_t explorationID, NetCallBack callBack);
    void ShrineExplorationCancel(int64_t explorationID, NetCallBack callBack);
    void ShrineExpMemberChoice(int64_t explorationID, IDList hiredIDList, NetCallBack callBack);

    // ---- Army bases

    void ArmyBaseAddrInfo(int worldID, int64_t territoryID, NetCallBack callBack);
    void ArmyBaseActionStart(const Ptr<KingdomActionReqData>& actionReqData, NetCallBack callBack);
    void ArmyBaseHeroInfoList(NetCallBack callBack);
    void ArmyBaseInfo(NetCallBack callBack);
    void ArmyBaseAbandon(int64_t kingdomID, int landID, NetCallBack callBack);
    void ArmyBaseOtherUser(NetCallBack callBack);
    void ArmyBaseHireLordHero(int64_t hiredID, NetCallBack callBack);
    void ArmyBaseManage(GLEnum::ArmyBaseManageType mType, const std::string& value, NetCallBack callBack);

    // ---- Mail

    void MessageCount(NetCallBack callBack);
    void MessageList(int64_t pageIndex, GLEnum::MessageGroupType messageGroupType,
                     GLEnum::NormalMessageType normalMessageType, NetCallBack callBack);
    void MessageDetailInfo(int64_t messageID, int messageKeepFlag, NetCallBack callBack);
    void MessageGift(int64_t messageID, int messageKeepFlag, NetCallBack callBack);
    void MessageGiftResell(int64_t messageID, int messageKeepFlag, NetCallBack callBack);
    void MessageBattleLogInfo(int64_t logID, int messageKeepFlag, GLEnum::BattleResultType result,
                              NetCallBack callBack);
    void MessageSend(const std::string& targetNickName, const std::string& title, const std::string& contents,
                     NetCallBack callBack);
    void MessageDelete(IDList messageIDList, int messageKeepFlag, NetCallBack callBack);
    void MessageKeepList(NetCallBack callBack);
    void MessageKeep(int64_t messageID, NetCallBack callBack);
    void MessageForwarding(int targetType, const std::string& targetValue, int64_t messageID, int messageKeepFlag,
                           NetCallBack callBack);

    // ---- Hero items

    void HeroItemTransfer(int64_t hiredID, ItemLayout storeList, ItemLayout itemList, ItemLayout invenList,
                          NetCallBack callBack);
    void HeroItemDelete(int64_t hiredID, int deleteType, const OrderedMap<int64_t, int>& deleteItemDict,
                        NetCallBack callBack);
    void HeroItemConsume(const Ptr<HeroItemData>& heroItemData, int64_t hiredID, int64_t itemGainedID, int consumeType,
                         int itemCount, NetCallBack callBack);
    void HeroItemEnchant(int64_t hiredID, int enchantType, int64_t itemGainedID, NetCallBack callBack);
    void HeroItemBreak(int64_t hiredID, int breakType, IDList itemGainedIDList, NetCallBack callBack);
    void HeroItemLook(IDList itemGainedIDList, NetCallBack callBack);

    // ---- Heroes in corps, in buildings, on patrol and in training

    void HeroCorpsAssign(int64_t corpsID, int64_t masterHiredID, int corpsFlagID, int formationID,
                         const OrderedMap<int, int64_t>& corpsHeroDict, NetCallBack callBack);
    void HeroBuildingDeploy(GLEnum::TerritoryLandIndex landID, int64_t heroHiredID, NetCallBack callBack);
    void HeroPatrolDeploy(bool isDeploy, IDList hiredIDList, NetCallBack callBack);
    void TerritoryReport(NetCallBack callBack);
    void HeroTrainingDeploy(int64_t heroHiredID, NetCallBack callBack);

    // ---- Finding bandit camps and scouting attacks on shrines
    // `funcType` says which of the two.

    void TerritoryETCFunction(GLEnum::FuncType funcType, const Json& funcValue, NetCallBack callBack);

    // ---- Quests and story

    void QuestList(NetCallBack callBack);
    void QuestInfo(int64_t orderedID, NetCallBack callBack);
    void QuestProgressOrder(int64_t orderedID, GLEnum::QuestProgressType progressType, NetCallBack callBack);
    void QuestProgressEnd(int64_t orderedID, NetCallBack callBack);
    void VisualNovelLogList(int visualNovelID, NetCallBack callBack);
    void VisualNovelSceneDataList(int visualNovelID, NetCallBack callBack);
    void VisualNovelSceneLog(int visualNovelSceneID, int branchNodeID, NetCallBack callBack);
    void VNChangeNickName(int visualNovelSceneID, const std::string& nickName, NetCallBack callBack);
    void VNChangeTerrName(int visualNovelSceneID, const std::string& territoryName, NetCallBack callBack);
    void VNChangeUserSymbol(int visualNovelSceneID, int markID, int markColorID, int flagID, int flagColorID,
                            NetCallBack callBack);
    void AddEvolveQuestForHero(int64_t heroHiredID, NetCallBack callBack);
    void QuestCount(NetCallBack callBack);

    // ---- Shop purchases, and payments in app stores

    void BuyShopItem(int itemID, int64_t territoryID, const std::string& stringValue, int extensionCount,
                     NetCallBack callBack);
    void BuyShopItemList(const std::vector<int>& itemIDList, NetCallBack callBack);
    void BuyShopItemPackage(int itemID, NetCallBack callBack);
    void BuyShopHeroItem(int itemID, NetCallBack callBack);
    void InAppPayload(int itemID, NetCallBack callBack);
    void BuyGoogleInAppItem(const GooglePurchaseData& googlePurchase, NetCallBack callBack);
    void BuyFacebookInAppItem(const FBPurchaseData& purchaseData, NetCallBack callBack);
    void BuyAppleInAppItem(const AppleTransactionData& transactionData, const std::string& receiptData,
                           const std::string& developerPayload, NetCallBack callBack);
    void BuyOneInAppItem(const OnePurchaseData& onePurchase, const OneVerifyReceipt& verifyReceipt,
                         NetCallBack callBack);
    void BuyOneInAppItem(const OneProductData& oneProduct, NetCallBack callBack);
    void BuyAmazonInAppItem(const AmazonIapData& purchaseData, NetCallBack callBack);

    // ---- Comments on heroes

    void HeroCommentList(int heroID, int64_t pageIndex, NetCallBack callBack);
    void HeroComment(int heroID, const std::string& contents, NetCallBack callBack);
    void HeroCommentDelete(int64_t commentID, NetCallBack callBack);
    void HeroCommentAction(int64_t commentID, GLEnum::HeroCommentActionType actionType, NetCallBack callBack);

    // ---- Invitations to friends, and rewards for Facebook posts

    void FBLogin(int64_t facebookID, NetCallBack callBack);
    void FBInviteFriends(int64_t requestID, IDList inviteeIDList, NetCallBack callBack);
    void FBInvitationList(NetCallBack callBack);
    void FBBoastRewardReceive(int fbBoastID, int64_t conditionValue, NetCallBack callBack);
    void DizedInvitationList(NetCallBack callBack);
    void DizedInviteFriends(const std::vector<std::string>& inviteFriendIDList,
                            const std::vector<std::string>& inviteBlockFriendIDList,
                            const std::vector<std::string>& inviteAlreadyFriendIDList, NetCallBack callBack);

    // ---- Rewards for watched advertisements

    void AdvertisementRewardInfo(NetCallBack callBack);
    void AdvertisementRewardReceive(NetCallBack callBack);

    // ---- Rankings

    void UserRankingList(GLEnum::RankingType rankingType, int64_t pageIndex, NetCallBack callBack);

    // ---- Chat

    void ChatMessageList(const std::vector<ChattingReqData>& reqChannelList, NetCallBack callBack);
    void ChatSendMessage(const std::string& chatChannel, int64_t lastMessageID, const std::string& nickName,
                         const std::string& country, const std::string& contents, NetCallBack callBack);
    void ChatUserInfo(const std::string& nickName, NetCallBack callBack);
    void ChatConfigData(NetCallBack callBack);

private:
    void OnPause(bool paused) override;

    void Download(int headerID, const std::string& url, NetCallBack callBack, ReplyReader read);
    void LoadCodeData(int headerID, NetCallBack callBack, bool isPreLoad);

    int m_ServerID = 0;
    std::string m_ServerName;
    std::string m_ServerURL;
    std::string m_BundleURL;
    std::string m_ChatURL;
    std::string m_VideoURL;
    int64_t m_BundleMaxSize = 0;
    int m_CodeDataRequestTimeout = 0;
    int m_RequestTimeout = 0;
    Ref<SceneObject> m_ProtocolObj;
};

HttpNetworkManager& HttpNetMgr();

using IHttpNetworkManager = HttpNetworkManager;
