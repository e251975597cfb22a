// Opens the form for messages to customer support, and the list of holdings that an earthquake in the game has moved.
#include "Project/Global/GL.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"
#include "Project/Popup/Trade/CrackLogPopup/CrackLogPopup.h"

namespace
{
// Shows a list of the player's holdings that the last earthquake has moved. The game requests this list by itself, so a
// failure shows no alert. The next visit to a town requests it again.
void TerritoryCrackListCallBack(const Ptr<CommonCBData>& cbData)
{
    if (cbData->ResCode != CommonCBData::SUCCESS)
        return;
    const auto& moved = cbData.As<TerritoryCrackListCBData>()->TerritoryCrackDataList;
    if (!moved.empty())
        PopupMgr().EnqueuePopup<CrackLogPopup>()->m_TerritoryCrackDataList = moved;
}

// Opens the form for a message to customer support. If the server has no support, shows an alert instead. The server
// supplies the text of this alert.
void WriteToSupport(GLEnum::CustomerMessagePopupType type)
{
    if (!ServerCfg().HasCustomerSupport())
        return GL::Inst().ShowAlertPopup(Caption::Login_Customer, Message::CustomerTipMessage);
    PopupMgr().ShowPopup<CustomerMessagePopup>()->m_PopupType = type;
}

void FollowLink(const InAppLink& link)
{
    if (link.screen == InAppLink::Screen::LoginReward)
        User().CheckDailyAttendance(true);
}

const AtLaunch FOLLOW_LINKS([] { GL::Inst().OnScreenAsked.Add(FollowLink); });
} // namespace

void GL::GoCustomerPage()
{
    WriteToSupport(GLEnum::CustomerMessagePopupType::Default);
}

void GL::GoGuestCustomerPage()
{
    WriteToSupport(GLEnum::CustomerMessagePopupType::Guest);
}

void GL::ShowCrackLog()
{
    const UserInfoData& user = User();
    if (!user.IsBeginnerKingdom() && Config().IsNewCrackLog(user.m_KingdomCrackStartTime))
        HttpNetMgr().TerritoryCrackList(TerritoryCrackListCallBack);
}
