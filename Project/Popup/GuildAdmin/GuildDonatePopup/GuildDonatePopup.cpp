#include "Project/Popup/GuildAdmin/GuildDonatePopup/GuildDonatePopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Network/Http/Protocol/GuildAdmin.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Guild/HallViews.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildManagerPopup/GuildManagerPopup.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Resource = GLEnum::GuildResourceType;

namespace
{
constexpr int64_t MAX_DAILYDONATION_COUNT = 9'999'999;
constexpr int64_t MAX_BUTTON_COUNT = 99'999;
constexpr int64_t MAX_CONFIRM_COUNT = 999'999'999;
constexpr int64_t COUNT_MAX_RES = 99'999'999;
constexpr int64_t UNLIMITED = std::numeric_limits<int64_t>::max();
constexpr float ROW_STEP = 54;

int64_t HoldingOf(Resource type)
{
    const UserInfoData& lord = User();
    switch (type)
    {
    case Resource::Diamond: return lord.m_DiamondCount;
    case Resource::Gold: return lord.CurrTerritoryData()->UICount(Stock::Gold);
    case Resource::Water: return lord.m_WaterCount;
    case Resource::Fire: return lord.m_FireCount;
    case Resource::Light: return lord.m_LightCount;
    case Resource::Wind: return lord.m_WindCount;
    case Resource::Earth: return lord.m_EarthCount;
    default: return 0;
    }
}

// If the daily limit is reached and the resource is lacking too, the alert names the limit, since more of the resource
// wouldn't help.
void TellWhyBlocked(Resource type, int64_t byDailyLimit, int64_t byVIPPoints)
{
    if (byVIPPoints <= 0)
        GuildManagerPopup::Show(GLEnum::GuildActionType::DonateInfo);
    else
        GL::Inst().ShowAlertPopup(AdminViews::NameOfResource(type),
                                  byDailyLimit <= 0 ? GuildCantDonateDayOver : GuildCantDonateResource);
}

void ConfirmGift(Message question, Resource type, int64_t count, Handler<> onYes)
{
    GL::Inst().ShowResourceReqConfirmPopup(
        GuildDonateTitle, Words(question, StringUtil::GuildResourceGetCountString(type, MAX_CONFIRM_COUNT, count)),
        SpriteMessageData(SNConst::GetGuildResourceIconSpriteName(type), 0.5f, ""), OnYes(std::move(onYes)));
}
} // namespace

void GuildDonatePopup::SetCommonFrameUIData()
{
    constexpr auto TYPE = GLEnum::PopupType::GuildDonatePopup;
    m_CommonFrameUI->SetTexts(TYPE);
    m_MyGuildData = Guilds().MyGuild();
    if (!m_MyGuildData)
        return ClosePopup();
    HallViews::CloseWithGuild(*this);
    Guilds().MyGuildDataChangeCallBack.Add(HANDLER(FollowAllowance));
    const View view = View(m_PopupPanelObj)["Gifts"];
    view.SetText("Tip", LocalStringMgr().GetPopupTipString(TYPE, 0));
    view.On(ButtonTrigger::OnClick, "DonateBtn", HANDLER(OnDonationBtnClick));
    SetDonateItemList();
    if (const auto silver = std::ranges::find(m_Rows, Resource::Gold, &Row::type); silver != m_Rows.end())
        silver->count->SetCount(Allowance());
}

int64_t GuildDonatePopup::Allowance() const
{
    return int64_t(m_MyGuildData->m_DailyDonationMaxCount) - m_MyGuildData->m_DailyDonationCount;
}

// Fills the rows again when the allowance has changed, since a new day allows new gifts.
void GuildDonatePopup::FollowAllowance()
{
    if (Allowance() != m_ShownAllowance)
        SetDonateItemList();
}

