#include "Project/Popup/Growth/HeroTrainingPopup/HeroTrainingPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Global/CLConst.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Common/Items/ItemCountChangeInfo.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;
using StringUtil::GetCountString;

namespace
{
constexpr int64_t COUNT_MAX_GOLD = 999'999'999, COUNT_MAX_CARD = 999;
constexpr float DURATION_EFFECT = 0.8f, DURATION_EFFECT_GAB = 0.5f;
constexpr int CARD_PACKS[] = {1, 5, 10, 50, 100, 200, 300, 400, 500};

// The alerts that tell the player why no card can be used: title and message for each `DrillPlan::LIMIT_CAUSE`.
constexpr std::pair<Message, Message> LIMITS[] = {{LackHeroDrillTitle, LackHeroDrillMessage},
                                                  {CantActionLackGoldTitle, CantActionLackGoldMessage},
                                                  {LackItemTitle, LackItemMessage},
                                                  {HeroMaxLevelTitle, HeroMaxLevelMessage}};

void ShowChange(View row, int64_t countMax, int64_t before, int64_t after)
{
    row.SetText("BeforeLabel", GetCountString(countMax, before));
    const std::string count = GetCountString(countMax, after);
    row.SetText("AfterLabel", after < 0 ? StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, count) : count);
}

// Shows the skills that the drill has unlocked, once `bar` is full or the player has closed the popup.
Routine TellNewSkills(RoutineHandle bar, Hero hero, int beforeLevel)
{
    co_await Until(bar);
    co_await Seconds(0.1f);
    CurrTerritory()->SklllNotifyMgr().CheckHeroNewSkill(hero, beforeLevel);
}
} // namespace

void HeroTrainingPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.OnTap("MinBtn", {this, [this] { SetDrillCount(1); }});
    view.OnTap("MaxBtn", {this, [this] { SetDrillCount(m_Limit.cards); }});
    view.OnTap("DrillOK", HANDLER(HeroDrill));
    view.OnTap("DrillCancel", HANDLER(ClosePopup));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(ResetHeroUnitData));
    ResetDrillData();
    MiniFramePopupBase::InitScripts();
}

void HeroTrainingPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroTrainingPopup));
}

void HeroTrainingPopup::ResetHeroUnitData()
{
    const Hero hero = CurrTerritory()->GetHeroData(m_HeroUnitData->m_HiredID);
    if (!hero)
        return ClosePopup();
    m_HeroUnitData = hero;
    if (!m_CanAction)
        return;
    // Keep the number of cards that the player has chosen, since this also runs after small changes, such as the end of
    // a boost.
    const int count = m_CardCount;
    ResetDrillData();
    SetDrillCount(count);
}

void HeroTrainingPopup::ResetDrillData()
{
    const View view = m_PopupPanelObj;
    m_CanAction = true;
    m_Limit = DrillPlan::LimitFor(*m_HeroUnitData, *CurrTerritory());
    ShowPortrait(view, "Portrait", m_HeroUnitData);
    view.SetText("Level/NameLabel", NameOfHero(m_HeroUnitData));
    ShowExperience(view.At("ExpBar"), *m_HeroUnitData, COUNT_MAX_EXP_DRILL);
    view.Show("InfoLabel", false);
    view.Show("SubInfo", true);
    SetCardUI();
    SetDrillCount(1);
}

void HeroTrainingPopup::SetCardUI()
{
    const View view = m_PopupPanelObj;
    const auto count = std::ranges::count_if(CARD_PACKS, [this](int pack) { return pack <= m_Limit.cards; });
    view.Repeat("Pack", size_t(count), {104, 0},
                [this](View cell, size_t index)
                {
                    const int pack = CARD_PACKS[index];
                    cell.SetSprite("ProfileSprite", SNConst::GetHeroDrillCardCountIconSpriteName(pack));
                    cell.SetText("NameLabel", Format("+{0}", pack));
                    // A count of 1 is only the start value, so "+10" changes it to 10, not to 11.
                    cell.OnTap("", {this, [this, pack]
                                    { SetDrillCount(m_CardCount == 1 && pack > 1 ? pack : m_CardCount + pack); }});
                });
    view.Get<ScrollView>("ItemPanel")->SetAmount(1);
}

