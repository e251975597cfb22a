#include "Project/Popup/Quests/RollBookPopup/RollBookPopup.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Event/EventData.h"
#include "Project/Data/Event/LoginEventData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Session.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Equipment/HeroItemProfilePopup/HeroItemProfilePopup.h"
#include "Project/Popup/Quests/RollBookPopup/NextRollbookItemPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shop/ItemUseResultPopup/ItemUseResultPopup.h"

using namespace GLEnum;
using enum Message;

namespace
{
constexpr size_t ITEM_PER_LINE = 5;
constexpr Vec2 DAY_STEP{92, -92};
constexpr float REWARD_STEP = 100;
constexpr float STAMP_EFFECT_DELAY = 0.5f;

// Waits until the map is at rest, so that the attendance book doesn't interrupt a story that has begun meanwhile.
Routine OpenBook(Ptr<LoginEventData> attendance, bool mayOfferCoffee)
{
    const int64_t lord = User().m_UserID;
    co_await Until(HoldingSwitch::IsMapAtRest);
    const UserInfoData& user = User();
    if (user.m_UserID != lord || user.m_RollBookPopup)
        co_return;
    const Ref<RollBookPopup> book = PopupMgr().ShowPopup<RollBookPopup>();
    book->m_LoginEventData = attendance;
    book->m_OpenCoffeeAD = mayOfferCoffee;
    user.m_RollBookPopup = book;
}

const AtLaunch LISTEN(
    []
    {
        LordNews::Inst().AttendanceBook.Add([](const Ptr<LoginEventData>& attendance, bool mayOfferCoffee)
                                            { StartRoutine(&SceneMgr(), OpenBook(attendance, mayOfferCoffee)); });
    });

// If the table of items lacks this item, its place stays empty.
Ptr<HeroItemData> ShowItem(const View& view, std::string_view path, int itemID, int64_t count)
{
    const Ptr<HeroItemData> item = DM::Inst().GetHeroItemData(itemID);
    const Ref<PopupCommonRewardItemProfileUI> portrait = view.Get<PopupCommonRewardItemProfileUI>(path);
    portrait->SetData(item, count > 1 ? count : 0, false);
    portrait->OnTap([item] { HeroItemProfilePopup::Show(item); });
    return item;
}

// The animations are in the template, and start when their objects are shown.
Routine StampToday(View view, bool hasFirework)
{
    co_await Seconds(STAMP_EFFECT_DELAY);
    SoundMgr().PlayGlobalSound(SoundPlayType::OneShot, GlobalSound::EFM_Sound_02);
    view.Show("Stamping", true);
    view.Show("FireworkEffect", hasFirework);
}

bool IsRowComplete(const LoginEventData& attendance)
{
    return !attendance.DailyRewardList.empty() && attendance.DailyLoginCount == attendance.DailyRewardTotalCount();
}

void AnnounceTomorrow(const LoginEventData& attendance)
{
    const auto gift = DM::Inst().EventData()->GetLoginTotalRewardData(attendance.NextIndex);
    const Ptr<HeroItemData> item = gift ? DM::Inst().GetHeroItemData(gift->m_RewardTarget) : nullptr;
    if (item && item->m_ItemGrade >= ItemGrade::Rare)
        PopupMgr().EnqueuePopup<NextRollbookItemPopup>()->m_HeroItemData = item;
}
} // namespace

bool RollBookPopup::IsGetReward() const
{
    return m_LoginEventData->InfoResCode == LoginEventInfoCBData::LOGIN_EVENT_REWARD;
}

void RollBookPopup::InitScripts()
{
    const View view = Contents();
    view.SetText("TipLabel",
                 TryFormat(LocalStringMgr().GetPopupTipString(PopupType::RollBookPopup, 0), TimeMgr().TimeZoneDiff())
                     .value_or(""));
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    ShowCalendar(view);
    SetContinueRewardUI(view);
    if (IsGetReward())
        StartRoutine(this, StampToday(view, IsRowComplete(*m_LoginEventData)));
    MiniFramePopupBase::InitScripts();
}

void RollBookPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(DisplayText(LoginRewardTitle));
    m_CommonFrameUI->SetActiveCloseBtn(false);
}

void RollBookPopup::ShowCalendar(const View& view)
{
    const LoginEventData& attendance = *m_LoginEventData;
    const auto gifts = DM::Inst().EventData()->GetLoginTotalRewardDataList(attendance.StartIndex);
    const int64_t today = int64_t(attendance.CurrentIndex) - attendance.StartIndex;
    const auto showDay = [&](View cell, size_t day)
    {
        ShowItem(cell, "Profile", gifts[day]->m_RewardTarget, gifts[day]->RewardCount());
        cell.SetText("DayLabel", std::to_string(day + 1));
        cell.Show("StampSprite", int64_t(day) < today);
    };
    view.Repeat("Day", gifts.size(), DAY_STEP, showDay, ITEM_PER_LINE);
    if (today < 0 || today >= std::ssize(gifts))
        return;

    const EventData::LoginTotalRewardData& gift = *gifts[size_t(today)];
    const View mark = view.At("Today");
    mark[""]->SetPosition(view["Day" + std::to_string(today)]->Position());
    mark.Show("", true);
    mark.Show("Stamped", !IsGetReward());
    for (const char* label : {"Stamped/TotalLabel", "Stamping/TotalLabel"})
        mark.SetText(label, std::to_string(attendance.TotalLoginCount));
    if (const Ptr<HeroItemData> item = ShowItem(view, "DescUI/Profile", gift.m_RewardTarget, gift.RewardCount()))
    {
        view.Show("DescUI", true);
        view.SetText("DescLabel", Words(LoginRewardTodayItemMessage, item->Name()));
        for (const char* picture : {"Bounce", "Shadow"})
            mark.SetSprite(picture, item->m_ProfileSpriteName);
    }
}

void RollBookPopup::SetContinueRewardUI(const View& view)
{
    const LoginEventData& attendance = *m_LoginEventData;
    const std::vector<LoginEventData::RewardData>& rewards = attendance.DailyRewardList;
    const int days = attendance.DailyRewardTotalCount();
    const bool isComplete = IsRowComplete(attendance);
    view.SetText("AttendLabel", Words(LoginRewardState, attendance.DailyLoginCount, days));

    const auto showReward = [&](View cell, size_t index)
    {
        cell[""]->SetX((float(index) - float(rewards.size() - 1) / 2) * REWARD_STEP);
        const Ptr<HeroItemData> item =
            ShowItem(cell, "Profile", rewards[index].RewardTarget, rewards[index].RewardCount);
        if (item && index == 0)
            view.SetText("SubLabel",
                         Words(isComplete ? LoginRewardCompMessage : LoginRewardMessage, days, item->Name()));
        if (isComplete)
            AddTween<TweenScale>(cell[""], Vec2{1, 1}, {1.1f, 1.1f},
                                 {.duration = 0.5f, .ease = Ease::InOut, .repeat = Repeat::PingPong});
        if (item && isComplete && IsGetReward())
            ItemUseResultPopup::ShowLoginReward(item, this);
    };
    view.Repeat("RewardItem", rewards.size(), {}, showReward);
}

void RollBookPopup::DestroyPopup()
{
    const UserInfoData& user = User();
    const bool isAtHome = CurrSceneType() == SceneType::TerritoryScene || CurrSceneType() == SceneType::ShrineScene;
    // False if this popup has stayed open past midnight. Then today's attendance book opens next, and the popups below
    // come after that book.
    const bool isOfToday = m_LoginEventData->LoginRewardTime.IsSameDay(TimeMgr().ServerTime());
    if (isOfToday && isAtHome && m_OpenCoffeeAD)
        user.CheckCoffeeADPopup();
    if (isOfToday && isAtHome && IsGetReward())
    {
        AnnounceTomorrow(*m_LoginEventData);
        user.CheckSubscriptionItem();
    }
    MiniFramePopupBase::DestroyPopup();
    user.m_RollBookPopup = nullptr;
    // A new scene checks today's attendance by itself.
    if (SceneMgr().NextSceneType() == SceneType::None)
        user.CheckDailyAttendance(false);
}
