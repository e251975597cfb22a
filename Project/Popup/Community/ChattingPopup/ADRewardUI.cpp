#include "Project/Popup/Community/ChattingPopup/ADRewardUI.h"

#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/ConfigData.h"
#include "Project/Global/Managers/Adverts/IGoogleADManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t COUNT_MAX_AD_REWARD = 99'999;
} // namespace

bool ADRewardUI::IsOffered()
{
    return GoogleADMgr().CanReward();
}

void ADRewardUI::OnCreate()
{
    const View view(Node());
    view.OnTap("RecvBtn", HANDLER(AskForOffer));
    view.OnTap("WaitBtn", HANDLER(OnWaitBtnClick));
    User().ADTimeUpdateCallBack.Add(HANDLER(UpdateADUIData));
    UpdateADUIData();
}

void ADRewardUI::UpdateADUIData()
{
    const View view(Node());
    const int64_t seconds = User().ADTimeRemainingSeconds();
    view.Show("RecvBtn", seconds <= 0);
    view.Show("WaitBtn", seconds > 0);
    view.Get<CountdownUI>("TimeLabel")->Until(TimeMgr().GetCompleteDateTime(seconds), HANDLER(UpdateADUIData));
}

void ADRewardUI::OnWaitBtnClick()
{
    if (m_IsADWaitNext)
        return AskForOffer();
    const std::string time = StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(User().ADTimeRemainingSeconds()));
    GL::Inst().ShowAlertPopup(WaitRewardADTitle, Words(WaitRewardADMessage, time));
}

void ADRewardUI::AskForOffer()
{
    using Result = AdvertisementRewardInfoCBData;
    const auto refused = [this]
    {
        m_IsADWaitNext = false;
        Config().ShowADReward.Set(true);
    };
    HttpNetMgr().AdvertisementRewardInfo(
        Reply(&Result::RewardResCode)
            .Then(HANDLER(ShowOffer))
            .Alert(Result::REWARD_FAIL_COOLTIME, FailShowADVideoTitle, FailShowADVideoMessage, {this, refused}));
}

void ADRewardUI::ShowOffer()
{
    Config().ShowADReward.Set(true);
    const GLEnum::QuestRewardType type = User().m_ADRewardData->m_RewardType;
    const std::string count = StringUtil::GetCountString(COUNT_MAX_AD_REWARD, User().m_ADRewardData->RewardCount());
    const SpriteMessageData line(SNConst::GetQuestRewardIconSpriteName(type),
                                 SNConst::GetQuestRewardIconSpriteScale(type),
                                 Words(ShowADVideoMessage, StringUtil::GetRewardTypeString(type), count));
    GL::Inst().ShowTipConfirmPopup(ShowADVideoTitle, ShowADVideoTip, {line}, HANDLER(OnAnswer));
}

// The reward of a watched video is claimed even if the chat has been closed meanwhile.
void ADRewardUI::OnAnswer(bool isOK)
{
    m_IsADWaitNext = !isOK;
    if (isOK)
        GoogleADMgr().ShowRewardVideoAd([] { Claim(); });
}

void ADRewardUI::Claim()
{
    using Result = AdvertisementRewardReceiveCBData;
    HttpNetMgr().AdvertisementRewardReceive(
        Reply(&Result::ReceiveResCode)
            .Then([] { UserInfoData::UpdateMessageCount(); })
            .Alert(Result::RECEIVE_FAIL_INVALID, AlreadyRewardADTitle, AlreadyRewardADMessage));
}
