#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"
#include "Project/Popup/GuildAdmin/GuildManagerListPopup/GuildManagerListPopup.h"
#include "Project/Popup/Screen.h"

using enum Caption;
using GLEnum::GuildActionType;
using Icon = GLEnum::PopupIconType;

struct GuildManagerPopup::ButtonData
{
    // Whether the action has serious consequences. Its button is then red.
    bool isGrave;
    Icon icon;
    DisplayText caption;
    Handler<> action;
};

namespace
{
constexpr float POPUP_WIDTH = 820;
constexpr float HEAD_HEIGHT = 88;
constexpr float FOOT_HEIGHT = 36;
constexpr Vec2 PROPERTY_STEP{376, -40};
constexpr Vec2 BUTTON_STEP{376, -72};
constexpr int64_t MAX_BUTTON_COUNT = 99;

struct PageTexts
{
    GuildActionType page;
    Caption title, tip, heading;
};

constexpr PageTexts PAGES[] = {
    {GuildActionType::Person, GuildActionPersonTitle, GuildActionPersonTip, GuildActionPersonInfoTitle},
    {GuildActionType::Manager, GuildActionManagerTitle, GuildActionManagerTip, GuildActionManagerInfoTitle},
    {GuildActionType::Appoint, GuildActionAppointTitle, GuildActionAppointTip, GuildActionAppointInfoTitle},
    {GuildActionType::Personnel, GuildActionPersonnelTitle, GuildActionPersonnelTip, GuildActionPersonnelInfoTitle},
    {GuildActionType::Diplomacy, GuildActionDiplomacyTitle, GuildActionDiplomacyTip, GuildActionDiplomacyInfoTitle},
    {GuildActionType::DonateInfo, GuildActionDonateTitle, GuildActionDonateTip, GuildActionDonateInfoTitle},
};

// For an unknown page the popup shows an empty frame.
PageTexts TextsOf(GuildActionType page)
{
    const PageTexts* texts = std::ranges::find(PAGES, page, &PageTexts::page);
    if (texts != std::end(PAGES))
        return *texts;
    Log::Warning("GuildManagerPopupContentsUI::SetUIData Error!!! Undefined GuildActionType : " + NameOf(page));
    return {page, None, None, None};
}

struct Property
{
    Icon icon;
    Caption caption;
    std::string value;
};

std::string Value(const std::string& text, Message format = Message::GuildActionTextFormatNormal)
{
    return Words(format, text);
}

std::vector<Property> NameAndOffice(const std::string& nickName, const GuildOffice& office)
{
    const std::string title =
        office.IsAuthority() ? Literal(office.AuthorityName()) : DisplayText(Message::GuildActionTextEmpty);
    return {{Icon::LordName, GuildActionTextLordName, Value(Literal(nickName))},
            {Icon::Authority, GuildActionTextAuthority, Value(title)}};
}

std::vector<Property> PropertiesOf(GuildActionType page, const MyGuildData& guild, int64_t memberID)
{
    const Property name{Icon::Guild, GuildActionTextGuildName, Value(Literal(guild.m_GuildName))};
    const Property members{
        Icon::LordName, GuildActionTextMember,
        Words(Message::GuildActionTextFormatMember, guild.m_MemberCount, guild.m_GuildMemberMaxCount)};
    const auto lords = [](int count) { return Value(std::to_string(count), Message::GuildActionTextFormatUserCount); };
    switch (page)
    {
    case GuildActionType::Person:
    {
        std::vector<Property> own = NameAndOffice(User().m_NickName, guild);
        own.push_back({Icon::Date, GuildActionTextJoinDate, Value(TimeMgr().DateString(guild.m_JoinTime))});
        own.push_back({Icon::Contribution, GuildActionTextContribution,
                       Value(StringUtil::GetCountString(ToLong(guild.m_Contribution)))});
        return own;
    }
    case GuildActionType::Manager:
        return {name,
                {Icon::Ranking, GuildActionTextGuildRanking,
                 Value(guild.m_Ranking > 0 ? StringUtil::GetRankText(guild.m_Ranking) : StringUtil::GetNoInfoSimbol())},
                {Icon::TakenShrine, GuildActionTextShrine, Value(std::to_string(guild.m_ShrineCount))},
                members};
    case GuildActionType::Personnel:
        return {name,
                {Icon::JoinReq, GuildActionTextRequestMembert, lords(guild.m_RequestMemberCount)},
                members,
                {Icon::MemberManager, GuildActionTextInactiveMember, lords(guild.m_InactiveMemberCount)}};
    case GuildActionType::Appoint:
        if (const Ptr<MemberData> member = Guilds().GetGuildMemberData(memberID))
            return NameAndOffice(member->m_NickName, *member);
        return {};
    default: return {};
    }
}

// Makes a block high enough for this many cells, two in each line.
void FitBlock(View block, size_t cells, Vec2 step)
{
    block.Show("", cells > 0);
    block.Get<Widget>()->SetHeight(int(float((cells + 1) / 2) * -step.y));
}
} // namespace

