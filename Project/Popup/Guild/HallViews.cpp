#include "Project/Popup/Guild/HallViews.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Time/TimeManager.h"

using GLEnum::MessageStringType;

namespace HallViews
{
namespace
{
TimeSpan BankruptcyWait()
{
    return TimeManager::GetTimeSpan(Table().m_BankruptcyGuildJoinInterval);
}
} // namespace

const GuildCodeData& Table()
{
    return *DM::Inst().GuildCodeData();
}

bool CheckBankruptcyWait(MessageStringType detailMessage)
{
    const UserInfoData& user = User();
    if (user.GuildBankruptcyProgressValue() >= 1)
        return true;
    const TimeSpan left = TimeMgr().GetRemainTime(user.m_GuildBankruptcyStartTime + BankruptcyWait());
    GL::Inst().ShowAlertPopup(
        MessageStringType::GuildErrorAbnormalTitle,
        Words(detailMessage, StringUtil::GetBuildTimeString(BankruptcyWait()), StringUtil::GetTextTime(left)));
    return false;
}

std::string BankruptcyRefusal(MessageStringType message)
{
    return Words(message, StringUtil::GetBuildTimeString(BankruptcyWait()));
}
} // namespace HallViews
