#include "Project/Popup/Quests/SpecialQuestPopup/SpecialQuestPopup.h"

#include "Engine/Interface/Tweens.h"
#include "Engine/Interface/Widget.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Data/Quest/QuestStateData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/QuestRewardsUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/QuestActions.h"
#include "Project/Popup/Quests/QuestRow.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

namespace
{
constexpr float STALL_WIDTH = 410;
constexpr float BUTTON_ROOM = 240;
constexpr float RENEWAL_PAUSE = 1;
constexpr size_t MOST_GOODS = 4;
constexpr int64_t MAX_DIA_COUNT = 9999;
constexpr int64_t COUNT_LONG_MAX = 9'999'999'999;

// How many diamonds the player gets with the offer. The number is negative if the offer costs diamonds.
int64_t DiamondsOf(const QuestMissionData& offer)
{
    return offer.HasRewardData(QuestRewardType::Diamond) ? offer.GetRewardData(QuestRewardType::Diamond)->RewardCount()
                                                         : 0;
}

QuestRewardsUI::Rewards GoodsOf(const QuestMissionData& offer)
{
    QuestRewardsUI::Rewards goods = offer.GetCommonRewardDataList();
    std::erase_if(goods, [](const Ptr<CommonRewardBase>& reward)
                  { return reward->m_RewardType == QuestRewardType::Diamond && reward->RewardCount() <= 0; });
    goods.resize(std::min(goods.size(), MOST_GOODS));
    return goods;
}

class SpecialQuestItemUI : public QuestRow
{
    void FindObjects() override
    {
        QuestRow::FindObjects();
        const View view(Node());
        view.Get<Widget>("RewardUI")->SetWidth(int(m_StretchXWidth - BUTTON_ROOM));
        view.OnTap("Accept", {this, [this] { QuestActions::ConfirmAccept(m_Data); }});
        for (const char* button : {"Progress", "Invalid"})
            view.OnTap(button, {this, [] { GL::Inst().ShowLackDiamondConfirmPopup(); }});
        view.OnTap("Reward", HANDLER(OnRewardBtnClick));
    }

    void SetUIData() override
    {
        const View view(Node());
        const QuestMissionData& offer = *m_Data->MissionData();
        m_Data->m_QuestData->UpdateRewardRates(offer);
        view.SetText("TitleLabel", offer.Title());
        view.Get<QuestRewardsUI>("RewardUI")->SetData(GoodsOf(offer), COUNT_LONG_MAX);

        const int64_t diamonds = DiamondsOf(offer);
        for (const char* label : {"Progress/PriceLabel", "Reward/PriceLabel"})
            view.SetText(label, StringUtil::GetCountString(MAX_DIA_COUNT, std::abs(diamonds)));
        view.Show("Reward/PriceLabel", diamonds <= 0);
        view.Show("Reward/Icon", diamonds <= 0);
        view.Show("FreeLabel", diamonds > 0);
        ShowStateButton();
        // Compare the price with the player's current diamonds, since the state of the quest may be out of date.
        if (diamonds < 0 && (m_Data->IsOrdered() || m_Data->IsReward()))
        {
            const bool canPay = User().m_DiamondCount >= -diamonds;
            view.Show("Progress", !canPay);
            view.Show("Reward", canPay);
        }
    }

    void OnRewardBtnClick()
    {
        if (!m_Data->MissionData()->HasConsumeDiamonReward())
            return TakeReward(m_Data);
        std::string goods;
        for (const Ptr<CommonRewardBase>& reward : GoodsOf(*m_Data->MissionData()))
            goods += (goods.empty() ? "" : ", ") + StringUtil::GetRewardDescriptionString(*reward);
        Confirm(Message::TradeShopConfirmTitle, Words(Message::BuyItemConfirmMessage, goods),
                {this, [this, offer = m_Data] { TakeReward(offer); }});
    }

    void ShowRewardEffect() override
    {
        if (const int64_t price = -DiamondsOf(*m_Data->MissionData()); price > 0)
            GL::Inst().ShowDiaConsumeEffect(View(Node())["Reward"]->WorldPosition(), int(price));
        QuestRow::ShowRewardEffect();
    }
};
} // namespace

void SpecialQuestPopup::InitDefaults()
{
    m_TabShiftOffset = STALL_WIDTH;
}

void SpecialQuestPopup::InitScripts()
{
    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"], Message::TradeNoItemMessage);
    view["Peddler"]->Get<TweenPosition>()->m_OnEnd = {this, [view] { view.Show("Speech", true); }};
    view.Get<CountdownUI>("ResetLabel")->m_Wording = [](int64_t seconds)
    { return Words(Message::TradeShopRefreshTime, StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds))); };
    CountToNewGoods();
    ShiftTabbedFramePopupBase::InitScripts();
}

void SpecialQuestPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTabTitles({LocalStringMgr().GetPopupTabTitle(PopupType::SpecialQuestPopup, 0)});
    SetActiveTip(false);
    User().UserQuestListUpdatedCallBack.Add(HANDLER(RefreshQuestListItem));
    User().UserQuestDataUpdatedCallBack.Add(HANDLER(ShowRows));
    User().DiamondCountUpdatedCallBack.Add(HANDLER(ShowRows));
    Guilds().MyGuildDataUpdateCallBack.Add(HANDLER(ShowRows));
    HttpNetMgr().QuestList(Reply().Failed(HANDLER(ClosePopup)));
}

void SpecialQuestPopup::CountToNewGoods()
{
    const auto renew = [this] { StartRoutine(this, Renew()); };
    View(m_PopupPanelObj).Get<CountdownUI>("ResetLabel")->Until(DM::Inst().NextDailyReset(), {this, renew});
}

// Waits a moment first, so that the new day has begun on the server too.
Routine SpecialQuestPopup::Renew()
{
    co_await RealSeconds(RENEWAL_PAUSE);
    CountToNewGoods();
    UserInfoData::CheckQeustReset();
}

void SpecialQuestPopup::RefreshQuestListItem()
{
    m_Offers = User().GetUserMerchantQuestValidList();
    Config().SaveMerchantState(User().GetMerchantQuestState());
    LordNews::Inst().Seen.Raise(LordNews::Novelty::MerchantQuest);
    ShowRows();
}

void SpecialQuestPopup::ShowRows()
{
    if (m_Offers)
        m_List->Show<SpecialQuestItemUI>("QuestItemUI", *m_Offers);
}
