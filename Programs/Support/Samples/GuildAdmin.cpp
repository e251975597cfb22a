#include "Programs/Support/Samples.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"
#include "Project/Popup/GuildAdmin/GuildBlockUserListPopup/GuildBlockUserListPopup.h"
#include "Project/Popup/GuildAdmin/GuildChoicePopup/GuildChoicePopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyPopup/GuildDiplomacyPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyStatePopup/GuildDiplomacyStatePopup.h"
#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"
#include "Project/Popup/GuildAdmin/GuildHistoryPopup/GuildHistoryPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/GuildAdmin/GuildResourcePopup/GuildResourcePopup.h"

using enum GLEnum::GuildActionType;
using Tab = GLEnum::GuildDiplomacyType;

namespace
{
template <class Popup>
void Plain()
{
    Samples::Show<Popup>();
}

template <class Popup>
std::function<void()> Page(GLEnum::GuildActionType page)
{
    return [=] { Samples::Show<Popup>().m_GuildActionType = page; };
}

std::function<void()> DiplomacyTab(Tab tab)
{
    return [=] { Samples::Show<GuildDiplomacyPopup>().SetActiveTab(int(tab)); };
}

void Appointment()
{
    const auto show = []
    {
        for (const Ptr<MemberData>& member : Guilds().GetGuildMemberDataList())
            if (member->IsAuthority() && !member->IsMe())
                return void(GuildManagerPopup::Show(Appoint).m_MemberID = member->m_UserID);
    };
    HttpNetMgr().GuildMemberList(0, Reply().Then(show));
}

void History()
{
    const Ptr<MyGuildData> own = Guilds().MyGuild();
    HttpNetMgr().GuildDiplomacyList(own->m_GuildID, false, Reply().Then([=] { GuildHistoryPopup::Show(own); }));
}

// Returns a function that loads two guilds and their allies, and then calls `show` with them.
std::function<void()> WithSides(void (*show)(const Ptr<GuildAllianceInfo>&))
{
    const auto ask = [=]
    {
        const auto guilds = Guilds().GetGuildListDataList();
        HttpNetMgr().GuildAllianceInfo(guilds.end()[-2]->m_GuildID, guilds.back()->m_GuildID,
                                       Reply().Then([=] { show(Guilds().AllianceInfo()); }));
    };
    return [=] { HttpNetMgr().GuildList(0, Reply().Then(ask)); };
}

void Message(const Ptr<GuildAllianceInfo>& sides)
{
    GuildManagerPopup::ShowDiplomacy(sides->m_SGuildData, GLEnum::GuildDiplomacyStatus::None, {});
}

void Offer(const Ptr<GuildAllianceInfo>& sides)
{
    GuildActionPopup& card = Samples::Show<GuildActionPopup>();
    card.m_GuildDiplomacyRequest = GLEnum::GuildDiplomacyReqType::AskAlliance;
    card.m_FromGuildData = Guilds().MyGuild();
    card.m_ToGuildData = sides->m_SGuildData;
}

void Side(const Ptr<GuildAllianceInfo>& sides)
{
    GuildActionPopup& card = Samples::Show<GuildActionPopup>();
    card.m_ActionType = GuildActionPopup::ActionType::Attack;
    card.m_AllianceInfo = sides;
}

void Choice(const Ptr<GuildAllianceInfo>& sides)
{
    Samples::Show<GuildChoicePopup>().m_AllianceInfo = sides;
}

const Samples::List GUILD_ADMIN({
    {"Popup/GuildManagerPopup", Page<GuildManagerPopup>(Person), "veteran"},
    {"Popup/GuildManagerPopup.Manager", Page<GuildManagerPopup>(Manager), "veteran"},
    {"Popup/GuildManagerPopup.Personnel", Page<GuildManagerPopup>(Personnel), "veteran"},
    {"Popup/GuildManagerPopup.DonateInfo", Page<GuildManagerPopup>(DonateInfo), "veteran"},
    {"Popup/GuildManagerPopup.Appoint", Appointment, "veteran"},
    {"Popup/GuildManagerPopup.Diplomacy", WithSides(Message), "veteran"},
    {"Popup/GuildManagerListPopup", Page<GuildManagerListPopup>(MasterDelegate), "veteran"},
    {"Popup/GuildManagerListPopup.Member", Page<GuildManagerListPopup>(Member), "veteran"},
    {"Popup/GuildManagerListPopup.Requests", Page<GuildManagerListPopup>(JoinRequest), "veteran"},
    {"Popup/GuildManagerListPopup.Marks", Page<GuildManagerListPopup>(MarkBuy), "veteran"},
    {"Popup/GuildDiplomacyPopup", DiplomacyTab(Tab::GuildList), "veteran"},
    {"Popup/GuildDiplomacyPopup.Embassy", DiplomacyTab(Tab::Embassy), "veteran"},
    {"Popup/GuildDiplomacyPopup.Relations", DiplomacyTab(Tab::Diplomacy), "veteran"},
    {"Popup/GuildDiplomacyPopup.Vassals", DiplomacyTab(Tab::Dependency), "veteran"},
    {"Popup/GuildDiplomacyStatePopup", Plain<GuildDiplomacyStatePopup>, "veteran"},
    {"Popup/GuildHistoryPopup", History, "veteran"},
    {"Popup/GuildActionPopup", WithSides(Offer), "veteran"},
    {"Popup/GuildActionPopup.Side", WithSides(Side), "veteran"},
    {"Popup/GuildChoicePopup", WithSides(Choice), "veteran"},
    {"Popup/GuildDonatePopup", Plain<GuildDonatePopup>, "veteran"},
    {"Popup/GuildResourcePopup", Plain<GuildResourcePopup>, "veteran"},
    {"Popup/GuildBlockUserListPopup", Plain<GuildBlockUserListPopup>, "veteran"},
});
} // namespace
