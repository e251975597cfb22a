#include "Project/Data/UserInfoData.h"

#include "Engine/Device/Analytics.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Common/News.h"
#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/TableRow.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Family/FamilyData.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Lord/LordInfoData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/Quest/QuestMissionData.h"
#include "Project/Data/Shop/VIPInfoData.h"
#include "Project/Global/Build.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/Social/ISocialManager.h"

using namespace GLEnum;

namespace
{
struct RunningTask
{
    CompleteType type;
    int variable;
    std::string territoryName;
    std::string endTime;
};

std::vector<RunningTask> ReadRunningTasks(const Json& reply)
{
    std::vector<RunningTask> tasks;
    for (const Json& task : reply.GetList("NotifyList"))
        tasks.push_back({task.GetEnum<CompleteType>("NotifyType"), task.GetInt("NotifyVariable"),
                         task.GetString("NotifyTerritoryNameValue"), task.GetString("NotifyEndTime")});
    return tasks;
}

std::vector<std::pair<int, int>> ReadCollectedHeroes(const Json& reply)
{
    std::vector<std::pair<int, int>> levels;
    for (const Json& hero : reply.GetList("HeroCollectList"))
        levels.emplace_back(hero.GetInt("HeroID"), hero.GetInt("LastLevel"));
    return levels;
}

void SendUserRankingPoint(int64_t rankingPoint)
{
    SocialMgr().Leaderboards(SocialConst::LeaderBoardType::Ranking, rankingPoint);
    App().Single<Analytics>().LogEvent("post_score", {{"RankingPoint", rankingPoint}});
}
} // namespace

UserInfoData::UserInfoData()
    : m_KingdomActionData(MakePtr<KingdomActionData>()), m_ArmyBaseData(MakePtr<ArmyBaseData>()),
      m_FamilyData(MakePtr<FamilyData>())
{
}

UserInfoData::~UserInfoData() = default;

void UserInfoData::ExtractUserInfo(const Json& reply)
{
    const auto user = MakePtr<UserInfoData>();
    user->ReadAccount(reply);
    user->m_CurrTerritoryID = reply.GetLong("CurrTerritoryID");
    const std::vector<RunningTask> tasks = ReadRunningTasks(reply);
    const std::vector<std::pair<int, int>> collected = ReadCollectedHeroes(reply);

    DM& data = EditDM();
    data.SetUserInfoData(user);
    NotifyMgr().InitNotifyData();
    for (const RunningTask& task : tasks)
        NotifyMgr().SetActionTime(task.type, task.variable, task.territoryName, task.endTime);
    data.ClearCollectedHeroData();
    for (const auto& [heroID, level] : collected)
        data.AddCollectedHero(heroID, level);
    user->m_InitData = true;
    SendUserRankingPoint(user->m_RankingPoint);
}

void UserInfoData::RefreshUserInfo(const Json& reply)
{
    const std::vector<std::pair<int, int>> collected = ReadCollectedHeroes(reply);
    UserInfoData rehearsal;
    rehearsal.ReadAccount(reply);
    ReadAccount(reply);
    for (const auto& [heroID, level] : collected)
        EditDM().AddCollectedHero(heroID, level);
    // Both values are already set. Setting them again raises their events, and copies the name into the records of the
    // player's lands.
    SetPrimaryTerritoryID(m_PrimaryTerritoryID);
    ChangeUserNickName(m_NickName);
}

void UserInfoData::ReadAccount(const Json& reply)
{
    m_UserID = reply.GetLong("UserID");
    m_NickName = reply.GetString("NickName");
    m_EmailAddr = reply.GetString("Email");
    m_MarkID = reply.GetInt("MarkID");
    m_MarkColorID = reply.GetInt("MarkColorID");
    m_FlagID = reply.GetInt("FlagID");
    m_FlagColorID = reply.GetInt("FlagColorID");
    m_KingdomType = reply.GetEnum<KingdomType>("KingdomType");
    m_PrimaryTerritoryID = reply.GetLong("PrimaryTerritoryID");
    m_RankingPoint = reply.GetLong("UserRankingPoint");

    m_TotalDiaDonationCount = reply.GetInt("TotalDiaDonationCount");
    m_TradeGoodsStoragePlus = reply.GetInt("TradeGoodsStoragePlus");
    m_QuickSlotCount = reply.GetInt("QuickSlotCount");
    m_CurrFamilyReqCount = reply.GetInt("CurrFamilyReqCount");
    m_KingdomSettleMaxCount = reply.GetInt("KingdomSettleMaxCount");
    m_DistanceScaleRate = reply.GetFloat("DistanceScaleRate");
    m_GuildBankruptcyStartTime = GetTime(reply, "GuildBankruptcyStartTime");
    m_KingdomCrackStartTime = GetTime(reply, "KingdomCrackStartTime");
    m_LoginRewardTime = GetTime(reply, "LoginRewardTime");

    ExtractDiaCount(reply);
    ExtractSpecialRes(reply);
    ExtractVIPPoint(reply);
    ExtractUserVIPEffectData(reply);
    ExtractReputationData(reply);
    ExtractCollectionPointData(reply);
    ExtractPrimaryTerritoryData(reply);
    ExtractTempleHeroUpdateTimeData(reply);
    ExtractShrineActiontime(reply);
    ExtractSettleActiontime(reply);
    ExtractNextADTime(reply);

    // A hero collection has several steps, each with a reward. `Value1` is the step whose reward was taken. In the
    // album (type 0), `Value1` is a hero grade instead.
    for (const Json& taken : reply.GetList("HeroCollectionRewardList"))
        if (const int type = taken.GetInt("CollectionType"); type == 0)
            AddHeroCollectionRewardData(taken.GetInt("Value1"));
        else
            AddCollectionCollectionData(type, taken.GetInt("Value1"));
}

