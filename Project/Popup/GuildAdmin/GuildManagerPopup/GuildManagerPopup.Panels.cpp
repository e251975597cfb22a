#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Network/Http/Protocol/GuildWorks.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/PopupCommonIconTextUI.h"
#include "Project/Popup/Common/PopupCommonItemUIBase.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Icon = GLEnum::PopupIconType;
using Right = GLEnum::GuildAuthorityType;
using Status = GLEnum::GuildDiplomacyStatus;
using Step = GLEnum::GuildDiplomacyReqType;

namespace
{
constexpr Vec2 CHECK_STEP{376, -54};

struct RightItem
{
    Right right;
    Icon icon;
    Caption caption;
};

constexpr RightItem RIGHTS[] = {{Right::Manager, Icon::Admin, Caption::GuildAppointManager},
                                {Right::Building, Icon::BuildingManagement, Caption::GuildAppointBuilding},
                                {Right::Diplomacy, Icon::DiplomaticManagement, Caption::GuildAppointDiplomacy},
                                {Right::Personnel, Icon::HRManagement, Caption::GuildAppointPersonnel}};

// A diplomatic message. It can be sent only to guilds that have the relation `relation` to the player's guild.
struct Offer
{
    Status relation;
    Step step;
    Icon icon;
    Caption caption;
};

constexpr Offer OFFERS[] = {
    {Status::None, Step::AskAlliance, Icon::Alliance, Caption::GuildAskAlliance},
    {Status::None, Step::DemandPeace, Icon::DemandPeace, Caption::GuildDemandPeace},
    {Status::None, Step::DeclarationWar, Icon::War, Caption::GuildDeclarationWar},
    {Status::None, Step::Dependency, Icon::Dependency, Caption::GuildDependency},
    {Status::Alliance, Step::RenounceAnAlliance, Icon::RenounceAnAlliance, Caption::GuildRenounceAnAlliance},
    {Status::Peace, Step::CancelPeaceTreaty, Icon::CancelPeace, Caption::GuildCancelPeaceTreaty},
    {Status::War, Step::Armistice, Icon::Armistice, Caption::GuildArmistice},
    {Status::Master, Step::RequestIndependence, Icon::Independence, Caption::GuildRequestIndependence}};

struct RelationLine
{
    Status relation;
    Icon icon;
    Caption caption;
};

constexpr RelationLine RELATION_LINES[] = {{Status::Alliance, Icon::Alliance, Caption::GuildActionDiplomacyAlliance},
                                           {Status::Peace, Icon::DemandPeace, Caption::GuildActionDiplomacyPeace},
                                           {Status::War, Icon::War, Caption::GuildActionDiplomacyWar},
                                           {Status::Master, Icon::Dependency, Caption::GuildActionDiplomacyDependency}};

// Shows the other guild's mark before its name.
void ShowGuildLine(const Ref<SceneObject>& place, const GuildBaseData& guild)
{
    constexpr float MAX_WIDTH = 430;
    const Ref<PopupCommonIconTextUI> line = PopupCommonItemUIBase::SetIconTextUI(
        place, Icon::None, Words(Caption::GuildActionDiplomacyStart, Literal(guild.m_GuildName)));
    line->m_UIAtlas = GL::Inst().LoadResMgrGuildMarkAtlas();
    line->m_IconName = GuildTable().GetGuildMarkSpriteName(guild.m_GuildMarkID);
    line->m_MaxWidth = MAX_WIDTH;
    line->UpdateUIData();
}

void ShowCheck(View item, Icon icon, Caption caption, bool isTicked, Handler<> onTap)
{
    AdminViews::ShowIcon(item, "Icon", icon);
    item.SetText("Label", caption);
    item.Show("Tick", isTicked);
    item.OnTap("", std::move(onTap));
}
} // namespace

// ---- Opening or closing the guild to new members

void GuildManagerPopup::ShowJoinSwitch()
{
    const View view = Page()["GuildJoinUI"];
    view.Show("", true);
    view.Show("UnlockCheck/Tick", m_MyGuildData->m_JoinFlag);
    view.Show("LockCheck/Tick", !m_MyGuildData->m_JoinFlag);
    view.OnTap("UnlockCheck", {this, [this] { OfferJoinChange(true); }});
    view.OnTap("LockCheck", {this, [this] { OfferJoinChange(false); }});
}

