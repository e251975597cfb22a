#include "Programs/Support/Samples.h"

#include "Project/Data/Chat/ChattingMessageData.h"
#include "Project/Data/DM.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Popup/Community/ChattingBlackListPopup/ChattingBlackListPopup.h"
#include "Project/Popup/Community/ChattingPopup/ChattingPopup.h"
#include "Project/Popup/Community/ChattingUserMngPopup/ChattingUserMngPopup.h"
#include "Project/Popup/Community/HeroCommentListPopup/HeroCommentListPopup.h"
#include "Project/Popup/Community/HeroCommentPopup/HeroCommentPopup.h"
#include "Project/Popup/Community/RankingListPopup/RankingListPopup.h"

using Samples::Show;

namespace
{
constexpr int RECRUIT = 105;

void ShowSpeaker()
{
    ChattingMessageData message;
    message.m_UserNickName = "Nie Yin";
    ChattingUserMngPopup::ShowSenderOf(message);
}

void ShowBlackList()
{
    for (const char* name : {"Bao Shu", "Dugu Xin", "One-Eyed Xu"})
        ChattingMgr().AddChattingBlockData(name);
    Show<ChattingBlackListPopup>();
}

const Samples::List COMMUNITY({
    {"Popup/ChattingPopup", Show<ChattingPopup>, "veteran"},
    {"Popup/ChattingUserMngPopup", ShowSpeaker, "veteran"},
    {"Popup/ChattingBlackListPopup", ShowBlackList, "veteran"},
    {"Popup/HeroCommentListPopup",
     [] { Show<HeroCommentListPopup>().m_UnitData = DM::Inst().GetHeroUnitData(RECRUIT); }, "veteran"},
    {"Popup/HeroCommentPopup", [] { HeroCommentPopup::Show(RECRUIT, nullptr, {}); }, "veteran"},
    {"Popup/RankingListPopup", Show<RankingListPopup>, "veteran"},
    {"Popup/RankingListPopup.Week", [] { Show<RankingListPopup>().SetActiveTab(int(GLEnum::RankingListType::Week)); },
     "veteran"},
});
} // namespace
