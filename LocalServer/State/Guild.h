#pragma once

#include "LocalServer/State/Phrase.h"
#include "Project/Data/GLEnum/Community.h"
#include "Project/Data/GLEnum/Guilds.h"

#include <set>

namespace LocalServer
{
struct Member
{
    DateTime JoinTime;
    // A bit for each GuildAuthorityType. The master has every right, whatever stands here.
    int Rights = 0;
    std::string Office;
    double Contribution = 0;
    double UsableContribution = 0;
    // On the day of the last one.
    int Donations = 0;
    DateTime DonationTime;
    // The levels that he has activated for himself, by building.
    std::map<int, int> Activated;
    RECORD(Member, JoinTime, Rights, Office, Contribution, UsableContribution, Donations, DonationTime, Activated)
};

// A lord's request to join, or the guild's invitation to him.
struct Candidate
{
    bool IsInvitation = false;
    DateTime Time;
    RECORD(Candidate, IsInvitation, Time)
};

struct GuildBuilding
{
    // Under way, the level that it will reach.
    int Level = 0;
    // Of a statue: the shrines that it counts.
    int Count = 1;
    Task Work;
    // A statue gives its bonus only for a term.
    Task Term;
    RECORD(GuildBuilding, Level, Count, Work, Term)
};

// A lord on the hit list.
struct Grudge
{
    std::string ByName;
    DateTime Time;
    RECORD(Grudge, ByName, Time)
};

struct HistoryLine
{
    int64_t ID = NONE;
    GuildDiplomacyReqType Icon{};
    Phrase Text;
    DateTime Time;
    RECORD(HistoryLine, ID, Icon, Text, Time)
};

struct Guild
{
    int64_t ID = NONE;
    std::string Name;
    std::string Description;
    std::string Notice;
    int MarkID = 0;
    std::vector<int> BoughtMarkIDs;
    bool IsOpen = true;
    DateTime CreatedTime;
    int64_t MasterID = NONE;
    // All three by lord.
    std::map<int64_t, Member> Members;
    std::map<int64_t, Candidate> Candidates;
    std::map<int64_t, Grudge> Grudges;
    std::map<GuildResourceType, int64_t> Stock;
    std::map<int, GuildBuilding> Buildings;
    // The factor of every bonus of the buildings.
    float Togetherness = 1;
    // Of its last envoy.
    DateTime DiplomacyTime;
    DateTime BankruptcyTime;
    int WarsDeclared = 0;
    int TreatiesBroken = 0;
    std::vector<HistoryLine> History;
    RECORD(Guild, ID, Name, Description, Notice, MarkID, BoughtMarkIDs, IsOpen, CreatedTime, MasterID, Members,
           Candidates, Grudges, Stock, Buildings, Togetherness, DiplomacyTime, BankruptcyTime, WarsDeclared,
           TreatiesBroken, History)
};

// What holds between two guilds, or what the first has proposed. In a dependency the first is the master.
struct Treaty
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    GuildDiplomacyStatus Status{};
    bool IsProposal = false;
    std::string EnvoyName;
    DateTime Time;
    // Silver that a vassal owes.
    int64_t Tax = 0;
    // The war of an ally that has led to this one.
    int64_t CauseID = NONE;
    // Who of the two has lost a battle in this war.
    std::set<int64_t> BeatenIDs;
    RECORD(Treaty, ID, FromID, ToID, Status, IsProposal, EnvoyName, Time, Tax, CauseID, BeatenIDs)
};
} // namespace LocalServer
