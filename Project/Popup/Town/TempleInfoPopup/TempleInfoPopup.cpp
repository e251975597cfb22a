#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"

#include "Engine/Core/Sort.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Social/ISocialManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/CommonSkillSlotUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/BuyItemManager.h"

using namespace HeroViews;
using enum Message;
using GLEnum::TempleUpdateType;
using StringUtil::GetCountString;
using Visitor = Ptr<HeroUnitData>;

namespace
{
constexpr int REQUIRE_CARD_COUNT = 1;
constexpr int HIGH_GRADE = 6;
constexpr int GRADE_TO_BOAST_OF = 5;
constexpr int SKILL_SLOT_COUNT = 4;
constexpr int64_t COUNT_MAX_PROP = 999'999;
constexpr int64_t COUNT_MAX_PURSE = 9999;

bool IsHoldingFull()
{
    return CurrTerritory()->HiredHeroCount() >= CurrTerritory()->HiringHeroMaxCount();
}

// The message that no more heroes can be hired. It recommends studying if a technology can still raise the limit.
DisplayText NoRoomText()
{
    return CurrTerritory()->CanStudyRaise(GLEnum::BuffEffectType::TerritoryHeroMaxCount)
               ? DisplayText(ExceedHiringHeroCountMessage)
               : Words(LordInfoHiringHeroMaxCount, CurrTerritory()->HiringHeroMaxCount());
}

// Whether a hero whom the lord doesn't have may come in exchange for this visitor. Whoever comes has the same grade and
// isn't among the visitors yet.
bool MayBringSomebodyNew(const HeroUnitData& visitor)
{
    constexpr int ALL = std::numeric_limits<int>::max();
    const TerritoryData& holding = *CurrTerritory();
    const auto isNew = [&](const Visitor& hero)
    {
        return hero->m_Grade == visitor.m_Grade && !holding.GetHeroDataByHeroID(hero->m_ID) &&
               std::ranges::count(holding.m_TempleHeroList, hero) == 0;
    };
    return std::ranges::any_of(DM::Inst().GetHeroUnitList(GLEnum::HeroSectionType::Temple, ALL), isNew);
}

int64_t RefreshPrice()
{
    return User().GetDiaCount(WaitKind::Temple, CurrTerritory()->TempleHeroRemainingSeconds());
}

// Returns a function that calls `act` only if the present visitors are still there. They may leave while the player is
// answering a question.
std::function<void()> WhileTheyStay(std::function<void()> act)
{
    return [act = std::move(act), end = User().m_TempleHeroUpdateTime]
    {
        if (TimeMgr().ServerTime() < end)
            act();
    };
}

class TempleHeroItemUI : public RecyclerRow<HeroUnitData>
{
public:
    Handler<Visitor, bool> m_OnHire;
    Handler<Visitor> m_OnChange;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.OnTap("HireBtn", {this, [this] { m_OnHire(m_Data, false); }});
        view.OnTap("CollectBtn", {this, [this] { m_OnHire(m_Data, true); }});
        view.OnTap("ChangeBtn", {this, [this] { m_OnChange(m_Data); }});
        for (int slot = 0; slot < SKILL_SLOT_COUNT; ++slot)
            view.On(ButtonTrigger::OnClick, SlotName(slot), {this, [this, slot] { ShowSkillInfo(slot); }});
    }

    void SetUIData() override
    {
        const HeroUnitData& hero = *m_Data;
        const View view = Node();
        ShowHeroRow(view, m_Data);
        ShowStats(view.At("Stats"), hero.BasicStats(), COUNT_MAX_PROP, true);
        view.Show("NewMark", hero.IsNewHero());
        view.SetText("TraitsLabel",
                     Titled(Caption::ArmUnitType, StringUtil::GetArmSectionName(hero.m_ArmSectionType)) + "    " +
                         Titled(Caption::PreferredPosition, StringUtil::GetPositionName(hero.m_LikePosition)));
        for (int slot = 0; slot < SKILL_SLOT_COUNT; ++slot)
        {
            const View cell = view.At(SlotName(slot));
            const Ptr<HeroSkillData> skill = SkillIn(slot);
            cell.Show("LockSprite", !skill);
            cell.Show("ProfileSprite", bool(skill));
            if (skill)
                ShowSkillIcon(*cell.Get<Sprite>("ProfileSprite"), *skill);
        }

        const bool isOwned = bool(CurrTerritory()->GetHeroDataByHeroID(hero.m_ID));
        const bool onlyCollects = hero.IsNewHero() && IsHoldingFull();
        view.Show("ChangeBtn", isOwned);
        view.Show("HireBtn", !isOwned && !onlyCollects);
        view.Show("CollectBtn", !isOwned && onlyCollects);
        view.SetText("PriceLabel", GetCountString(COUNT_MAX_PROP, Tuning().GetChangeTempleHeroData(hero.m_Grade)));
    }

