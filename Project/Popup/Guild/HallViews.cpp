#include "Project/Popup/Guild/HallViews.h"

#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Screen.h"

namespace HallViews
{
namespace
{
TimeSpan BankruptcyWait()
{
    return TimeManager::GetTimeSpan(GuildTable().m_BankruptcyGuildJoinInterval);
}
} // namespace

void CloseWithGuild(PopupBase& popup)
{
    const auto closeIfGone = [&popup]
    {
        if (!Guilds().HasJoinedGuild())
            popup.ClosePopup();
    };
    Guilds().MyGuildDataChangeCallBack.Add({&popup, closeIfGone});
}

bool CheckBankruptcyWait(Message detailMessage)
{
    const UserInfoData& user = User();
    if (user.GuildBankruptcyProgressValue() >= 1)
        return true;
    const TimeSpan left = TimeMgr().GetRemainTime(user.m_GuildBankruptcyStartTime + BankruptcyWait());
    GL::Inst().ShowAlertPopup(
        Message::GuildErrorAbnormalTitle,
        Words(detailMessage, StringUtil::GetBuildTimeString(BankruptcyWait()), StringUtil::TimeInWords(left)));
    return false;
}

std::string BankruptcyRefusal(Message message)
{
    return Words(message, StringUtil::GetBuildTimeString(BankruptcyWait()));
}
} // namespace HallViews