GuildManagerPopup& GuildManagerPopup::Show(GuildActionType page)
{
    GuildManagerPopup& popup = *PopupMgr().ShowPopup<GuildManagerPopup>();
    popup.m_GuildActionType = page;
    return popup;
}

void GuildManagerPopup::ShowDiplomacy(Ptr<GuildBaseData> other, GLEnum::GuildDiplomacyStatus status, DateTime since)
{
    GuildManagerPopup& popup = Show(GuildActionType::Diplomacy);
    popup.m_OtherGuild = std::move(other);
    popup.m_Relation = status;
    popup.m_RelationTime = since;
}

void GuildManagerPopup::InitDefaults()
{
    SetPopupSize(POPUP_WIDTH, 0);
}

View GuildManagerPopup::Page() const
{
    return View(m_PopupPanelObj).At("Page");
}

void GuildManagerPopup::SetCommonFrameUIData()
{
    m_MyGuildData = Guilds().MyGuild();
    if (!m_MyGuildData)
        return ClosePopup();

    const PageTexts texts = TextsOf(m_GuildActionType);
    const View page = Page();
    m_CommonFrameUI->SetTitle(DisplayText(texts.title));
    page.SetText("Tip", texts.tip);
    page.SetText("InfoTitle/Heading", texts.heading);
    page.Show("GuildDiaUI", m_GuildActionType == GuildActionType::Manager);
    switch (m_GuildActionType)
    {
    case GuildActionType::Appoint: SetUpAppointment(); break;
    case GuildActionType::Diplomacy: SetUpDiplomacy(); break;
    case GuildActionType::DonateInfo:
        page.Show("DonateInfo", true);
        page.SetText("DonatedLabel", Words(GuildActionDonateDiaCount, User().m_TotalDiaDonationCount));
        break;
    default: break;
    }
    UpdateUIData();
    Guilds().MyGuildDataUpdateCallBack.Add(HANDLER(UpdateUIData));
    HallViews::CloseWithGuild(*this);
}

void GuildManagerPopup::UpdateUIData()
{
    // `MyGuild` is null if the player has left the guild. Then keep the old data until the popup closes.
    if (const Ptr<MyGuildData>& current = Guilds().MyGuild())
        m_MyGuildData = current;
    const View page = Page();
    AdminViews::ShowDiamonds(page, *m_MyGuildData);
    if (m_GuildActionType == GuildActionType::Personnel)
        ShowJoinSwitch();
    ShowProperties();
    ShowButtons();
    page.Get<StackUI>()->Arrange();
    const float height = HEAD_HEIGHT + page.Get<Widget>()->Size().y + FOOT_HEIGHT;
    page[""]->SetY(height / 2 - HEAD_HEIGHT);
    ChangePopupSize(POPUP_WIDTH, height);
}