    static std::string SlotName(int slot) { return Format("Slot{0:00}", slot); }

    Ptr<HeroSkillData> SkillIn(int slot) const
    {
        const auto entry = m_Data->GetBasicSkillDataBySlot(slot, true);
        return entry ? entry->HeroSkillData() : nullptr;
    }

    void ShowSkillInfo(int slot) const
    {
        if (const Ptr<HeroSkillData> skill = SkillIn(slot); skill && skill->m_SkillType != GLEnum::HeroSkillType::None)
            CommonSkillSlotUI::Show(skill, View(Node())[SlotName(slot)]->WorldPosition());
    }
};

void Welcome(const Visitor& hero, bool wasNew, bool isCollected, int64_t hiredLogID)
{
    if (!isCollected)
        App().Single<Analytics>().LogEvent("level_up",
                                           {{"character", hero->m_ID}, {"HeroGrade", hero->m_Grade}, {"level", 1}});
    if (wasNew && hero->m_Grade >= GRADE_TO_BOAST_OF &&
        DM::Inst().FacebookShare(GLEnum::FacebookShareType::HireHero, hero, hiredLogID))
        return;

    using Type = TempleNewHeroPopup::NewHeroType;
    const Ref<TempleNewHeroPopup> popup = PopupMgr().ShowPopup<TempleNewHeroPopup>();
    popup->m_HeroUnitData = hero;
    popup->m_NewHeroType = isCollected ? Type::Collect : Type::Hire;
}
} // namespace

// ---- The list of heroes who can be hired

void TempleInfoPopup::SetCommonFrameUIData()
{
    BuildingInfoPopupBase::SetCommonFrameUIData();
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], NoInfoTempleHeroMessage);
    view.OnTap("UpdateListBtn", HANDLER(OnUpdateListBtnClick));
    view.OnTap("CountPlusBtn", HANDLER(OnCountPlusBtnClick));
    view.Get<CountdownUI>("HireInfoUI/TimeLabel")->m_OnSecond = HANDLER(DrawRefreshPrice);

    const TerritoryData& holding = Holding();
    holding.TempleHeroUpdatedCallBack.Add(HANDLER(ResetTempleHeroListItem));
    const auto redraw = [this]
    {
        // Don't show visitors whose time is over. `Renew` loads the next ones.
        if (Holding().TempleHeroRemainingSeconds() > 0)
            ShowVisitors();
    };
    for (const Event<>* change : {&holding.BuyItemDataCallBack, &holding.HeroDataUpdatedCallBack})
        change->Add({this, redraw});
}

void TempleInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    const bool employs = Tab(tabIndex) == Tab::Employ;
    m_CommonFrameUI->SetActiveTip(!employs);
    View(m_PopupPanelObj).Show("HireInfoUI", employs);
    m_List->Clear();
    if (!employs)
        return;
    if (!Holding().m_TempleHeroList.empty() && Holding().TempleHeroRemainingSeconds() > 0)
        return ResetTempleHeroListItem();
    SetHireInfoUIData();
    FetchVisitors();
}

void TempleInfoPopup::FetchVisitors()
{
    HttpNetMgr().TempleHeroList(Reply().Failed(HANDLER(ClosePopup)));
}

void TempleInfoPopup::ResetTempleHeroListItem()
{
    m_List->Clear();
    ShowVisitors();
}

// Keeps the scroll position if the list is already shown.
void TempleInfoPopup::ShowVisitors()
{
    if (Tab(ActiveTab()) != Tab::Employ)
        return;
    std::vector<Visitor> visitors = Holding().m_TempleHeroList;
    StableSort(visitors, [](const Visitor& a, const Visitor& b) { return a->CompareTo(*b); });
    m_List->Show<TempleHeroItemUI>("HeroItemUI", visitors,
                                   [this](TempleHeroItemUI& row)
                                   {
                                       row.m_OnHire = HANDLER(Hire);
                                       row.m_OnChange = HANDLER(OfferChange);
                                   });
    SetHireInfoUIData();

    const auto renew = [this]
    {
        if (!m_Renewal.IsRunning())
            m_Renewal = StartRoutine(this, Renew());
    };
    View(m_PopupPanelObj).Get<CountdownUI>("HireInfoUI/TimeLabel")->Until(User().m_TempleHeroUpdateTime, {this, renew});
    Holding().TerritoryBuildingStatusChangedCallBack.Raise();
}