void GuildManagerPopup::OfferJoinChange(bool isOpen)
{
    using Result = GuildChangeJoinCBData;
    if (isOpen == m_MyGuildData->m_JoinFlag)
        return;
    const auto send = [=, this]
    {
        HttpNetMgr().GuildChangeJoin(isOpen, Reply(&Result::ChangeResCode)
                                                 .Then(HANDLER(ShowJoinSwitch))
                                                 .Invalid({Result::CHANGE_FAIL_INVALIDGUILD}, GuildData::ReadMyGuild));
    };
    Confirm(GuildJoinTitle, isOpen ? GuildJoinConfirmStart : GuildJoinConfirmStop, {this, send});
}

// ---- Appointing an officer

void GuildManagerPopup::SetUpAppointment()
{
    const Ptr<MemberData> member = Guilds().GetGuildMemberData(m_MemberID);
    if (!member)
    {
        ClosePopup();
        return TellInvalidTarget(GuildData::ReadMyGuild);
    }
    const View page = Page();
    for (const char* block : {"SelectTitle", "InputUI", "Checks", "AppointButtons"})
        page.Show(block, true);
    page.Get<PopupCommonGuildMarkUI>("InfoTitle/Mark")->SetData(m_MyGuildData);
    page.SetText("SelectTitle", Caption::GuildAppointInfoTitle);
    const Ref<TextInput> input = page.Get<TextInput>("TextInput");
    input->SetLimit(GuildTable().m_MaxCharAuthorityName);
    input->SetValue(member->IsAuthority() ? member->AuthorityName() : "");

    const bool mayDismiss =
        member->IsAuthority() && (m_MyGuildData->IsGuildMaster() || !member->IsAllowAccess(Right::Manager));
    page.Show("DismissBtn", mayDismiss);
    if (!mayDismiss)
        page["AppointBtn"]->SetX(0);
    page.OnTap("DismissBtn", HANDLER(OnDismissClick));
    page.OnTap("AppointBtn", HANDLER(OnAppointClick));
    m_Rights = member->m_AuthorityID;
    ShowRights();
}

void GuildManagerPopup::ShowRights()
{
    const auto fill = [&](View item, size_t index)
    {
        const auto& [right, icon, caption] = RIGHTS[index];
        const int bit = 1 << int(right);
        const bool isBlocked = right == Right::Manager && !m_MyGuildData->IsGuildMaster();
        const auto toggle = [=, this]
        {
            if (isBlocked)
                return GL::Inst().ShowAlertPopup(GuildAuthorityAppoint, GuildAuthorityAppointManagerCheck);
            m_Rights ^= bit;
            item.Show("Tick", m_Rights & bit);
        };
        ShowCheck(item, icon, caption, m_Rights & bit, {this, toggle});
        item.Show("Box", !isBlocked);
        item.Show("BlockSprite", isBlocked);
    };
    Page().Repeat("CheckItem", std::size(RIGHTS), CHECK_STEP, fill, 2);
}

