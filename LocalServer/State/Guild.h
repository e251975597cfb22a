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
    // A bit for each GuildAuthorityType. The guild's master has every right, whatever is stored here.
    int Rights = 0;
    std::string Office;
    double Contribution = 0;
    double UsableContribution = 0;
    // How much of the daily limit for donations the member used up on the day of `DonationTime`.
    int Donations = 0;
    DateTime DonationTime;
    // For each type of guild building, the level whose bonus this member has activated.
    std::map<int, int> Activated;
    RECORD(Member, JoinTime, Rights, Office, Contribution, UsableContribution, Donations, DonationTime, Activated)
};

// A lord's request to join the guild, or the guild's invitation to the lord.
struct Candidate
{
    bool IsInvitation = false;
    DateTime Time;
    RECORD(Candidate, IsInvitation, Time)
};

struct GuildBuilding
{
    // While a construction is running, this is already the level that it leads to.
    int Level = 0;
    // Only for a statue: the number of the guild's shrines where it stands. The statue's bonus is multiplied by this.
    int Count = 1;
    Task Work;
    // Only for a statue: the period for which the guild has bought its bonus.
    Task Term;
    RECORD(GuildBuilding, Level, Count, Work, Term)
};

// Who put a lord on the guild's hit list, and when. The lord's ID is the key in `Guild::Grudges`.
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
    // Members, candidates and grudges are listed by the lord's ID.
    std::map<int64_t, Member> Members;
    std::map<int64_t, Candidate> Candidates;
    std::map<int64_t, Grudge> Grudges;
    std::map<GuildResourceType, int64_t> Stock;
    std::map<int, GuildBuilding> Buildings;
    // Every bonus of the guild's buildings is multiplied by this.
    float Togetherness = 1;
    // When the guild last declared war, proposed a treaty or ended one. It has to wait before it can do so again.
    DateTime DiplomacyTime;
    DateTime BankruptcyTime;
    int WarsDeclared = 0;
    int TreatiesBroken = 0;
    std::vector<HistoryLine> History;
    RECORD(Guild, ID, Name, Description, Notice, MarkID, BoughtMarkIDs, IsOpen, CreatedTime, MasterID, Members,
           Candidates, Grudges, Stock, Buildings, Togetherness, DiplomacyTime, BankruptcyTime, WarsDeclared,
           TreatiesBroken, History)
};

// A treaty or a war between two guilds, or the first guild's proposal of one. If the status is `Dependency`, the second
// guild is a vassal of the first.
struct Treaty
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    GuildDiplomacyStatus Status{};
    bool IsProposal = false;
    std::string EnvoyName;
    DateTime Time;
    // The gold that a vassal owes to its master.
    int64_t Tax = 0;
    // If this war began because a guild helps its ally, the ID of the ally's war. Otherwise NONE.
    int64_t CauseID = NONE;
    // The guilds that have lost a battle in this war.
    std::set<int64_t> BeatenIDs;
    RECORD(Treaty, ID, FromID, ToID, Status, IsProposal, EnvoyName, Time, Tax, CauseID, BeatenIDs)
};
} // namespace LocalServer