void GuildManagerPopup::ShowProperties() const
{
    const std::vector<Property> properties = PropertiesOf(m_GuildActionType, *m_MyGuildData, m_MemberID);
    const auto fill = [&](View line, size_t index)
    {
        const Property& property = properties[index];
        AdminViews::ShowIcon(line, "Icon", property.icon);
        line.SetText("Label",
                     LocalStringMgr().GetTitleValueString(std::string(DisplayText(property.caption)), property.value));
    };
    Page().Repeat("Property", properties.size(), PROPERTY_STEP, fill, 2);
    FitBlock(Page()["Properties"], properties.size(), PROPERTY_STEP);
}

std::vector<GuildManagerPopup::ButtonData> GuildManagerPopup::Buttons()
{
    std::vector<ButtonData> buttons;
    const auto add = [&](bool isShown, ButtonData button)
    {
        if (isShown)
            buttons.push_back(std::move(button));
    };
    const auto list = [this](GuildActionType page) -> Handler<> {
        return {this, [page] { GuildManagerListPopup::Show(page); }};
    };
    const MyGuildData& guild = *m_MyGuildData;
    const bool isMaster = guild.IsGuildMaster();
    if (m_GuildActionType == GuildActionType::Person)
    {
        add(true, {true, Icon::Withdrawal, GuildLeave, HANDLER(OnGuildWithdrawalClick)});
        add(true, {false, Icon::Donate, GuildDonate, {this, [] { PopupMgr().ShowPopup<GuildDonatePopup>(); }}});
        add(guild.IsAuthority() && !isMaster,
            {false, Icon::AuthorityResign, GuildAuthorityResign, HANDLER(OnAuthorityResignClick)});
        add(isMaster, {false, Icon::MasterMandate, GuildMasterMandate, list(GuildActionType::MasterDelegate)});
    }
    else if (m_GuildActionType == GuildActionType::Manager)
    {
        add(true, {false, Icon::MarkChange, GuildMarkChange, HANDLER(OnGuildMarkChangeClick)});
        add(true, {false, Icon::Guild, GuildMarkBuy, list(GuildActionType::MarkBuy)});
        add(isMaster, {true, Icon::Dismantling, GuildDismantling, HANDLER(OnGuildDismantlingClick)});
        add(true, {false, Icon::NameChange, GuildNameChange, HANDLER(OnGuildNameChangeClick)});
        add(isMaster, {true, Icon::Bankruptcy, GuildBankruptcy, HANDLER(OnGuildBankruptcyClick)});
    }
    else if (m_GuildActionType == GuildActionType::Personnel)
    {
        const std::string hitlist = DisplayText(GuildBlockUser) + "(" +
                                    StringUtil::GetCountString(MAX_BUTTON_COUNT, guild.GetBlockUserCount()) + "/" +
                                    StringUtil::GetCountString(MAX_BUTTON_COUNT, guild.GetBlockUserMaxCount()) + ")";
        add(true, {false, Icon::MemberManager, GuildMemberManager, list(GuildActionType::Member)});
        add(true, {false, Icon::JoinReq, GuildJoinReq, list(GuildActionType::JoinRequest)});
        add(true, {false, Icon::Info, GuildInfo, HANDLER(OnInfoChangeClick)});
        add(guild.GetBlockUserMaxCount() >= 1, {true, Icon::BlockUser, hitlist, HANDLER(OnBlockUserRegisterClick)});
    }
    return buttons;
}

void GuildManagerPopup::ShowButtons()
{
    const std::vector<ButtonData> buttons = Buttons();
    const auto fill = [&](View cell, size_t index)
    {
        const ButtonData& data = buttons[index];
        cell.Show(data.isGrave ? "Grave" : "Plain", true);
        const View button = cell[data.isGrave ? "Grave" : "Plain"];
        AdminViews::ShowIcon(button, "Icon", data.icon);
        button.SetText("Label", data.caption);
        button.OnTap("", data.action);
    };
    Page().Repeat("ButtonItem", buttons.size(), BUTTON_STEP, fill, 2);
    FitBlock(Page()["Buttons"], buttons.size(), BUTTON_STEP);
}

void GuildManagerPopup::DestroyPopup()
{
    Report(m_GuildJoinChangeCallBack, m_IsChanged);
    MiniFramePopupBase::DestroyPopup();
}
