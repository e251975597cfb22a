#include "Project/Popup/Guild/GuildShrineActivePopup/GuildShrineActivePopup.h"

#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/BuildingViews.h"
#include "Project/Popup/Screen.h"

using namespace HallViews;
using Type = GLEnum::GuildBuildingActiveType;
using enum Message;

namespace
{
constexpr int LIMIT_MAX_BUY = 30;

double DiscountFor(int64_t days)
{
    double rate = 0;
    for (const auto& [period, discount] : GuildTable().m_BuildingPeriodDiscountDict)
        if (period <= days)
            rate = discount;
    return rate;
}
} // namespace

void GuildShrineActivePopup::Show(const Ptr<GuildBuildingData>& statue, Type type)
{
    const Ptr<MyGuildData>& guild = Guilds().MyGuild();
    const Ptr<BuildingLevelData> placed = guild ? guild->GetGuildBuildLevelData(statue->m_BuildingType) : nullptr;
    if (!guild || (type != Type::Active && !placed))
        return;
    const Ref<GuildShrineActivePopup> popup = PopupMgr().ShowPopup<GuildShrineActivePopup>();
    popup->m_GuildBuildingData = statue;
    popup->m_MyGuildData = guild;
    popup->m_ActiveType = type;
}

void GuildShrineActivePopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonGuildBuildingProfileUI>("ProfileUI")->SetData(m_GuildBuildingData);
    view.SetText("ItemNameLabel", Words(GuildShrineActiveName, m_GuildBuildingData->Name()));
    view.SetText("ExtensionLabel", BuysDays() ? GuildShrineExtensionExtension : GuildShrineActiveExtension);
    view.OnTap("CountMaxBtn", HANDLER(OnCountMaxBtnClick));
    view.OnTap("OK", HANDLER(OnBuyOKBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    m_Choice = view.Get<CountChoiceUI>("Choice");
    m_Choice->m_OnChange = HANDLER(ShowCount);
    m_Choice->m_CutsOff = true;
    m_Choice->SetRange(1, MaxBuyCount(), BuysDays() ? 1 : CurShrine());
    MiniFramePopupBase::InitScripts();
}

void GuildShrineActivePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(
        m_ActiveType == Type::Active
            ? LocalStringMgr().GetPopupTitle(GLEnum::PopupType::GuildShrineActivePopup)
            : Words(BuysDays() ? Caption::GuildShrineSetPeriod : Caption::GuildShrineChangeCount));
    CloseWithGuild(*this);
    // Another officer may change the number of shrines, and with it the price.
    Guilds().MyGuildBuildingUpdateCallBack.Add({this, [this] { ShowCount(m_Choice->Count()); }});
}

int GuildShrineActivePopup::CurShrine() const
{
    const int type = m_GuildBuildingData->m_BuildingType;
    const auto placed = m_ActiveType == Type::Active ? nullptr : m_MyGuildData->GetGuildBuildLevelData(type);
    return placed ? placed->m_BuildingCount : 0;
}

int GuildShrineActivePopup::ShrineLimit() const
{
    return std::min(m_MyGuildData->m_ShrineCount, GuildTable().m_ShrineBuildingMaxCount);
}

int64_t GuildShrineActivePopup::MaxBuyCount() const
{
    return BuysDays() ? LIMIT_MAX_BUY : ShrineLimit();
}

// If BuysDays(), `count` is a number of days. Otherwise, it is a number of shrines.
Costs GuildShrineActivePopup::CostsFor(int64_t count) const
{
    const Ptr<GuildBuildingData::UsingData>& day = m_GuildBuildingData->m_UsingDataInfo;
    const Ptr<GuildBuildingData::LevelData> place = m_GuildBuildingData->GetLevelData(1);
    if (BuysDays())
        return day ? CostsOf(*m_MyGuildData, *day, CostOrder::GoldLast, CurShrine() * count, 1 - DiscountFor(count))
                   : Costs();
    return place ? CostsOf(*m_MyGuildData, *place, CostOrder::GoldLast, std::max<int64_t>(count - CurShrine(), 0))
                 : Costs();
}

