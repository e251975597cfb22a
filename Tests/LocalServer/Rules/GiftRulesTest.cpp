#include "LocalServer/Turn.h"
#include "Project/Data/Common/CommonRewardBase.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Tests/Support/GameTables.h"
#include "Tests/Support/ServerTest.h"

using testing::ElementsAre;

namespace
{
class GiftRulesTest : public ServerTest
{
protected:
    GiftRulesTest() { LogInAsGuest(); }

    // The counts of the gifts in the player's mail.
    std::vector<int64_t> Gifts()
    {
        std::vector<int64_t> counts;
        Server().WithLord(
            [&](const LocalServer::Seat& seat)
            {
                for (const auto& [id, mail] : seat.realm.Mailboxes[seat.lord.ID].Mails)
                    for (const LocalServer::Reward& gift : mail.Gifts)
                        counts.push_back(gift.RewardCount);
            });
        return counts;
    }
};
} // namespace

TEST_F(GiftRulesTest, AShareIsRewardedOnce)
{
    LoadGameTables({CodeTable::ManageInfo});
    const auto boast = DM::Inst().ManageData()->GetFacebookBoastData(GLEnum::FacebookShareType::CreateGuild, -1);
    const auto claim = [&](int boastID, int64_t guildID)
    { return ASK(FBBoastRewardReceive(boastID, guildID, callBack)).As<FBBoastRewardReceiveCBData>()->ReceiveResCode; };
    EXPECT_EQ(claim(-5, 7), FBBoastRewardReceiveCBData::RECEIVE_FAIL_INVALID);
    EXPECT_EQ(claim(boast->m_FBBoastID, 7), FBBoastRewardReceiveCBData::RECEIVE_SUCCESS);
    EXPECT_EQ(claim(boast->m_FBBoastID, 8), FBBoastRewardReceiveCBData::RECEIVE_FAIL_ALREADY);
    EXPECT_THAT(Gifts(), ElementsAre(boast->RewardCount()));
}

TEST_F(GiftRulesTest, AnAdvertGivesWhatWasOfferedAndThenMustWait)
{
    const auto offer = [&]
    { return ASK(AdvertisementRewardInfo(callBack)).As<AdvertisementRewardInfoCBData>()->RewardResCode; };
    const auto claim = [&]
    { return ASK(AdvertisementRewardReceive(callBack)).As<AdvertisementRewardReceiveCBData>()->ReceiveResCode; };
    const UserInfoData& user = User();
    EXPECT_EQ(offer(), 0);
    const int64_t offered = user.m_ADRewardData->RewardCount();
    EXPECT_EQ(claim(), 0);
    EXPECT_EQ(offer(), AdvertisementRewardInfoCBData::REWARD_FAIL_COOLTIME);
    EXPECT_EQ(claim(), AdvertisementRewardReceiveCBData::RECEIVE_FAIL_INVALID);

    Skip(TimeSpan::FromSeconds(double(user.m_ADInterval)));
    EXPECT_EQ(claim(), 0);
    EXPECT_THAT(Gifts(), ElementsAre(offered, offered));
}