void UserInfoData::SetEmailAddr(std::string email)
{
    m_EmailAddr = std::move(email);
    UserInfoDataUpdatedCallBack.Raise();
}

void UserInfoData::SetPrimaryTerritoryID(int64_t territoryID)
{
    m_PrimaryTerritoryID = territoryID;
    PrimaryTerritoryUpdatedCallBack.Raise();
}

void UserInfoData::SetDiamondCount(int count)
{
    m_DiamondCount = count;
    DiamondCountUpdatedCallBack.Raise();
}

void UserInfoData::SetVIPPoint(int point)
{
    DM& data = EditDM();
    const Ptr<VIPInfoData> before = data.GetVIPInfoDataByPoint(m_VIPPoint);
    const Ptr<VIPInfoData> after = data.GetVIPInfoDataByPoint(point);
    m_VIPPoint = point;
    VIPPointUpdatedCallBack.Raise();
    if (m_InitData && before && after && before->m_VIPLevel != after->m_VIPLevel && !Build::IsDized())
        data.FacebookShare(FacebookShareType::LevelupVIP, after, 0);
}

// ---- Reading parts of the player's data from server replies

void UserInfoData::ExtractDiaCount(const Json& reply)
{
    SetDiamondCount(NewValue(reply, "DiamondCount", m_DiamondCount));
}

void UserInfoData::ExtractVIPPoint(const Json& reply)
{
    // Only some servers send the points after each purchase.
    SetVIPPoint(reply.GetInt("VIPPoint", m_VIPPoint));
}

void UserInfoData::ExtractSpecialRes(const Json& reply)
{
    std::tie(m_WaterCount, m_FireCount, m_LightCount, m_WindCount, m_EarthCount) =
        std::tuple(NewValue(reply, "WaterCount", m_WaterCount), NewValue(reply, "FireCount", m_FireCount),
                   NewValue(reply, "LightCount", m_LightCount), NewValue(reply, "WindCount", m_WindCount),
                   NewValue(reply, "EarthCount", m_EarthCount));
}

void UserInfoData::ExtractPrimaryTerritoryData(const Json& reply)
{
    const int count = NewValue(reply, "PrimaryTerrCount", m_PrimaryTerrCount);
    m_PrimaryTerrTime = NewValue(reply, "PrimaryTerrTime", m_PrimaryTerrTime);
    m_PrimaryTerrCount = count;
}

void UserInfoData::ExtractTempleHeroUpdateTimeData(const Json& reply)
{
    m_TempleHeroUpdateTime = NewValue(reply, "TempleHeroUpdateTime", m_TempleHeroUpdateTime);
}

void UserInfoData::ExtractShrineActiontime(const Json& reply)
{
    m_ShrineActionTime = NewValue(reply, "ShrineActionTime", m_ShrineActionTime);
}

void UserInfoData::ExtractSettleActiontime(const Json& reply)
{
    m_SettlementActionTime = NewValue(reply, "SettlementActionTime", m_SettlementActionTime);
}

void UserInfoData::ExtractNextADTime(const Json& reply)
{
    const int64_t interval = NewValue(reply, "ADInterval", m_ADInterval);
    m_ADTime = NewValue(reply, "ADTime", m_ADTime);
    m_ADInterval = interval;
    ADTimeUpdateCallBack.Raise();
}

void UserInfoData::ExtractCollectionPointData(const Json& reply)
{
    m_CollectionPoint = NewValue(reply, "CollectionPoint", m_CollectionPoint);
}

void UserInfoData::ExtractUserVIPEffectData(const Json& reply)
{
    if (!Tells(reply, "UserVIPEffectList"))
        return;
    OrderedMap<VIPBuffEffectType, double> effects;
    for (const Json& effect : reply.GetList("UserVIPEffectList"))
        effects.Add(effect.GetEnum<VIPBuffEffectType>("EffectType"), effect.GetDouble("EffectValue"),
                    "UserInfoData::AddUserVIPEffectData");
    m_UserVIPEffectDict = std::move(effects);
}

// ---- Reading data that only one popup shows

void UserInfoData::ExtractADRewardData(const Json& reply)
{
    m_ADRewardData = MakePtr<MissionRewardData>(TableRow(reply));
}

void UserInfoData::ExtractTerrArmUnitList(const Json& reply)
{
    m_ArmUnitTypeData = MakePtr<ArmUnitTypeData>(LordInfoData::ReadArmUnitList(reply));
}

void UserInfoData::ExtractLordInfoData(const Json& reply)
{
    m_LordInfoData = MakePtr<LordInfoData>(reply);
}

// ---- Access to the world map

bool UserInfoData::CanGoingWorld() const
{
    if (!IsBeginnerKingdom())
        return true;
    News::Inst().Alert.Raise(Message::BeginnerGoingWorldTitle,
                             LocalStringMgr().GetMessageString(Message::BeginnerGoingWorldMessage, m_RankingPoint,
                                                               Tuning().m_KingdomTerritoryPoint),
                             {});
    return false;
}

// ---- VIP bonuses

double UserInfoData::GetVIPBuffEffectValue(VIPBuffEffectType type) const
{
    const Ptr<VIPInfoData> level = DM::Inst().GetVIPInfoDataByPoint(m_VIPPoint);
    const Ptr<VIPInfoData::EffectData> effect = level ? level->GetEffectData(type) : nullptr;
    return effect ? effect->m_EffectValue : 0;
}