void GuildShrineActivePopup::ShowCount(int64_t count)
{
    const View view = m_PopupPanelObj;
    view.SetText("ShrineLabel", ShrineCountText(BuysDays() ? CurShrine() : count, ShrineLimit()));
    view.Show("DiscountLabel", BuysDays());
    view.SetText("DiscountLabel", StringUtil::GetPercentString(DiscountFor(count), 2, false, false) + " " +
                                      DisplayText(Caption::GuildShrineDiscount));
    view.Get<CostRowUI>("Costs")->SetData(CostsFor(count));
}

void GuildShrineActivePopup::OnCountMaxBtnClick()
{
    int64_t count = MaxBuyCount();
    while (count > 1 && !CanPay(CostsFor(count)))
        --count;
    m_Choice->SetCount(count);
}

void GuildShrineActivePopup::OnBuyOKBtnClick()
{
    const int count = int(m_Choice->Count());
    const auto title = BuysDays() ? GuildShrineSetPeriodConfirmTitle : GuildShrineActiveConfirmTitle;
    const auto question = BuysDays() ? GuildShrineSetPeriodConfirmMessage : GuildShrineActiveConfirmMessage;
    if (m_ActiveType == Type::ShrineCountChange && count == CurShrine())
        GL::Inst().ShowAlertPopup(GuildShrineResetSameTitle, GuildShrineResetSameMessage);
    else if (BuysDays() && ShrineLimit() < CurShrine())
        GL::Inst().ShowAlertPopup(GuildBuildingErrorTitle, GuildBuildingErrorExceedShrine);
    else if (!m_Choice->IsInRange() || !CanPay(CostsFor(count)))
        GL::Inst().ShowAlertPopup(title, GuildBuildingErrorLackResource);
    else
        Confirm(title, Words(question, m_GuildBuildingData->Name(), count), {this, [this, count] { Buy(count); }});
}

void GuildShrineActivePopup::Buy(int count)
{
    const int type = m_GuildBuildingData->m_BuildingType;
    if (m_ActiveType == Type::Active)
        return StartConstruction(type, count, HANDLER(OnBought));
    if (BuysDays())
    {
        using Result = GuildShrinePeriodSetCBData;
        return HttpNetMgr().GuildShrinePeriodSet(
            type, count,
            WorksReply(&Result::ChangeResCode, HANDLER(OnBought),
                       {{Result::CHANGE_FAIL_AUTH, GuildBuildingErrorAuth},
                        {Result::CHANGE_FAIL_BUILDING, GuildBuildingErrorNoTarget},
                        {Result::CHANGE_FAIL_ALREADY, GuildBuildingErrorAlreadyActive},
                        {Result::CHANGE_FAIL_RESOURCE, GuildBuildingErrorLackResource},
                        {Result::CHANGE_FAIL_EXPIRED, GuildBuildingErrorExpired},
                        {Result::CHANGE_FAIL_LIMIT, GuildBuildingErrorExceedShrine}}));
    }
    using Result = GuildShrineCountChangeCBData;
    HttpNetMgr().GuildShrineCountChange(type, count,
                                        WorksReply(&Result::ChangeResCode, HANDLER(OnBought),
                                                   {{Result::CHANGE_FAIL_AUTH, GuildBuildingErrorAuth},
                                                    {Result::CHANGE_FAIL_BUILDING, GuildBuildingErrorNoTarget},
                                                    {Result::CHANGE_FAIL_RESOURCE, GuildBuildingErrorLackResource},
                                                    {Result::CHANGE_FAIL_LIMIT, GuildBuildingErrorExceedShrine}}));
}

void GuildShrineActivePopup::OnBought()
{
    Guilds().MyGuildBuildingUpdateCallBack.Raise();
    ClosePopup();
}