// Waits a second before asking for the next visitors, since the server's clock may be slightly behind. If they still
// aren't there, the next pauses are longer.
Routine TempleInfoPopup::Renew()
{
    m_List->Clear();
    m_Patience.OnAnswer(User().m_TempleHeroUpdateTime);
    co_await Until([this] { return m_Patience.MayAsk(User().m_TempleHeroUpdateTime); });
    FollowVisitors();
}

void TempleInfoPopup::FollowVisitors()
{
    if (IsPopupClosed())
        return;
    // Another reply may have brought the next visitors already, or corrected the client's clock.
    if (Holding().TempleHeroRemainingSeconds() > 0)
        return ShowVisitors();
    HttpNetMgr().TempleHeroList(Reply().Unasked(HANDLER(FollowVisitors)).Failed(HANDLER(ClosePopup)));
}

void TempleInfoPopup::SetHireInfoUIData()
{
    const TerritoryData& holding = Holding();
    const View view = View(m_PopupPanelObj).At("HireInfoUI");
    view.SetText("HiredLabel", Words(IsHoldingFull() ? Caption::HiringOver : Caption::Hiring, holding.HiredHeroCount(),
                                     holding.HiringHeroMaxCount()));

    using enum GLEnum::QuestRewardType;
    const int tickets = holding.m_TempleFreeUpdateCount;
    view.SetText(
        "UpdateListBtn/Label",
        Words(Caption::UpdateList, GetCountString(COUNT_MAX_PURSE, tickets > 0 ? tickets : User().m_DiamondCount)));
    view.SetSprite("UpdateListBtn/Icon",
                   SNConst::GetQuestRewardIconSpriteName(tickets > 0 ? TempleFreeUpdate : Diamond));
    DrawRefreshPrice();
}

// While the next visitors are on their way, the button is pale and has no price, since that depends on how long they
// will stay.
void TempleInfoPopup::DrawRefreshPrice() const
{
    const bool canRefresh = Holding().TempleHeroRemainingSeconds() > 0;
    const int64_t price = Holding().m_TempleFreeUpdateCount > 0 ? REQUIRE_CARD_COUNT : RefreshPrice();
    const View button = View(m_PopupPanelObj).At("UpdateListBtn");
    button[""]->SetAlpha(canRefresh ? 1 : 0.5f);
    button.SetText("PriceLabel", canRefresh ? std::to_string(price) : "");
}

// ---- Refreshing the heroes on offer, and raising the limit on heroes

void TempleInfoPopup::OnUpdateListBtnClick()
{
    // The next visitors are on their way.
    if (Holding().TempleHeroRemainingSeconds() <= 0)
        return;
    if (Holding().m_TempleFreeUpdateCount < REQUIRE_CARD_COUNT)
        return ConfirmSkip(HeroListUpdateTitle, HeroListUpdateMessage, WaitKind::Temple,
                           [] { return CurrTerritory()->TempleHeroRemainingSeconds(); },
                           {this, [this](int64_t price) { Refresh(TempleUpdateType::Diamond, price); }});

    const Handler<> useTicket(this, WhileTheyStay(
                                        [this]
                                        {
                                            m_IsFirstFreeUpdate = false;
                                            Refresh(TempleUpdateType::FreeUpdate, REQUIRE_CARD_COUNT);
                                        }));
    if (m_IsFirstFreeUpdate)
        return Confirm(TempleFreeUpdateTitle, Words(TempleFreeUpdateMessage, REQUIRE_CARD_COUNT), useTicket);
    const bool hasGreatVisitor = std::ranges::any_of(Holding().m_TempleHeroList,
                                                     [](const Visitor& hero) { return hero->m_Grade >= HIGH_GRADE; });
    ConfirmIf(hasGreatVisitor, TempleHighGradeHeroTitle, TempleHighGradeHeroMessage, useTicket);
}

