// What counts for a lord's quests, and which he is offered.

#include "LocalServer/Acts/Quests.h"
#include "Tests/Support/RealmTest.h"

using namespace testing;

namespace LocalServer
{
namespace
{
using QuestRulesTest = RealmTest;

TEST_F(QuestRulesTest, TheStoryCountsWhatHeHasEverDoneAndAnyOtherQuestWhatHeDoesFromItsOfferOn)
{
    const struct
    {
        int questID, missionID;
        QuestEndType deed;
        int64_t subject;
        bool countsBefore, countsSince;
    } CASES[] = {{1, 10, QuestEndType::Patrol, 0, true, true},
                 {202, 1, QuestEndType::ScoutingCount, 0, false, true},
                 // Within three days, which begin when he takes it.
                 {1001, 1, QuestEndType::HiredHeroGrade, 3, false, false}};
    Begin("new");
    With(
        [&](const Seat& seat)
        {
            QuestLog& log = RenewQuests(seat);
            for (const auto& [questID, missionID, deed, subject, countsBefore, countsSince] : CASES)
            {
                Count(seat, deed, 1, subject);
                Mission& late = Offer(seat, log, questID, missionID);
                TakeMission(seat, log, late);
                EXPECT_EQ(StateOf(seat, late) == QuestProgressType::Reward, countsBefore) << questID;

                Mission& early = Offer(seat, log, questID, missionID);
                Count(seat, deed, 1, subject);
                TakeMission(seat, log, early);
                EXPECT_EQ(StateOf(seat, early) == QuestProgressType::Reward, countsSince) << questID;
            }
        });
}
} // namespace
} // namespace LocalServer
