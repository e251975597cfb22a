#pragma once

#include "Engine/Scene/Application.h"
#include "Project/Data/Current.h"
#include "Project/Data/UserInfoData.h"

#include <map>

// What the player has begun to write, as the record in which its screen notes it. It stays until he has sent it, also
// when the screen closes or he signs out: the next lord who plays on this device has his own.
template <class Record>
Record& Draft()
{
    return App().Single<std::map<int64_t, Record>>()[User().m_UserID];
}