// One card is shown even when none can be spent.
void HeroTrainingPopup::SetDrillCount(int count)
{
    if (!m_CanAction)
        return;
    m_CardCount = std::max(1, std::min(count, m_Limit.cards));
    const DrillPlan plan(*m_HeroUnitData, m_CardCount);
    const TerritoryData& holding = *CurrTerritory();
    const int64_t gold = holding.UICount(Stock::Gold), cards = holding.UICount(Stock::HeroDrill);

    const View view = m_PopupPanelObj;
    ShowChange(view.At("Level"), COUNT_MAX_CARD, m_HeroUnitData->m_Level, plan.level);
    ShowChange(view.At("Gold"), COUNT_MAX_GOLD, gold, gold - plan.gold);
    ShowChange(view.At("Card"), COUNT_MAX_CARD, cards, cards - m_CardCount);
    view.SetText("CountLabel", Format("x {0}", m_CardCount));
    view.Show("ItemsTitle", !plan.items.empty());
    view.Repeat("Item", plan.items.size(), {196, 0},
                [&](View row, size_t index)
                {
                    const auto [itemID, used] = plan.items[index];
                    const int stored = holding.GetTerritoryStorageItemCount(itemID);
                    row.Get<ItemCountChangeInfo>()->Set(itemID, stored, stored - used);
                });
}

void HeroTrainingPopup::HeroDrill()
{
    if (!m_CanAction)
        return;
    const Handler<> close = HANDLER(ClosePopup);
    if (m_Limit.cards < 1)
    {
        const auto [title, message] = LIMITS[int(m_Limit.cause)];
        return GL::Inst().ShowAlertPopup(title, message, HANDLER(ClosePopup));
    }

    m_CanAction = false;
    const TerritoryHeroData& hero = *m_HeroUnitData;
    const auto show = [this, level = hero.m_Level, exp = hero.m_ExpPoint, plan = DrillPlan(hero, m_CardCount)]
    { StartRoutine(this, ShowDrill(level, exp, m_CardCount, plan)); };
    using Result = HeroDrillCBData;
    HttpNetMgr().HeroDrill(
        hero.m_HiredID, m_CardCount,
        Reply(&Result::DrillResCode)
            .Then({this, show})
            .Alert(Result::HERODRILL_ALREADYLORD, CantUnhireLordHeroTitle, CantUnhireLordHeroMessage, close)
            .Invalid({Result::HERODRILL_INVALIDHERO}, close)
            .Alert(Result::HERODRILL_MAXLEVEL, HeroMaxLevelTitle, HeroMaxLevelMessage, close)
            .Alert(Result::HERODRILL_RESCOUNT, CantActionLackGoldTitle, CantActionLackGoldMessage, close)
            .Alert(Result::HERODRILL_CARDCOUNT, LackHeroDrillTitle, LackHeroDrillMessage, close)
            .Alert(Result::HERODRILL_LACK_ITEM, LackItemTitle, LackItemMessage, close)
            // The server may have used the cards although its reply was lost. So select only 1 card for the next try.
            .Failed(HANDLER(ResetDrillData)));
}

Routine HeroTrainingPopup::ShowDrill(int beforeLevel, int64_t beforeExp, int cards, DrillPlan plan)
{
    const View view = m_PopupPanelObj;
    view.Show("InfoLabel", true);
    view.Show("SubInfo", false);
    using enum GLEnum::QuestRewardType;
    for (float delay = 0;
         const CommonRewardBase& expense : {CommonRewardBase(HeroDrillCard, -cards), {Gold, -plan.gold}})
        FlyReward(expense, view["InfoLabel"]->WorldPosition(), 150, {1.2f, 1.44f}, DURATION_EFFECT,
                  std::exchange(delay, DURATION_EFFECT_GAB));

    const RoutineHandle bar =
        StartRoutine(this, UpdateExpLevelUp(view.At("ExpBar"), view.At("Portrait"), m_HeroUnitData, beforeLevel,
                                            beforeExp, plan.gainedExp, COUNT_MAX_EXP_DRILL));
    StartRoutine(nullptr, TellNewSkills(bar, m_HeroUnitData, beforeLevel));
    co_await Until(bar);
    ResetDrillData();
}
