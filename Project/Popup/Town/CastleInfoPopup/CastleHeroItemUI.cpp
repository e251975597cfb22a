#include "Project/Popup/Town/CastleInfoPopup/CastleHeroItemUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Button.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/Buildings/HeroPosts.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_INFO = 999'999;
// The width of the portrait and the buttons. The rest of the row shows numbers.
constexpr float BESIDE_FIGURES = 360;
constexpr Vec2 FIGURE_SIZE{206, 29};
constexpr float SLATE_PADDING = 12;

void ShowFigure(const View& cell, const HeroPosts::Figure& figure, int64_t countMax)
{
    using enum GLEnum::PopupIconType;
    const double value = figure.value;
    cell.SetText("TitleLabel", figure.title);
    cell.Show("CountLabel", !figure.isGap);
    cell.Show("Gap", figure.isGap);
    if (!figure.isGap)
        return cell.SetText("CountLabel", StringUtil::GetCountString(countMax, ToLong(std::floor(value))));

    const std::string percent = Format("{0:0.00}%", std::abs(value) * 100);
    cell.SetSprite("Gap", SNConst::GetPopupIconSpriteName(value > 0 ? Up : value < 0 ? Down : Stay));
    cell.SetText("Gap", value > 0   ? StringUtil::Colored(CLConst::TEXT_RED_COLOR, percent)
                        : value < 0 ? StringUtil::Colored(CLConst::TEXT_BLUE_COLOR, percent)
                                    : "");
}
} // namespace

void ShowLordFigures(const View& slate, float width, const TerritoryHeroData& hero, bool isMilitary, int64_t countMax)
{
    const auto figures = HeroPosts::LordFigures(hero, isMilitary, !CurrTerritory()->IsLordHero(hero));
    const float room = width - 2 * SLATE_PADDING;
    const size_t columns = room >= 3 * FIGURE_SIZE.x ? 3 : 2;
    slate.SetText("PageTitle", isMilitary ? Caption::CastleMilTitle : Caption::CastleResTitle);
    slate.Repeat(
        "Figure", figures.size(), {room / float(columns), -FIGURE_SIZE.y},
        [&](View cell, size_t index) { ShowFigure(cell, figures[index], countMax); }, columns);
}

// ---- Showing heroes and appointing the governor

void CastleHeroItemUI::FindObjects()
{
    RecyclerRow::FindObjects();
    const View view = Node();
    const bool isShrine = CurrTerritory()->IsShrine();
    view.SetText("HireBtn", isShrine ? Caption::CanLordHire : Caption::CanHeadHire);
    view.SetText("HiringMark", isShrine ? Caption::IsLordHiring : Caption::IsHeadHiring);
    view.On(ButtonTrigger::OnClick, "TabUI", HANDLER(OnTabBtnClick));
    view.OnTap("HireBtn", HANDLER(OnHireBtnClick));
    view.OnTap("UnableBtn", {this, TellHeroIsBusy});
    view.OnTap("ArmyUnitBtn", {this, [this] { ShowUnitsOf(m_Data); }});
}

void CastleHeroItemUI::SetUIData()
{
    const View view = Node();
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(m_Data);
    view.Show("TabUI", bool(m_Data));
    view.Show("ButtonUI", bool(m_Data));
    if (!m_Data)
        return;
    view.SetSprite("SectionMark", SNConst::GetArmMarkSpriteName(m_Data->m_ArmSectionType));
    ShowLordFigures(view.At("TabUI"), m_StretchXWidth - BESIDE_FIGURES, *m_Data, *m_ShowsMilitary, COUNT_MAX_INFO);
    UpdateTimeData();
}

void CastleHeroItemUI::UpdateTimeData()
{
    const TerritoryData& holding = *CurrTerritory();
    const bool isLord = holding.IsLordHero(*m_Data);
    const bool isWaiting = !isLord && holding.LordHeroRemainingSeconds() > 0;
    const bool isOpen = !isLord && !isWaiting;

    const View view = View(Node()).At("ButtonUI");
    view.Show("HiringMark", isLord);
    view.Show("ArmyUnitBtn", isLord);
    view.Show("WaitingBtn", isWaiting);
    view.Show("HireBtn", isOpen && !HasDuty(holding, *m_Data));
    view.Show("UnableBtn", isOpen && HasDuty(holding, *m_Data));
    if (isWaiting)
        view.Get<CountdownUI>("TimeLabel")->Until(holding.m_LordHeroUpdateTime, HANDLER(UpdateTimeData));
}

