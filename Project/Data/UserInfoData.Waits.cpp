#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Numbers.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Data/Current.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

#include <cmath>

namespace
{
double ShrineWaitFactor()
{
    return Guilds().GetReducingShrineActionIntervalEffectValue();
}

int SecondsPerDiamond(WaitKind kind)
{
    switch (kind)
    {
    case WaitKind::Required: return Tuning().m_TaskSecondsPerDiamond;
    case WaitKind::Action: return Tuning().m_ActionSecondsPerDiamond;
    case WaitKind::ETC: return Tuning().m_ETCSecondsPerDiamond;
    case WaitKind::Temple: return Tuning().m_TempleSecondsPerDiamond;
    case WaitKind::Settle: return Tuning().m_SettlementSecondsPerDiamond;
    }
    return 0;
}
} // namespace

float UserInfoData::ADTimeProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_ADTime, m_ADInterval);
}

int64_t UserInfoData::ADTimeRemainingSeconds() const
{
    return SecondsLeft(ADTimeProgressValue(), m_ADInterval);
}

float UserInfoData::PrimaryTerrProgressValue() const
{
    return m_PrimaryTerrCount == 0 ? 1
                                   : TimeMgr().GetTimeProgressValue(m_PrimaryTerrTime, Tuning().m_PrimaryTerrInterval);
}

int64_t UserInfoData::PrimaryTerrRemainingSeconds() const
{
    return SecondsLeft(PrimaryTerrProgressValue(), Tuning().m_PrimaryTerrInterval);
}

int UserInfoData::CurrPrimaryTerrDiaCount() const
{
    return FloorToInt(std::pow(double(Tuning().m_PrimaryTerrDiaIncRate) + 1, m_PrimaryTerrCount) *
                      Tuning().m_PrimaryTerrDiaCount);
}

float UserInfoData::SettlementActionProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_SettlementActionTime, Tuning().m_SettlementActionInterval);
}

int64_t UserInfoData::SettlementActionRemainingSeconds() const
{
    return SecondsLeft(SettlementActionProgressValue(), Tuning().m_SettlementActionInterval);
}

float UserInfoData::ShrineActionProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_ShrineActionTime, ShrineWaitFactor() * Tuning().m_ShrineActionInterval);
}

int64_t UserInfoData::ShrineActionRemainingSeconds() const
{
    const float unreduced = (1 - ShrineActionProgressValue()) * float(Tuning().m_ShrineActionInterval);
    return ToLong(std::ceil(ShrineWaitFactor() * unreduced));
}

float UserInfoData::GuildBankruptcyProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_GuildBankruptcyStartTime, GuildTable().m_BankruptcyGuildJoinInterval);
}

int64_t UserInfoData::GetDiaCount(WaitKind kind, int64_t seconds)
{
    return ManageInfoData::GetDiaCount(seconds, SecondsPerDiamond(kind));
}

bool UserInfoData::CalcDiaCount(WaitKind kind, int64_t seconds)
{
    if (!CheckDiaCount(kind, seconds))
        return false;
    SetDiamondCount(m_DiamondCount - int(GetDiaCount(kind, seconds)));
    return true;
}