void TempleInfoPopup::Refresh(TempleUpdateType type, int64_t price)
{
    const auto showSpending = [=, this]
    {
        const Vec2 button = View(m_PopupPanelObj)["UpdateListBtn"]->WorldPosition();
        if (type == TempleUpdateType::Diamond)
            GL::Inst().ShowDiaConsumeEffect(button, int(price));
        else
            GL::Inst().ShowFreeCardConsumeEffect(button, int(price));
    };
    using Result = UpdateTempleHeroListCBData;
    HttpNetMgr().UpdateTempleHeroList(
        type, Reply(&Result::UpdateListResCode)
                  .Then({this, showSpending})
                  .Failed(HANDLER(FetchVisitors))
                  .Alert(Result::UPDATE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                  .Invalid({Result::UPDATE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
                  .Alert(Result::UPDATE_FAIL_FREECOUNT, LackTempleFreeUpdateTitle, LackTempleFreeUpdateMessage));
}

void TempleInfoPopup::OnCountPlusBtnClick()
{
    const Price price = [] { return CurrTerritory()->CurrHeroMaxPlusDiaCount(); };
    ConfirmPrice(HeroCountPlusConfirmTitle, HeroCountPlusConfirmMessage, price, HANDLER(BuyHiringLine));
}

void TempleInfoPopup::BuyHiringLine(int64_t price)
{
    const Ptr<ShopItemData> line = DM::Inst().GetShopItemData(GLEnum::ShopItemType::HiringHeroLineCount);
    if (!line)
        return TellInvalidTarget();

    const auto onBought = [this, price]
    {
        GL::Inst().ShowDiaConsumeEffect(View(m_PopupPanelObj)["CountPlusBtn"]->WorldPosition(), int(price));
        GL::Inst().ShowInstantMessage(HeroCountPlusSuccessMessage);
        SocialMgr().IncreaseHero(Holding().HiringHeroMaxCount());
        SetHireInfoUIData();
    };
    HttpNetMgr().BuyShopItem(line->m_ID, -1, "", -1, BuyItemManager::BuyShopItemReply().Then({this, onBought}));
}

// ---- Hiring a hero, or exchanging the hero for another

void TempleInfoPopup::Hire(const Visitor& hero, bool onlyCollects)
{
    if (!onlyCollects && IsHoldingFull())
        return GL::Inst().ShowAlertPopup(ExceedHiringHeroCountTitle, NoRoomText());

    using Result = HireTempleHeroCBData;
    const auto welcome = [=, wasNew = hero->IsNewHero()](const Result& result)
    { Welcome(hero, wasNew, onlyCollects, result.HiredLogID); };
    HttpNetMgr().HireTempleHero(
        hero->m_ID, onlyCollects ? Result::COLLECT : Result::HIRE,
        Reply(&Result::HireResCode)
            .Then({this, welcome})
            .Failed(HANDLER(FetchVisitors))
            .Invalid({Result::HIRE_FAIL_INVALIDHERO})
            .Alert(Result::HIRE_FAIL_EXCEEDCOUNT, ExceedHiringHeroCountTitle, NoRoomText())
            .Alert(Result::HIRE_FAIL_ALREADYHIRED, AlreadyHiredHeroTitle, AlreadyHiredHeroMessage)
            .Invalid({Result::HIRE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
}

void TempleInfoPopup::OfferChange(const Visitor& hero)
{
    if (!MayBringSomebodyNew(*hero))
        return GL::Inst().ShowAlertPopup(HeroChangeConfirmTitle, NoNewVisitorMessage);
    const Price price = [hero] { return Tuning().GetChangeTempleHeroData(hero->m_Grade); };
    ConfirmPrice(HeroChangeConfirmTitle, Words(HeroChangeConfirmMessage, GetCountString(price())), price,
                 {this, WhileTheyStay([this, hero] { Change(hero); })});
}

void TempleInfoPopup::Change(const Visitor& hero)
{
    if (!Holding().GetHeroDataByHeroID(hero->m_ID))
        return;
    const auto reload = [this] { HttpNetMgr().TerritoryHeroList(Reply().Then(HANDLER(FetchVisitors))); };
    using Result = ChangeTempleHeroCBData;
    HttpNetMgr().ChangeTempleHero(hero->m_ID,
                                  Reply(&Result::ChangeResCode)
                                      .Failed(HANDLER(FetchVisitors))
                                      .Alert(Result::CHANGE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                      .Invalid({Result::CHANGE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
                                      .Invalid({Result::CHANGE_FAIL_INVALIDHERO}, {this, reload}));
}
