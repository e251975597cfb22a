#include "Programs/Support/Samples.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Shop/ShopItemData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Quests/CollectionPopup/CollectionPopup.h"
#include "Project/Popup/Quests/CollectionPopup/CollectionResultPopup.h"
#include "Project/Popup/Quests/EventMainPopup/EventMainPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestConfirmPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Popup/Quests/QuestProfilePopup/QuestProfilePopup.h"
#include "Project/Popup/Quests/RollBookPopup/NextRollbookItemPopup.h"
#include "Project/Popup/Quests/SpecialQuestPopup/SpecialQuestPopup.h"
#include "Project/Popup/Quests/WeekEventPopup/WeekEventDetailPopup.h"
#include "Project/Popup/Quests/WeekEventPopup/WeekEventPopup.h"

using namespace GLEnum;
using Samples::Show;

namespace
{
constexpr int LACQUERED_CHEST = 2302;

Ptr<UserQuestData> MainQuest()
{
    return User().GetUserQuestValidList(QuestType::Main).at(0);
}

const Samples::List QUESTS({
    {"Popup/QuestListPopup", Show<QuestListPopup>, "veteran"},
    {"Popup/QuestListPopup.Daily", [] { Show<QuestListPopup>().SetActiveTab(int(QuestListType::Daily)); }, "veteran"},
    {"Popup/QuestProfilePopup", [] { Show<QuestProfilePopup>().m_UserQuestData = MainQuest(); }, "settled"},
    {"Popup/SpecialQuestPopup", Show<SpecialQuestPopup>, "veteran"},
    {"Popup/PremiumQuestPopup", [] { Show<PremiumQuestPopup>().m_UserQuestData = MainQuest(); }, "veteran"},
    {"Popup/PremiumQuestConfirmPopup",
     [] { Show<PremiumQuestConfirmPopup>().m_ShopItemData = DM::Inst().GetShopItemData(ShopItemType::PremiumQuest); },
     "veteran"},
    {"Popup/RollBookPopup", [] { User().CheckDailyAttendance(true); }, "veteran"},
    {"Popup/NextRollbookItemPopup",
     [] { Show<NextRollbookItemPopup>().m_HeroItemData = DM::Inst().GetHeroItemData(LACQUERED_CHEST); }, "veteran"},
    {"Popup/EventMainPopup", Show<EventMainPopup>, "veteran"},
    {"Popup/WeekEventPopup", Show<WeekEventPopup>, "veteran"},
    {"Popup/WeekEventDetailPopup",
     [] { Show<WeekEventDetailPopup>().m_Weekly = DM::Inst().EventData()->GetWeeklyDataList().at(1); }, "veteran"},
    {"Popup/CollectionPopup", Show<CollectionPopup>, "veteran"},
    {"Popup/CollectionPopup.Sets", [] { Show<CollectionPopup>().SetActiveTab(int(CollectionType::Collect)); },
     "veteran"},
    {"Popup/CollectionResultPopup",
     [] {
         Show<CollectionResultPopup>().m_HeroCollectionData =
             DM::Inst().ManageData()->GetHeroCollectionDataList().at(0);
     },
     "veteran"},
});
} // namespace
