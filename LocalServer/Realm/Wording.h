// What the server says in mail, chat and history. The words stand in Tables/FormatCodeData.json.
#pragma once

#include "LocalServer/Wire/Values.h"

namespace LocalServer
{
// clang-format off
enum class Says : int64_t
{
    // The first of a row of names: by position grade, by land type, by kingdom address.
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
    // Won, Lost and Drawn of those who hadn't reached that place yet.
    WonOnRoad = 3925, LostOnRoad, DrawnOnRoad,
    Wounded = 3931, OwnLosses, WoundedLost,
    DisbandedTitle = 3935, Disbanded,
    ScoutedNothing = 3941, ScoutedFromAfar, ScoutedMarch,
    IntroductionTitle = 3951,
    // Titles. The text of each letter is the phrase after its title.
    TakenIn = 3971, TurnedDown = 3973, GuestJoined = 3975, GuestDeclined = 3977, NewFriend = 3979, NoFriend = 3981,

    NewsOfAttack = 4001, NewsOfGarrison, NewsOfShrineMarch, NewsOfShrineHeld, NewsOfShrineTaken, NewsOfFounding,
    NewsOfFortress, NewsOfFortressRazed, NewsOfPioneers, NewsOfPioneersBack, NewsOfShrineRetreat,
    // The first of a row by diplomatic status.
    Treaty = 4100, Proposal = 4200,
    // The first of what the neighbours say to the city, a line a day.
    SmallTalk = 4301,
};
// clang-format on

constexpr Says operator+(Says first, int offset)
{
    return Says(int64_t(first) + offset);
}

// An argument of a phrase, like a "...Value" of the wire, is a quoted text or the ID of a format.
std::string Figure(int64_t number);
std::string Named(Says name);

Phrase Say(Says format, const std::vector<std::string>& arguments = {});
} // namespace LocalServer
