#include "Project/Data/UserInfoData.h"
#include "Engine/Core/Text.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Event/LoginEventData.h"
#include "Project/Data/GLEnum/QuestEndType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Global/Reply.h"
#include "Project/Network/Http/Protocol/Session.h"

using namespace GLEnum;

namespace
{
// The popup that offers the shop's coffee packages has this many rows. If the shop has fewer packages, the popup
// doesn't open.
constexpr size_t COFFEE_ROW_COUNT = 9;

// The last frame in which the player did something that may count for a quest.
struct LastDeed
{
    int64_t frame = 0;
};

bool IsOnAMap()
{
    using enum SceneType;
    const SceneType scene = CurrSceneType();
    return scene == TerritoryScene || scene == KingdomScene || scene == WorldScene || scene == ShrineScene ||
           scene == ArmyBaseScene;
}

// Coffee packages are offered only to players who have signed in on enough days. The language file says how many days.
bool HasComeOftenEnoughForCoffee(const LoginEventData& attendance)
{
    const std::optional<int> start = Text::ParseInt(LocalStringMgr().GetButtonString(Caption::CoffeeADStart));
    return start && attendance.TotalLoginCount >= *start;
}

// Loads the event table again, since a new week of events may have begun while the game was running.
void RenewEvents()
{
    const auto renew = [](const Ptr<CommonCBData>& hashes)
    {
        if (hashes->ResCode == CommonCBData::SUCCESS)
            HttpNetMgr().EventCodeData({}, false);
    };
    HttpNetMgr().CodeDataHashList(renew);
}
} // namespace

// ---- Asking the server about quests, mail and marches

void UserInfoData::CheckQuestEndCondition(QuestEndType endType) const
{
    CheckQuestEndCondition(std::vector{endType});
}

void UserInfoData::CheckQuestEndCondition(const std::vector<QuestEndType>& endTypes) const
{
    for (const Ptr<UserQuestData>& quest : GetUserQuestList(QuestProgressType::Ordered, false))
        for (const QuestEndType endType : endTypes)
            if (quest->MissionData()->HasEndCondition(endType))
                return RequestQuestCount();
}

void UserInfoData::RequestQuestCount() const
{
    const int64_t frame = App().Time().Frame();
    App().Single<LastDeed>().frame = frame;
    if (std::exchange(m_IsQuestCountUpdating, true))
        return;
    const auto onReply = [user = shared_from_this(), frame]
    {
        user->m_IsQuestCountUpdating = false;
        // The counts may lack what the player has done since this request was sent.
        if (App().Single<LastDeed>().frame > frame)
            user->RequestQuestCount();
    };
    HttpNetMgr().QuestCount(onReply);
}

void UserInfoData::UpdateQuestCount()
{
    HttpNetMgr().QuestCount({});
}

void UserInfoData::UpdateMessageCount()
{
    HttpNetMgr().MessageCount({});
}

void UserInfoData::KingdomActionDataUpdate()
{
    HttpNetMgr().KingdomActionList({});
}

void UserInfoData::CheckQeustReset()
{
    if (User().m_InitData && !IsAtTheTitle() && Config().IsReloadQuestData())
        HttpNetMgr().QuestList(Reply().Then(UpdateQuestCount).Unasked({nullptr, CheckQeustReset, "CheckQeustReset"}));
}

// ---- Daily attendance rewards

void UserInfoData::CheckDailyAttendance(bool isMustShow) const
{
    if (m_RollBookPopup || !IsOnAMap())
        return;
    if (!isMustShow && !TimeManager::DateDayDiffByServerDate(m_LoginRewardTime, TimeMgr().ServerTime()))
        return;
    const auto take = [user = shared_from_this(), isMustShow](const LoginEventInfoCBData& result)
    {
        if (user.get() == DM::Inst().UserInfoData().Get())
            EditUser().TakeAttendance(result, isMustShow);
    };
    Reply<LoginEventInfoCBData> reply;
    reply.Then(take);
    // Without `isMustShow`, the player hasn't asked for the attendance book. So a failure isn't shown, and the request
    // is sent again later.
    if (!isMustShow)
        reply.Unasked({nullptr, [] { User().CheckDailyAttendance(false); }, "CheckDailyAttendance"});
    HttpNetMgr().LoginEventInfo(reply);
}

void UserInfoData::TakeAttendance(const LoginEventInfoCBData& result, bool isMustShow)
{
    const bool isRewarded = result.InfoResCode == LoginEventInfoCBData::LOGIN_EVENT_REWARD;
    m_LoginRewardTime = result.LoginEventData->LoginRewardTime;
    if (!isMustShow)
        m_IsShowCoffeeAD = false;
    // Each of these two conditions is true only on a new day.
    if (!isMustShow || isRewarded)
    {
        m_CanShowCoffeeAD = HasComeOftenEnoughForCoffee(*result.LoginEventData);
        RenewEvents();
        // The gift of the day comes by mail, so ask for the number of mails. Ask even if `isRewarded` is false, since
        // the reply that told of the gift may have been lost.
        UpdateMessageCount();
        // The player may donate to the guild again each day, so load the guild's new state.
        if (Guilds().HasJoinedGuild())
            GuildData::ReadMyGuild();
    }
    if ((isMustShow || isRewarded) && !m_RollBookPopup)
        LordNews::Inst().AttendanceBook.Raise(result.LoginEventData, m_CanShowCoffeeAD);
}

// ---- Shop offers

void UserInfoData::CheckCoffeeADPopup() const
{
    if (!m_CanShowCoffeeAD || m_IsShowCoffeeAD || !Config().IsCoffeeLastCheckOver())
        return;
    const Ptr<TerritoryData> holding = CurrTerritoryData();
    std::vector<LordNews::CoffeeOfferRow> rows;
    bool isAnyOnSale = false;
    for (const Ptr<ShopItemData>& package : DM::Inst().GetShopItemList(ShopItemType::CoffeePackage))
    {
        isAnyOnSale |= !holding || !holding->IsHideItem(package->m_ID);
        if (const Ptr<ShopItemCashData> product = package->GetShopItemCashData())
            rows.push_back({product->Name(), product->ItemBtnName()});
    }
    if (!isAnyOnSale || rows.size() < COFFEE_ROW_COUNT)
        return;
    m_IsShowCoffeeAD = true;
    LordNews::Inst().CoffeeOffer.Raise(rows);
}

void UserInfoData::CheckSubscriptionItem() const
{
    const Ptr<TerritoryData> holding = CurrTerritoryData();
    const Ptr<ItemUsingData> subscription = holding ? holding->GetItemUsingData(ShopItemType::EveryDayDia) : nullptr;
    const Ptr<ShopItemData> item = DM::Inst().GetShopItemData(ShopItemType::EveryDayDia);
    if (!subscription || !item)
        return;
    const TimeSpan left = TimeManager::GetTimeSpan(subscription->RemainingSeconds());
    if (left.TotalDays() >= Tuning().m_ShopItemSubscRemindingDay)
        return;
    using enum Message;
    const LocalStringManager& texts = LocalStringMgr();
    LordNews::Inst().SubscriptionEnding.Raise(
        {item, texts.GetMessageString(ExtendSubscriptionTitle), texts.GetMessageString(ExtendSubscriptionMainMsg),
         texts.GetMessageString(ExtendSubscriptionSubMsg),
         texts.GetMessageString(ExtendSubscriptionInfoMsg, StringUtil::TimeInWords(left)),
         texts.GetMessageString(ExtendSubscriptionShopLink, item->m_ID)});
}