void GuildManagerPopup::OnAppointClick()
{
    const GuildCodeData& table = GuildTable();
    const Ptr<MemberData> member = Guilds().GetGuildMemberData(m_MemberID);
    const std::string name = Text::Trim(Page().Get<TextInput>("TextInput")->Value());
    if (name.empty())
        return GL::Inst().ShowAlertPopup(GuildAuthorityAppointTitle, GuildCantAuthorityAppointInputName);
    if (Text::Length(name) < table.m_MinCharAuthorityName || Text::Length(name) > table.m_MaxCharAuthorityName)
        return GL::Inst().ShowAlertPopup(InvalidInputTitle,
                                         Words(InputCharLengthMessage, std::string(DisplayText(GuildAuthorityAppoint)),
                                               table.m_MinCharAuthorityName, table.m_MaxCharAuthorityName));
    if (m_Rights == 0)
        return GL::Inst().ShowAlertPopup(GuildAuthorityAppointTitle, GuildCantAuthorityAppointChoice);
    if (member && m_Rights == member->m_AuthorityID && name == member->AuthorityName())
        return GL::Inst().ShowAlertPopup(GuildAuthorityAppointTitle, GuildCantAuthorityAppointNoChange);

    using Result = GuildAuthorityAppointCBData;
    HttpNetMgr().GuildAuthorityAppoint(
        m_MemberID, m_Rights, name,
        Reply(&Result::AppointResCode)
            .Alert(Result::APPOINT_SUCCESS, GuildAuthorityAppointTitle, GuildAuthorityAppointMessage,
                   HANDLER(ClosePopup))
            .Alert(Result::APPOINT_FAIL_INVALIDDATA, InvalidInputFilterTitle, InvalidInputFilterMessage)
            .Alert(Result::APPOINT_FAIL_INVALIDGUILD, GuildAuthorityAppointTitle, InvalidTargetMessage,
                   GuildData::ReadMyGuild)
            .Alert(Result::APPOINT_FAIL_INVALIDMEMBER, GuildAuthorityAppointTitle, GuildCantAuthorityAppointNoMember,
                   HANDLER(OnMemberGone)));
}

void GuildManagerPopup::OnDismissClick()
{
    using Result = GuildAuthorityDismissCBData;
    const auto send = [this]
    {
        HttpNetMgr().GuildAuthorityDismiss(m_MemberID,
                                           Reply(&Result::DismissResCode)
                                               .Alert(Result::DISMISS_SUCCESS, GuildAuthorityDismissTitle,
                                                      GuildAuthorityDismissMessage, HANDLER(ClosePopup))
                                               .Alert(Result::DISMISS_FAIL_INVALIDGUILD, GuildAuthorityDismissTitle,
                                                      InvalidTargetMessage, GuildData::ReadMyGuild)
                                               .Alert(Result::DISMISS_FAIL_INVALIDMEMBER, GuildAuthorityDismissTitle,
                                                      GuildCantAuthorityDismissNoMember, HANDLER(OnMemberGone)));
    };
    Confirm(GuildAuthorityDismissTitle, GuildAuthorityDismissConfirm, {this, send});
}

void GuildManagerPopup::OnMemberGone()
{
    GuildData::ReadMyGuild();
    ClosePopup();
}

// ---- Diplomacy messages to another guild

void GuildManagerPopup::SetUpDiplomacy()
{
    const View page = Page();
    for (const char* block : {"Relation", "SelectTitle", "Checks", "SendButtons"})
        page.Show(block, true);
    if (m_Relation == Status::None)
        page.SetText("Tip", Caption::GuildActionDiplomacyTipNone);
    page.Get<PopupCommonGuildMarkUI>("MyMark")->SetData(m_MyGuildData);
    page.Get<PopupCommonGuildMarkUI>("OtherMark")->SetData(m_OtherGuild);
    ShowGuildLine(page["GuildLine"], *m_OtherGuild);
    if (m_Relation == Status::None)
        page["GuildLine"]->SetY(page["MyMark"]->Position().y);
    for (const auto& [relation, icon, caption] : RELATION_LINES)
        if (relation == m_Relation)
            PopupCommonItemUIBase::SetIconTextUI(page["RelationLine"], icon,
                                                 Words(caption, TimeMgr().DateString(m_RelationTime)));
    page.SetText("SelectTitle", Caption::GuildDiplomacyMessage);
    page.OnTap("SendBtn", HANDLER(OnSendClick));

    // If there is a relation, the only possible message is the one that ends it, so it is already ticked.
    if (const Offer* only = std::ranges::find(OFFERS, m_Relation, &Offer::relation);
        only != std::end(OFFERS) && m_Relation != Status::None)
        m_DiplomacyReq = only->step;
    ShowMessages();
}