void GuildDonatePopup::SetDonateItemList()
{
    m_ShownAllowance = Allowance();
    const auto kinds = GuildTable().GetGuildDonationResList();
    const auto fill = [&](View view, size_t index)
    {
        const Resource type = kinds[index]->m_ResourceType;
        const Row row{type, kinds[index]->m_DonationCount, HoldingOf(type), view[""], view.Get<CountChoiceUI>("Count")};
        const int64_t byDailyLimit = std::max<int64_t>(0, m_ShownAllowance) / row.rate;
        const int64_t byVIPPoints = type == Resource::Diamond ? User().AvailableDonateDia() : UNLIMITED;
        const int64_t most = std::min({row.holding, byDailyLimit, byVIPPoints});
        view.SetSprite("Icon", SNConst::GetGuildResourceIconSpriteName(type));
        view.SetText("NameLabel", AdminViews::NameOfResource(type));
        view.Show("Count", most > 0);
        view.Show("LackButton", most <= 0);
        view.OnTap("LackButton", {this, [=] { TellWhyBlocked(type, byDailyLimit, byVIPPoints); }});
        row.count->SetRange(0, most, 0);
        row.count->m_OnChange = {this, [this, index](int64_t count) { OnCountChanged(index, count); }};
        m_Rows.push_back(row);
    };
    m_Rows.clear();
    View(m_PopupPanelObj).Repeat("DonateItemUI", kinds.size(), {0, -ROW_STEP}, fill);
    ShowCounters();
}

void GuildDonatePopup::OnCountChanged(size_t index, int64_t count)
{
    if (count > 0 && index != m_Chosen)
        m_Rows[std::exchange(m_Chosen, index)].count->SetCount(0);
    ShowCounters();
}

void GuildDonatePopup::ShowCounters()
{
    if (m_Rows.empty())
        return;
    for (const Row& row : m_Rows)
        View(row.object).SetText("Left", StringUtil::GetCountString(COUNT_MAX_RES, row.holding - row.count->Count()));

    const View view = m_PopupPanelObj;
    const Row& row = m_Rows[m_Chosen];
    const int64_t count = row.count->Count();
    const int64_t diamonds = User().AvailableDonateDia() - (row.type == Resource::Diamond ? count : 0);
    const double contribution = GuildTable().GetGuildDonateContribution(row.type, count);
    view.SetText("Daily/CountLabel",
                 StringUtil::GetCountString(MAX_DAILYDONATION_COUNT, Allowance() - count * row.rate));
    view.SetText("Diamonds/CountLabel", StringUtil::GetCountString(MAX_DAILYDONATION_COUNT, diamonds));
    view.SetText("Contribution/CountLabel", Format("{0:#,0.#}", std::floor(contribution * 10) / 10));
    view.SetSprite("DonateBtn/Icon", SNConst::GetGuildResourceIconSpriteName(count > 0 ? row.type : Resource::Diamond));
    view.SetText("DonateBtn/PriceLabel", StringUtil::GetCountString(MAX_BUTTON_COUNT, count));
}

void GuildDonatePopup::OnDonationBtnClick()
{
    const int64_t count = m_Rows.empty() ? 0 : m_Rows[m_Chosen].count->Count();
    if (count == 0)
        return GL::Inst().ShowAlertPopup(GuildDonateTitle, GuildDonateInputResource);
    const Resource type = m_Rows[m_Chosen].type;
    const Handler<> donate = {this, [=, this] { Donate(type, count); }};
    const Handler<> askAgain = {this, [=] { ConfirmGift(GuildDonateWithDiaConfirm, type, count, donate); }};
    ConfirmGift(GuildDonateWithResConfirm, type, count, type == Resource::Diamond ? askAgain : donate);
}

void GuildDonatePopup::Donate(Resource type, int64_t count)
{
    using Result = GuildResourceDonationCBData;
    const Handler<> close = HANDLER(ClosePopup);
    const auto onRefused = [close]
    {
        GuildData::ReadMyGuild();
        close();
    };
    HttpNetMgr().GuildResourceDonation(
        {MakePtr<GuildResourceData>(GuildResourceData{type, count})},
        Reply(&Result::DonationResCode)
            .Alert(Result::DONATION_SUCCESS, GuildDonateTitle, GuildDonateSuccess, HANDLER(SetDonateItemList))
            .Alert(Result::DONATION_FAIL_INVALIDDATA, GuildDonateTitle, InvalidTargetMessage, onRefused)
            .Alert(Result::DONATION_FAIL_OVER, GuildDonateTitle, GuildCantDonateDayOver, close)
            .Alert(Result::DONATION_FAIL_RESOURCE, GuildDonateTitle, GuildCantDonateResource, close)
            .Alert(Result::DONATION_FAIL_INVALIDRES, GuildDonateTitle, InvalidTargetMessage, close)
            .Failed(close));
}
