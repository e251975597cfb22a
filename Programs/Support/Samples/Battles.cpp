#include "Programs/Support/Samples.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Mail/UserMessageData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Battles/BattleLogPopup/BattleLogPopup.h"

namespace
{
void ShowLog()
{
    Samples::Show<BattleLogPopup>().m_BattleLogInfoData = DM::Inst().BattleLogInfoData();
}

// Loads the log of the newest battle in which the player attacked. The log has the same ID as the battle report.
void ReadNewestBattle()
{
    for (const Ptr<UserMessageData>& mail : User().GetUserMessageDataList())
        if (mail->m_MessageType == GLEnum::MessageType::AttackSelf)
            return HttpNetMgr().MessageBattleLogInfo(mail->m_MessageID, 0, GLEnum::BattleResultType::Win,
                                                     Reply().Then(ShowLog));
}

const Samples::List BATTLES({
    {"Popup/BattleLogPopup",
     []
     {
         HttpNetMgr().MessageList(0, GLEnum::MessageGroupType::Normal, GLEnum::NormalMessageType::All,
                                  Reply().Then(ReadNewestBattle));
     },
     "veteran"},
});
} // namespace
