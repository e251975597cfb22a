#include "Project/Popup/Trade/DiplomacyTradeItemUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Lands/LordViews.h"
#include "Project/Popup/Screen.h"

using namespace LordViews;

namespace
{
using Action = DiplomacyTradeItemUI::Action;

constexpr int64_t COUNT_MAX_DIA = 999'999;
constexpr float FADE_SECONDS = 0.2f;
constexpr float MARK_STEP = 40;
constexpr std::pair<const char*, Action> BUTTONS[] = {{"Send", Action::Send},
                                                      {"Receive", Action::Receive},
                                                      {"Immediate", Action::Immediate},
                                                      {"Cancel", Action::Cancel},
                                                      {"QuickSale", Action::QuickSale}};
} // namespace

void DiplomacyTradeItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    for (const auto& [name, action] : BUTTONS)
        view.OnTap(
            name, {this, [this, action, button = view[name]] { m_OnAction(action, m_Data, button->WorldPosition()); }});
    view.Get<CountdownUI>("CoolDown/Bar")->m_OnSecond = {
        this, [button = view.At("Immediate")](int64_t seconds)
        {
            button.SetText("PriceLabel", StringUtil::GetCountString(COUNT_MAX_DIA,
                                                                    UserInfoData::GetDiaCount(WaitKind::ETC, seconds)));
        }};
}

void DiplomacyTradeItemUI::SetUIData()
{
    const NeighborLandData& land = *m_Data;
    const View view = Node();
    ShowLord(view, m_Data, land.m_VIPPoint);
    view.SetText("LandLabel", NameAndAddress(land.LandNameForUI(), land.AddrString()));
    view.SetSprite("KindIcon", land.m_PrimaryTerritoryFlag ? "Icon_Territory_Primary" : "Icon_Territory_Multi");
    view.Show("GoldUpIcon", land.m_ShopItemIncGoldFlag);
    view.Show("AutoTradeIcon", land.m_ShopItemAutoTradeFlag);
    view["AutoTradeIcon"]->SetX(land.m_ShopItemIncGoldFlag ? -MARK_STEP : 0);
    view.SetText("PreferLabel", Titled(Caption::KingdomPrefer, std::to_string(land.m_PreferPoint)));
    const std::string repute = land.ReputationName();
    view.SetText("ReputeLabel", Titled(Caption::KingdomRepute, repute.empty() ? Words(Caption::KingdomEmpty) : repute));
    if (m_GreeterID != land.m_TerritoryID)
        view.Show("Greeting", false);
    ShowTrade();
}

void DiplomacyTradeItemUI::ShowTrade()
{
    const View view = Node();
    const bool isIncoming = bool(m_TerritoryData->GetNeighborTradeData(*m_Data, false));
    const Ptr<TradeData> sent = isIncoming ? nullptr : m_TerritoryData->GetNeighborTradeData(*m_Data, true);
    const bool coolsDown = sent && sent->m_Status == GLEnum::BuildingStatus::Completed;
    const bool waits = sent && !coolsDown;
    const bool isOverdue = waits && sent->ProgressValue() >= 1;
    const bool canSell = waits && ShowWaiting(*sent);
    if (coolsDown)
        ShowCoolDown(*sent);
    if (waits && !isOverdue)
        view.Get<CountdownUI>("Sending/TimeLabel")->Start(sent->m_StartTime, sent->m_ReqTime, HANDLER(ShowTrade));

    view.Show("Standing", !sent);
    view.Show("CoolDown", coolsDown);
    view.Show("Waiting", waits);
    view.Show("Receive", isIncoming);
    view.Show("Send", !isIncoming && !sent);
    view.Show("Immediate", coolsDown);
    view.Show("Sending", waits && !isOverdue);
    view.Show("Cancel", isOverdue && !canSell);
    view.Show("QuickSale", isOverdue && canSell);
}

// Needs no handler for the end of the countdown, since TerritoryData notices the end and asks the server.
void DiplomacyTradeItemUI::ShowCoolDown(const TradeData& sent)
{
    View(Node()).Get<CountdownUI>("CoolDown/Bar")->Start(sent.m_StartTime, sent.m_ReqTime);
}

bool DiplomacyTradeItemUI::ShowWaiting(const TradeData& sent)
{
    const double waited = std::max(0.0, (TimeMgr().ServerTime() - sent.m_StartTime).TotalSeconds());
    const int64_t allHours = int64_t(waited) / 3600, days = allHours / 24, hours = allHours % 24;
    const int64_t interval = Tuning().m_TradeQuickSaleInterval;
    const bool canSell = interval > 0 && waited > double(interval);

    const View view = View(Node()).At("Waiting");
    view.SetText("ElapsedLabel",
                 Titled(Caption::KingdomWaitTime, days > 0 ? Words(Caption::KingdomTradeProcDayHour, days, hours)
                                                           : Words(Caption::KingdomTradeProcHour, hours)));
    view.SetText("AdviceLabel", days >= 7              ? Words(Message::TradeRequestOverOneWeek)
                                : days >= 3            ? Words(Message::TradeRequestOverThreeDays)
                                : days == 0 && canSell ? Words(Message::KingdomTradeCanQuickSale)
                                                       : Words(Caption::KingdomTradeSendWait));
    return canSell;
}

void DiplomacyTradeItemUI::ShowGreetingMessage()
{
    std::string greeting = m_Data->m_LordHeroGreeting;
    if (greeting.empty() && m_Data->m_LordHeroData)
        greeting = m_Data->m_LordHeroData->Greeting();
    if (greeting.empty())
        return;
    View(Node()).SetText("Greeting", LiteralLines(greeting));
    m_GreeterID = m_Data->m_TerritoryID;
    m_Greeting.Stop();
    const float fullness = float(Text::Length(greeting)) / float(std::max(1, Tuning().m_MaxCharHeroGreeting));
    m_Greeting = StartRoutine(Greet(1.5f + 4.5f * fullness));
}

Routine DiplomacyTradeItemUI::Greet(float seconds)
{
    const Ref<SceneObject> bubble = View(Node())["Greeting"];
    bubble->SetActive(true);
    for (const Ref<Tween>& tween : bubble->GetAll<Tween>())
    {
        tween->Rewind();
        tween->PlayForward();
    }
    co_await RealSeconds(seconds);
    bubble->Get<TweenAlpha>()->PlayBackward();
    co_await RealSeconds(FADE_SECONDS);
    bubble->SetActive(false);
}
