// What the player can do with a single hired hero.
#include "LocalServer/Acts/Heroes.h"
#include "LocalServer/Acts/Quests.h"
#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Rules.h"
#include "LocalServer/Wire/Guilds.h"
#include "LocalServer/Wire/Holdings.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Temple.h"

namespace LocalServer
{
namespace
{
constexpr int EVOLVE_GRADE = 8;
constexpr int EVOLVE_LEVEL = 100;

// Dismisses a hero. The hero's items are lost. The client has warned the player of that.
void Dismiss(Turn& turn)
{
    using Result = DeleteTerritoryHeroCBData;
    Holding& holding = turn.holding;
    const Hero* hero = AskedHeroAtHome(turn);

    Result::Code code = Result::DELETE_SUCCESS;
    if (!hero)
        code = Result::DELETE_FAIL_INVALIDHERO;
    else if (hero->ID == holding.GovernorID || holding.CorpsOf(hero->ID) || hero->Post.Kind != PostKind::Idle ||
             hero->ID == turn.lord.Transmission.GiverID)
        code = Result::DELETE_FAIL_LORDHERO;
    else if (hero->Section == HeroSectionType::NPC || hero->Section == HeroSectionType::Unique)
        code = Result::DELETE_FAIL_DEFAULTHERO;
    else if (hero->IsLocked)
        code = Result::DELETE_FAIL_LOCKHERO;

    if (code == Result::DELETE_SUCCESS)
        LetGo(turn, *hero);
    turn.reply["DeleteResCode"] = code;
}

void ToggleLock(Turn& turn)
{
    using Result = HeroLockCBData;
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    turn.reply["LockResCode"] = hero ? Result::HEROLOCK_SUCCESS : Result::HEROLOCK_INVALIDHERO;
    if (!hero)
        return;
    bool& lock = turn.request.GetInt("LockType") == int(HeroLockType::Hero) ? hero->IsLocked : hero->IsExperienceLocked;
    lock = !lock;
    Write(turn.reply, {{"ExpLockFlag", int(hero->IsExperienceLocked)}, {"DeleteLockFlag", int(hero->IsLocked)}});
}

HeroStatResetCBData::Code TryToResetStats(Turn& turn)
{
    using Result = HeroStatResetCBData;
    Hero* hero = turn.OwnHeroHere(turn.request.GetLong("HiredID"));
    if (!hero || hero->Plus == Stats{})
        return Result::RESET_FAIL_INVALIDHERO;
    if (!PayDiamonds(turn, turn.book.manage.GetInt("HeroStatResetDiaCount")))
        return Result::RESET_FAIL_DIACOUNT;
    SpreadStatsAnew(turn, *hero);
    WriteHeroStats(turn.reply, *hero);
    return Result::RESET_SUCCESS;
}

void ResetStats(Turn& turn)
{
    turn.reply["StatResetResCode"] = TryToResetStats(turn);
    WriteDiamonds(turn.reply, turn);
    WriteResources(turn.reply, turn);
}

void BeginEvolution(Turn& turn)
{
    using Result = EvolveQuestForHeroCBData;
    Hero* hero = turn.OwnHero(turn.request.GetLong("HiredID"));
    const HeroRow* row = hero ? &Get(turn.book.heroes, hero->HeroID) : nullptr;
    const QuestRow* quest = row ? Find(turn.book.Chapter<QuestBook>().quests, row->EvolveQuestID) : nullptr;
    const auto hasTheEvolved = [&](const MissionRow& mission) { return HasHiredTheReward(turn, mission); };

    Result::Code code = Result::EVOLVEQUEST_SUCCESS;
    if (!hero)
        code = Result::EVOLVEQUEST_FAIL_MINE;
    else if (!quest || quest->MissionDataList.empty())
        code = Result::EVOLVEQUEST_FAIL_TARGET;
    else if (row->Grade < EVOLVE_GRADE || hero->Level < EVOLVE_LEVEL)
        code = Result::EVOLVEQUEST_FAIL_CONDITION;
    else if (hero->MayEvolve)
        code = Result::EVOLVEQUEST_FAIL_ALREADY;
    else if (std::ranges::any_of(quest->MissionDataList, hasTheEvolved))
        code = Result::EVOLVEQUEST_FAIL_EXISTHERO;

    if (code == Result::EVOLVEQUEST_SUCCESS)
    {
        hero->MayEvolve = true;
        QuestLog& log = RenewQuests(turn);
        Mission& mission = Offer(turn, log, quest->QuestID, quest->MissionDataList.front().MissionID);
        TakeMission(turn, log, mission);
        WriteQuest(turn.reply, turn, mission);
    }
    turn.reply["EvolveQuestResCode"] = code;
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
