#include "Project/Data/Lord/FBInvitationData.h"

#include "Project/Data/Common/ReplyReading.h"
#include "Project/Data/Common/Wait.h"
#include "Project/Global/Managers/Time/TimeManager.h"

FBInvitationData::FBInvitationData(const Json& entry)
    : m_InvitationID(entry.GetLong("InvitationID")), m_UserFBID(entry.GetLong("UserFBID")),
      m_InviteeFBID(entry.GetLong("InviteeFBID")), m_RequestID(entry.GetLong("RequestID")),
      m_InvitationTime(GetTime(entry, "InvitationTime")), m_DurationTime(entry.GetLong("DurationTime")),
      m_InvitationCount(entry.GetInt("InvitationCount"))
{
}

float FBInvitationData::ProgressValue() const
{
    return TimeMgr().GetTimeProgressValue(m_InvitationTime, m_DurationTime);
}

int64_t FBInvitationData::RemainingSeconds() const
{
    return SecondsLeft(ProgressValue(), m_DurationTime);
}
