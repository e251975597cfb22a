#pragma once
// An invitation that the player has sent to a friend on the social network.

#include "Engine/Core/DateTime.h"

class Json;

struct FBInvitationData
{
    explicit FBInvitationData(const Json& entry);

    // The fraction of the invitation's time that has passed. The invitation is open while this is below 1.
    float ProgressValue() const;
    int64_t RemainingSeconds() const;

    int64_t m_InvitationID;
    int64_t m_UserFBID;
    int64_t m_InviteeFBID;
    int64_t m_RequestID;
    DateTime m_InvitationTime;
    int64_t m_DurationTime; // seconds
    int m_InvitationCount;
};