void GuildManagerPopup::ShowMessages()
{
    std::vector<Offer> offers;
    std::ranges::copy_if(OFFERS, std::back_inserter(offers),
                         [&](const Offer& offer) { return offer.relation == m_Relation; });
    const auto fill = [&](View item, size_t index)
    {
        const Offer& offer = offers[index];
        const auto toggle = [this, step = offer.step]
        {
            m_DiplomacyReq = m_DiplomacyReq == step ? Step::None : step;
            ShowMessages();
        };
        ShowCheck(item, offer.icon, offer.caption, offer.step == m_DiplomacyReq, {this, toggle});
    };
    Page().Repeat("CheckItem", offers.size(), CHECK_STEP, fill, 2);
    Page().Get<Widget>("Checks")->SetHeight(int(float((offers.size() + 1) / 2) * -CHECK_STEP.y));
}

void GuildManagerPopup::OnSendClick()
{
    if (m_DiplomacyReq == Step::None)
        return GL::Inst().ShowAlertPopup(GuildDiplomacyTitle, GuildDiplomacyChoiceMsg);
    const Ref<GuildActionPopup> card = PopupMgr().ShowPopup<GuildActionPopup>();
    card->m_GuildDiplomacyRequest = m_DiplomacyReq;
    card->m_FromGuildData = m_MyGuildData;
    card->m_ToGuildData = m_OtherGuild;
    card->m_PopupCloseCallBack = OnYes({this, [this, step = m_DiplomacyReq] { SendDiplomacy(step); }});
}

void GuildManagerPopup::SendDiplomacy(Step type)
{
    const Handler<> close = HANDLER(ClosePopup);
    const auto onSent = [this, type]
    {
        GL::Inst().ShowInstantMessage(GuildDiplomacySuccess);
        // A war also involves the allies of both sides, so read the guild again.
        if (type == Step::DeclarationWar)
            GuildData::ReadMyGuild();
        ClosePopup();
    };
    if (type <= Step::Dependency)
    {
        using Result = GuildDiplomacyRequestCBData;
        return HttpNetMgr().GuildDiplomacyRequest(
            m_OtherGuild->m_GuildID, type,
            Reply(&Result::RequestResCode)
                .Then({this, onSent})
                .Failed(close)
                .Alert(Result::REQUEST_FAIL_INVALIDGUILD, GuildDiplomacyTitle, GuildInvalidGuild, close)
                .Alert(Result::REQUEST_FAIL_COOLDOWN, GuildDiplomacyTitle, GuildDiplomacyFailCollDown, close)
                .Alert(Result::REQUEST_FAIL_AUTHORIZED, GuildDiplomacyTitle, GuildDiplomacyFailAuthorized, close)
                .Alert(Result::REQUEST_FAIL_ALREADY, GuildDiplomacyTitle, GuildDiplomacyFailAlready, close)
                .Alert(Result::REQUEST_FAIL_DONE, GuildDiplomacyTitle, GuildDiplomacyFailDone, close)
                .Alert(Result::REQUEST_FAIL_OTHER_SLAVE, GuildDiplomacyTitle, GuildDiplomacyFailOtherSlave, close)
                .Alert(Result::REQUEST_FAIL_SLAVE, GuildDiplomacyTitle, GuildDiplomacyFailSlave, close)
                .Alert(Result::REQUEST_FAIL_BANKRUPTCY, GuildDiplomacyTitle, GuildDiplomacyFailOtherBankruptcy, close)
                .Alert(Result::REQUEST_FAIL_MYGUILDBANKRUPTCY, GuildDiplomacyTitle, GuildDiplomacyFailBankruptcy,
                       close));
    }
    using Result = GuildDiplomacyDeleteCBData;
    HttpNetMgr().GuildDiplomacyDelete(
        m_OtherGuild->m_GuildID, type,
        Reply(&Result::DeleteResCode)
            .Then({this, onSent})
            .Failed(close)
            .Alert(Result::DELETE_FAIL_INVALID, GuildDiplomacyTitle, GuildInvalidDiplomacy, close)
            .Alert(Result::DELETE_FAIL_COOLDOWN, GuildDiplomacyTitle, GuildDiplomacyFailCollDown, close)
            .Alert(Result::DELETE_FAIL_AUTHORIZED, GuildDiplomacyTitle, GuildDiplomacyFailAuthorized, close)
            .Alert(Result::DELETE_FAIL_CHOICE, GuildDiplomacyTitle, GuildDiplomacyChoiceWait, close));
}
