/*
 * Gives access to the one DM object, swaps the signed-in player's record and works out the daily
 * reset. IsShowWorldView stores the next reset for each world it reports, so that introduction
 * comes up again only after that time. NextDailyReset reads m_ManageInfoData, so its table must be
 * loaded first.
 */
#include "Project/Data/DM.h"

#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/Tables/CodeTables.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Notification/INotificationManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"

const DM& DM::Inst()
{
    return App().Single<DM>();
}

DM::DM()
    : m_ConfigData(std::make_unique<::ConfigData>()), m_UserInfoData(MakePtr<::UserInfoData>()),
      m_VNDataMgr(std::make_unique<VisualNovelDataMgr>()), m_Tables(std::make_unique<CodeTables>())
{
}

DM::~DM() = default;

void DM::ClearUserInfoData()
{
    EditDM().SetUserInfoData(MakePtr<::UserInfoData>());
}

void DM::SetUserInfoData(Ptr<::UserInfoData> user)
{
    NotifyMgr().ClearNotifyData();
    m_TechInactiveFlagDict.Clear();
    m_UserInfoData = std::move(user);
}

DateTime DM::NextDailyReset() const
{
    TimeManager& clock = TimeMgr();
    const DateTime now = clock.ServerTime();
    const DateTime today = now.Date() + clock.ParseExactTime(m_ManageInfoData->m_DailyQuestTime).TimeOfDay();
    // With a reset at 05:00, a call at 03:00 gives 05:00 today, and a call at exactly 05:00 gives
    // 05:00 tomorrow.
    return now < today ? today : today.AddDays(1);
}

bool DM::IsShowWorldView(int worldID) const
{
    const DateTime* seenUntil = m_WorldViewData.Find(worldID);
    if (seenUntil && TimeMgr().ServerTime() <= *seenUntil)
        return false;
    m_WorldViewData.Set(worldID, NextDailyReset());
    return true;
}