void CastleHeroItemUI::OnTabBtnClick()
{
    *m_ShowsMilitary = !*m_ShowsMilitary;
    SetUIData();
    m_TabChangeCallBack.CallIfAlive();
}

void CastleHeroItemUI::OnHireBtnClick()
{
    using Result = HireLordHeroCBData;
    HttpNetMgr().HireLordHero(
        m_Data->m_HiredID,
        Reply(&Result::HireLordResCode)
            .Then([onHired = m_CompletedHireLordHeroCallback] { onHired.CallIfAlive(); })
            .Alert(Result::HIRELORD_FAIL_TIME, HiringLordWaitingTitle, HiringLordWaitingMessage)
            .Alert(Result::HIRELORD_FAIL_ALREADYLORD, AlreadyHiredHeroTitle, CantLordOrDeployedHeroMessage)
            .Invalid({Result::HIRELORD_FAIL_INVALIDHERO}, HoldingSwitch::LeaveLostShrine));
}

// ---- Showing and changing the governor's greeting

void CastleLordHeroItemUI::FindObjects()
{
    CastleHeroItemUI::FindObjects();
    if (!CurrTerritory()->IsShrine())
        for (const char* button : {"ChangeBtn", "GreetingUI"})
            View(Node()).OnTap(button, HANDLER(OnChangeBtnClick));
}

void CastleLordHeroItemUI::SetUIData()
{
    CastleHeroItemUI::SetUIData();
    const std::string& greeting = CurrTerritory()->m_LordHeroGreeting;
    const View view = Node();
    view.Show("ChangeBtn", m_Data && !CurrTerritory()->IsShrine());
    view.Show("GreetingUI", bool(m_Data));
    if (m_Data)
        view.SetText("GreetingUI", greeting.empty() ? m_Data->Greeting() : Literal(greeting));
}

void CastleLordHeroItemUI::OnChangeBtnClick()
{
    const ManageInfoData& tuning = Tuning();
    const Ref<InputWithTipPopup> input = PopupMgr().ShowPopup<InputWithTipPopup>();
    input->SetPopupTitle(Words(Caption::ChangeGreetingMessage));
    input->SetTipText(Words(GreetingTip));
    input->SetMessageText(Words(GreetingMessage, tuning.m_MinCharHeroGreeting, tuning.m_MaxCharHeroGreeting));
    input->SetInputTitle(Words(GreetingTitle));
    input->SetMinCharCount(tuning.m_MinCharHeroGreeting);
    input->SetMaxCharCount(tuning.m_MaxCharHeroGreeting);
    input->SetFilterText(tuning.ChatFilterText());
    input->SetAllowEmpty(true);
    input->SetSender(HANDLER(ChangeGreeting), [] { return CurrTerritory()->m_LordHeroGreeting; });
}

void CastleLordHeroItemUI::ChangeGreeting(const std::string& greeting)
{
    if (greeting != CurrTerritory()->m_LordHeroGreeting)
        ConfirmIf(greeting.empty(), LordHeroGreetingResetTitle, LordHeroGreetingResetMessage,
                  {this, [this, greeting] { SendGreeting(greeting); }});
}

void CastleLordHeroItemUI::SendGreeting(const std::string& greeting)
{
    using Result = ChangeLordHeroGreetingCBData;
    HttpNetMgr().ChangeLordHeroGreeting(
        greeting, Reply(&Result::ChangeResCode)
                      .Then(HANDLER(SetUIData))
                      .Invalid({Result::CHANGE_FAIL_INVALID})
                      .Alert(Result::CHANGE_FAIL_INVALIDINPUT, InvalidInputTitle, InvalidInputMessage));
}
