#include "Project/Data/Kingdom/KingdomLandData.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using namespace GLEnum;

namespace
{
int64_t RestrictInterval()
{
    return Tuning().m_TerrProtectionRestrictInterval;
}
} // namespace

KingdomLandData::KingdomLandData() : m_ArmCorpsData(MakePtr<ArmCorpsData>()) {}

KingdomLandData::~KingdomLandData() = default;

bool KingdomLandData::IsCrack() const
{
    return m_LandType == KingdomLandType::Crack || m_LandType == KingdomLandType::BigCrack;
}

bool KingdomLandData::IsResourceVil() const
{
    using enum KingdomLandType;
    return (m_LandType >= MarketVil && m_LandType <= FarmVil) || m_LandType == TradingVil2;
}

bool IsArmyBaseLand(KingdomLandType type)
{
    return type >= KingdomLandType::ArmyBaseCapital && type <= KingdomLandType::ArmyBaseLand;
}

// ---- Owner, address and name

bool KingdomLandData::IsMine() const
{
    return m_UserID == User().m_UserID;
}

bool KingdomLandData::IsPrimaryTerritory() const
{
    return m_TerritoryID == User().m_PrimaryTerritoryID;
}

bool KingdomLandData::IsCurrentWorld() const
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    return holding && holding->m_WorldID == m_Kingdom.m_WorldID;
}

bool KingdomLandData::IsCurrentKingdom() const
{
    return IsCurrentWorld() && CurrTerritory()->m_KingdomID == m_Kingdom.m_KingdomID;
}

bool KingdomLandData::IsCurrentTerritory() const
{
    return IsCurrentKingdom() && CurrTerritory()->m_KingdomLandID == m_LandIndex;
}

bool KingdomLandData::IsSameKingdom(const Ptr<KingdomLandData>& targetLand) const
{
    return targetLand && targetLand->m_Kingdom.m_WorldID == m_Kingdom.m_WorldID &&
           targetLand->m_Kingdom.m_KingdomID == m_Kingdom.m_KingdomID;
}

bool KingdomLandData::IsSameTerritory(const Ptr<KingdomLandData>& targetLand) const
{
    return IsSameKingdom(targetLand) && targetLand->m_LandIndex == m_LandIndex;
}

std::string KingdomLandData::LandNameForUI() const
{
    return (IsTerritory() || IsShrine()) && !IsEmpty() ? TerritoryName() : LandName();
}

std::string KingdomLandData::AddrString() const
{
    return StringUtil::GetKingdomLandAddressString(m_Kingdom.m_WorldAddress, m_Kingdom.m_KingdomAddress,
                                                   int(m_LandIndex));
}

void KingdomLandData::Rename(const std::string& territoryName)
{
    m_TerritoryNameValue = '"' + territoryName + '"';
}

// ---- The shield that protects the land

void KingdomLandData::SetState(KingdomLandState state, DateTime startTime, int64_t durationTime)
{
    m_LandState = state;
    m_StateStartTime = startTime;
    m_StateDurationTime = durationTime;
}

float KingdomLandData::ProgressValue() const
{
    if (m_LandState == KingdomLandState::Normal)
        return 1;
    return TimeMgr().GetTimeProgressValue(m_StateStartTime, double(m_StateDurationTime));
}

int64_t KingdomLandData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), m_StateDurationTime);
}

void KingdomLandData::Update()
{
    if (m_IsCheckingComplete || !HasShieldRunOut() || !m_Patience.MayAsk(ShieldEnd()))
        return;
    m_IsCheckingComplete = true;
    HttpNetMgr().KingdomLandList(m_Kingdom.m_KingdomID, m_LandIndex,
                                 [land = shared_from_this(), end = ShieldEnd()](const Ptr<CommonCBData>& result)
                                 {
                                     // The shield has expired, so remove it even if the request has failed.
                                     if (result->ResCode != CommonCBData::SUCCESS)
                                         land->DoManualComplete();
                                     land->m_IsCheckingComplete = false;
                                     land->m_Patience.OnAnswer(end);
                                 });
}

void KingdomLandData::DoManualComplete()
{
    if (IsNormalState())
        DoManualImmediateComplete();
}

void KingdomLandData::DoManualImmediateComplete()
{
    if (m_LandState == KingdomLandState::Abnormal)
        m_LandState = KingdomLandState::Normal;
}

float KingdomLandData::RestrictProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_RestrictStartTime, double(RestrictInterval()));
}

int64_t KingdomLandData::RestrictRemainingSeconds() const
{
    return SecondsLeft(RestrictProgressValue(), RestrictInterval());
}

// ---- Heroes and units on the land

int64_t KingdomLandData::DispatchedUnitCount() const
{
    int64_t sum = 0;
    for (const auto& [hiredID, count] : m_DispathedArmUnitDict)
        sum = SaturatedSum(sum, count);
    return sum;
}

bool KingdomLandData::IsPatrolHero(int64_t hiredID) const
{
    return std::ranges::count(m_HeroPatrolList, hiredID) > 0;
}

bool KingdomLandData::IsDeployedHero(int64_t hiredID) const
{
    return std::ranges::count(m_DeployHeroDataDict.Values(), hiredID) > 0;
}

// ---- Sort order of lands

int KingdomLandData::CompareTo(const KingdomLandData& other) const
{
    const auto byKingdom = [](const KingdomLandData& land)
    { return std::tuple(land.m_Kingdom.m_KingdomAddress, land.m_Kingdom.m_WorldAddress, land.m_LandIndex); };
    const auto byWorld = [](const KingdomLandData& land)
    { return std::tuple(land.m_Kingdom.m_WorldAddress, land.m_Kingdom.m_KingdomAddress, land.m_LandIndex); };

    switch (SortOrderKingdom(Config().SortOrder(SortOrderType::Kingdom).Get()))
    {
    case SortOrderKingdom::KingdomAddress: return Compare(byKingdom(*this), byKingdom(other));
    case SortOrderKingdom::WorldAddress: return Compare(byWorld(*this), byWorld(other));
    case SortOrderKingdom::TerritoryName: return Text::CompareIgnoringCase(TerritoryName(), other.TerritoryName());
    default: return Compare(m_OccupyStartTime, other.m_OccupyStartTime);
    }
}
