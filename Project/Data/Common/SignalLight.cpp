#include "Project/Data/Common/SignalLight.h"

#include "Engine/Core/Numbers.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/Time/TimeManager.h"

GLEnum::SignalLightType SignalLightOf(DateTime lastLogin, GLEnum::SignalLightType otherwise)
{
    const int64_t away = ToLong(TimeMgr().GetProgressTime(lastLogin).TotalSeconds());
    for (const Ptr<ManageInfoData::SignalLightData>& light : Tuning().GetLightList())
        if (light->m_LoginMinDurationTime <= away && away < light->m_LoginMaxDurationTime)
            return light->m_SignalLightType;
    return otherwise;
}
