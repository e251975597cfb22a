// The phrases that the server uses in mail, chat and guild histories. Their texts are in Tables/FormatCodeData.json.
#pragma once

#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
// clang-format off
enum class Says : int64_t
{
    // `Grade`, `Land` and `Kingdom` each begin a series of names. For example, `Land + 2` is the name of land type 2.
    Grade = 200, Land = 400, Kingdom = 500,
    GuildMaster = 301, Officer, Member,
    Bandits = 451, VillageWatch, Guards, YellowTurbans, Steward, Crew,

    AttackOn = 3001, AttackedBy, Won, Lost, Drawn, Losses, Taken, Fallen, TurnedBackTitle, TurnedBack,
    ScoutedTitle, Scouted, ScoutedUnits, ScoutedHero, ScoutedWall, ScoutsSeenTitle, ScoutsSeen,
    DeliveredTitle, Delivered, MovedTitle, Moved, FoundedTitle, Founded, SupportTitle, Support,
    ReportTitle, Report, FortressFound, FamilyRequestTitle, FamilyRequest, InvitationTitle, Invitation, EnvoysTitle,
    CaravanTitle, Caravan, ExploredTitle, Explored, ManorPatrolTitle, ManorPatrol, WelcomeTitle, Welcome,
    ShareGiftTitle = 3901, AdvertGiftTitle, GiftEnclosed, AttendanceGiftTitle, LoyaltyGiftTitle,
    ManorSearchedTitle = 3911, ManorSearched, ManorRarityTitle,
    TurbansTitle = 3921, TurbansWon, TurbansLost,
    // Like Won, Lost and Drawn, but for a battle on the road, before the attackers reached the place.
    WonOnRoad = 3925, LostOnRoad, DrawnOnRoad,
    Wounded = 3931, OwnLosses, WoundedLost, WallHeld,
    DisbandedTitle = 3935, Disbanded,
    // In the report of a draw: our side, or the enemy's, had only heroes left.
    OnlyHeroes, OnlyEnemyHeroes,
    // Like WoundedLost, but for units that were still being drilled.
    RecruitsLost,
    ScoutedNothing = 3941, ScoutedFromAfar, ScoutedMarch,
    // Like TurnedBack, but because the lord can't hold another village.
    VillageTooMany,
    // The first line of a scouts' report on a place without soldiers.
    ScoutedNobody,
    IntroductionTitle = 3951,
    // Titles of letters. The phrase with the next number is the text of the letter.
    TakenIn = 3971, TurnedDown = 3973, GuestJoined = 3975, GuestDeclined = 3977, NewFriend = 3979, NoFriend = 3981,
    EnvoysDeclined = 3983,
    // Like Losses, for a battle in which one side or both had no soldiers.
    NoneOfOurs = 3991, NoneOfTheirs, NoSoldiers,
    // Like Caravan, but for a town that accepts caravans by itself.
    CaravanLetIn = 3995,

    NewsOfAttack = 4001, NewsOfGarrison, NewsOfShrineMarch, NewsOfShrineHeld, NewsOfShrineTaken, NewsOfFounding,
    NewsOfFortress, NewsOfFortressRazed, NewsOfPioneers, NewsOfPioneersBack, NewsOfShrineRetreat, NewsOfShrineFallen,
    // Each of these begins a series of phrases. The series of `Treaty` is in the order of `GuildDiplomacyReqType`, and
    // that of `Proposal` in the order of `GuildDiplomacyStatus`.
    Treaty = 4100, Proposal = 4200,
    // The first of the lines that the neighbours say in the chat.
    SmallTalk = 4301,
};
// clang-format on

constexpr Says operator+(Says first, int offset)
{
    return Says(int64_t(first) + offset);
}

// An argument of a phrase is either a format ID or a text in double quotes. `Figure` makes an argument from a number,
// and `Named` makes one from a name.
std::string Figure(int64_t number);
std::string Named(Says name);

Phrase Say(Says format, const std::vector<std::string>& arguments = {});
} // namespace LocalServer
