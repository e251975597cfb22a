// What the player can do with a single hired hero.
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Combat.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"

namespace LocalServer
{
namespace
{
constexpr int EVOLVE_GRADE = 8;
constexpr int EVOLVE_LEVEL = 100;

// Dismisses a hero. The hero's items are lost. The client has warned the player of that.
void Dismiss(Turn& turn)
{
    enum Code
    {
        DONE,
        IS_NEEDED,
        BELONGS_TO_THE_STORY,
        NO_HERO,
        IS_PROTECTED
    };
    Holding& holding = turn.holding;
    const Hero* hero = AskedHeroAtHome(turn);

    Code code = DONE;
    if (!hero)
        code = NO_HERO;
    else if (hero->ID == holding.GovernorID || holding.CorpsOf(hero->ID) || hero->Post.Kind != PostKind::Idle ||
             hero->ID == turn.lord.Transmission.GiverID)
        code = IS_NEEDED;
    else if (hero->Section == HeroSectionType::NPC || hero->Section == HeroSectionType::Unique)
        code = BELONGS_TO_THE_STORY;
    else if (hero->IsLocked)
        code = IS_PROTECTED;

    if (code == DONE)
        LetGo(turn, *hero);
    turn.reply["DeleteResCode"] = int(code);
}

void ToggleLock(Turn& turn)
{
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    turn.reply["LockResCode"] = hero ? 0 : 1;
    if (!hero)
        return;
    bool& lock = turn.request.GetInt("LockType") == int(HeroLockType::Hero) ? hero->IsLocked : hero->IsExperienceLocked;
    lock = !lock;
    Write(turn.reply, {{"ExpLockFlag", int(hero->IsExperienceLocked)}, {"DeleteLockFlag", int(hero->IsLocked)}});
}

int TryToResetStats(Turn& turn)
{
    enum Code
    {
        DONE,
        NO_HERO,
        LACKS_DIAMONDS
    };
    Hero* hero = turn.OwnHeroHere(turn.request.GetLong("HiredID"));
    if (!hero || hero->Plus == Stats{})
        return NO_HERO;
    if (!PayDiamonds(turn, turn.book.manage.GetInt("HeroStatResetDiaCount")))
        return LACKS_DIAMONDS;
    SpreadStatsAnew(turn, *hero);
    WriteHeroStats(turn.reply, *hero);
    return DONE;
}

void ResetStats(Turn& turn)
{
    turn.reply["StatResetResCode"] = TryToResetStats(turn);
    WriteDiamonds(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

void BeginEvolution(Turn& turn)
{
    enum Code
    {
        DONE,
        NO_HERO,
        NO_QUEST = 3,
        TOO_GREEN,
        ALREADY,
        HAS_THE_EVOLVED = 7
    };
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    const HeroRow* row = hero ? &Get(turn.book.heroes, hero->HeroID) : nullptr;
    const QuestRow* quest = row ? Find(turn.book.Chapter<QuestBook>().quests, row->EvolveQuestID) : nullptr;
    const auto hasTheEvolved = [&](const MissionRow& mission) { return HasHiredTheReward(turn, mission); };

    Code code = DONE;
    if (!hero)
        code = NO_HERO;
    else if (!quest || quest->MissionDataList.empty())
        code = NO_QUEST;
    else if (row->Grade < EVOLVE_GRADE || hero->Level < EVOLVE_LEVEL)
        code = TOO_GREEN;
    else if (hero->MayEvolve)
        code = ALREADY;
    else if (std::ranges::any_of(quest->MissionDataList, hasTheEvolved))
        code = HAS_THE_EVOLVED;

    if (code == DONE)
    {
        hero->MayEvolve = true;
        QuestLog& log = RenewQuests(turn);
        Mission& mission = Offer(turn, log, quest->QuestID, quest->MissionDataList.front().MissionID);
        TakeMission(turn, log, mission);
        WriteQuest(turn.reply, turn, mission);
    }
    turn.reply["EvolveQuestResCode"] = int(code);
}

void ForgetSkillNotices(Turn& turn)
{
    for (Holding* holding : turn.realm.HoldingsOf(turn.lord))
        for (const Json& id : turn.request.GetList("SkillNotifyIDList"))
            holding->SkillNotices.erase(id.AsLong());
}

const Rules RULES = {{DELETE_TERRITORY_HERO, Dismiss},
                     {RESET_HERO_STATS, ResetStats},
                     {DELETE_HERO_SKILL_NOTIFY, ForgetSkillNotices},
                     {HERO_LOCK, ToggleLock},
                     {ADD_EVOLVE_QUEST_FOR_HERO, BeginEvolution}};
} // namespace
} // namespace LocalServer
