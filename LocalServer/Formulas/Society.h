// A lord's relations to other lords: guilds and their treaties, family and rankings.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/MainScreen.h"

namespace LocalServer
{
// The lord with this name, or null. Case and spaces are ignored, since some input fields don't accept spaces.
Lord* LordNamed(const Moment& moment, std::string_view name);
const Persona& PersonaOf(const Moment& moment, int64_t lordID);
// The lord's `Seat` at the primary holding, even if another holding is the current one.
Seat AtHome(const Moment& moment, Lord& lord);
// An army base has no boosts. So if `seat` is at an army base, this returns the lord's seat at the primary holding.
// Otherwise it returns `seat`.
Seat Boosted(const Seat& seat);

// ---- Guild membership, rights, bonuses and treaties

// `GuildOf`: the guild that the lord is a member of, or null. `GuildAppliedTo`: the guild that the lord has asked to
// join, or null.
Guild* GuildOf(const Moment& moment, int64_t lordID);
Guild* GuildOf(const Seat& seat);
Guild* GuildAppliedTo(const Moment& moment, int64_t lordID);
Guild* GuildAppliedTo(const Seat& seat);
bool AreGuildMates(const Moment& moment, int64_t lordID, int64_t otherID);
// Whether the lord can enter this holding: it is the lord's own, or an army base of the lord's guild.
bool MayEnter(const Moment& moment, int64_t lordID, const Holding& holding);
// A bit for each GuildAuthorityType: none if the lord isn't a member, all for the master.
int RightsOf(const Guild& guild, int64_t lordID);
inline constexpr int EVERY_RIGHT = 0b1111;
bool HasRight(const Guild& guild, int64_t lordID, GuildAuthorityType right);
// The lord's title in the guild: a text in double quotes, or the ID of a text in the client's format table. Empty if
// the lord isn't a member.
std::string OfficeOf(const Guild* guild, int64_t lordID);
bool IsBankrupt(const Moment& moment, const Guild& guild);
// Whether the lord's guild is bankrupt.
bool IsInBankruptcy(const Moment& moment, int64_t lordID);
// The guild table's constants.
const Json& GuildRules(const Book& book);

// The total effect of the guild's buildings for this member. `isPrimary` adds the effects for the member's primary
// holding.
double GuildEffect(const Moment& moment, const Guild& guild, int64_t lordID, GuildBuffEffectType type,
                   bool isPrimary = false, int unitType = -1);
int MemberLimit(const Moment& moment, const Guild& guild);
int DonationLimit(const Moment& moment, const Guild& guild);
// The type of the statue that now gives the guild a bonus, or -1. The map shows it on the members' lands.
int StatueOf(const Guild& guild);
std::vector<Holding*> HoldingsOf(const Moment& moment, const Guild& guild);

// The treaty or war between two guilds, or null. Proposals don't count.
const Treaty* TreatyBetween(const Moment& moment, int64_t guildID, int64_t otherID);
// The treaty that makes the guild a vassal, or null.
const Treaty* BondOf(const Moment& moment, int64_t guildID);
// The treaty between two guilds, or null. A vassal without a treaty of its own has the treaty of its master guild.
const Treaty* RelationBetween(const Moment& moment, int64_t guildID, int64_t otherID);
// The status of the treaty between the guilds of two lords, as in `RelationBetween`; `None` if there is none.
GuildDiplomacyStatus StatusBetween(const Moment& moment, int64_t lordID, int64_t otherID);

// ---- A lord's family

FamilyTie* TieBetween(const Moment& moment, int64_t lordID, int64_t otherID);
// From the first lord's point of view: `Wait` means that this lord has sent a request, which can still be withdrawn.
FamilyState FamilyStateOf(const Moment& moment, int64_t lordID, int64_t otherID);
// The lord's family, starting with those whom the lord likes most.
std::vector<Lord*> FamilyOf(const Moment& moment, int64_t lordID);
int LikingOf(const Moment& moment, int64_t lordID, int64_t otherID);
// How many of the lord's own requests haven't been answered yet.
int OpenFamilyRequests(const Moment& moment, int64_t lordID);
int FamilyRequestLimit(const Seat& seat);
// When the lord received the latest request that is still open.
DateTime LastFamilyRequest(const Moment& moment, int64_t lordID);
// When the lord last signed in. If the server plays the lord, this is today, or ten days ago for a silent lord
// (`Temper::Silent`).
DateTime LastSeen(const Moment& moment, const Lord& lord);
SignalLightType LightOf(const Moment& moment, const Lord& lord);
// How much the lord's family raises the resources that villages and patrols bring: 0.01 is one percent.
double FamilyRate(const Moment& moment, int64_t lordID);

// ---- Rankings

// A list of all lords or all guilds, sorted by points. It isn't updated when the points change.
class Ranking
{
public:
    struct Entry
    {
        int64_t id = NONE;
        int64_t points = 0;
    };

    explicit Ranking(const Moment& moment, RankingType type = RankingType::User);

    const std::vector<Entry>& Entries() const { return m_Entries; }
    // The place in the ranking, counted from 1, or 0 if the ID isn't listed.
    int64_t PlaceOf(int64_t id) const;
    int64_t PointsOf(int64_t id) const;

    // By how many places the lord has risen since the last day ended.
    int64_t RiseOf(const Moment& moment, int64_t lordID) const;

private:
    RankingType m_Type;
    std::vector<Entry> m_Entries;
};

// A lord's rank, from 0 to `HIGHEST_GRADE`. It depends on the lord's holdings, but a beginner always has rank 0.
inline constexpr int HIGHEST_GRADE = 12;
int PositionGrade(const Moment& moment, const Lord& lord);
} // namespace LocalServer
