// Where a lord stands among the others: guild, family and rank.
#pragma once

#include "LocalServer/Turn.h"
#include "Project/Data/GLEnum/MainScreen.h"

namespace LocalServer
{
// Without regard to case and blanks, which some fields refuse. None when nobody has the name.
Lord* LordNamed(const Moment& moment, std::string_view name);
const Persona& PersonaOf(const Moment& moment, int64_t lordID);
// At his primary holding, wherever he is now.
Seat AtHome(const Moment& moment, Lord& lord);
// Where the boosts of a town act for him: an army base has none, and may be another's tomorrow.
Seat Boosted(const Seat& seat);

// ---- Guilds

// The one that he is a member of; the one that he has asked to join. Of a seat, its lord's.
Guild* GuildOf(const Moment& moment, int64_t lordID);
Guild* GuildOf(const Seat& seat);
Guild* GuildAppliedTo(const Moment& moment, int64_t lordID);
Guild* GuildAppliedTo(const Seat& seat);
bool AreGuildMates(const Moment& moment, int64_t lordID, int64_t otherID);
// His own holdings, and the army bases of his guild.
bool MayEnter(const Moment& moment, int64_t lordID, const Holding& holding);
// A bit for each GuildAuthorityType: none for a stranger, all for the master.
int RightsOf(const Guild& guild, int64_t lordID);
inline constexpr int EVERY_RIGHT = 0b1111;
bool HasRight(const Guild& guild, int64_t lordID, GuildAuthorityType right);
// His title there, as a "...Value"; empty for a stranger.
std::string OfficeOf(const Guild* guild, int64_t lordID);
bool IsBankrupt(const Moment& moment, const Guild& guild);
// Whether his guild is bankrupt.
bool IsInBankruptcy(const Moment& moment, int64_t lordID);
// The guild table's constants.
const Json& GuildRules(const Book& book);

// What the buildings give this member, times the togetherness. Some effects count only in his primary holding.
double GuildEffect(const Moment& moment, const Guild& guild, int64_t lordID, GuildBuffEffectType type,
                   bool isPrimary = false, int unitType = -1);
int MemberLimit(const Moment& moment, const Guild& guild);
int DonationLimit(const Moment& moment, const Guild& guild);
// The building whose statue stands on the members' lands, or -1.
int StatueOf(const Guild& guild);
// Of all the members together.
std::vector<Holding*> HoldingsOf(const Moment& moment, const Guild& guild);

// What holds between them, proposals aside.
const Treaty* TreatyBetween(const Moment& moment, int64_t guildID, int64_t otherID);
// The treaty that makes the guild a vassal, or none.
const Treaty* BondOf(const Moment& moment, int64_t guildID);
// Their treaty, or what holds between their masters: a vassal follows its own.
const Treaty* RelationBetween(const Moment& moment, int64_t guildID, int64_t otherID);
// The same between the guilds of two lords; None where there is nothing.
GuildDiplomacyStatus StatusBetween(const Moment& moment, int64_t lordID, int64_t otherID);

// ---- Family

FamilyTie* TieBetween(const Moment& moment, int64_t lordID, int64_t otherID);
// He waits only for what he has asked himself, and can take back.
FamilyState FamilyStateOf(const Moment& moment, int64_t lordID, int64_t otherID);
// Those whom he likes most first.
std::vector<Lord*> FamilyOf(const Moment& moment, int64_t lordID);
int LikingOf(const Moment& moment, int64_t lordID, int64_t otherID);
// The requests that he has sent and that are still open, and how many there may be.
int OpenFamilyRequests(const Moment& moment, int64_t lordID);
int FamilyRequestLimit(const Seat& seat);
// When the last request came to him.
DateTime LastFamilyRequest(const Moment& moment, int64_t lordID);
// Of the locals, the silent have been gone for days and the others were here today.
DateTime LastSeen(const Moment& moment, const Lord& lord);
SignalLightType LightOf(const Moment& moment, const Lord& lord);
// What the family adds to the yield of his reports: 0.01 is one percent.
double FamilyRate(const Moment& moment, int64_t lordID);

// ---- Rankings

// All lords, or all guilds, sorted when it is made.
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
    // From 1; 0 for one that is not listed.
    int64_t PlaceOf(int64_t id) const;
    int64_t PointsOf(int64_t id) const;

    // By how many places the lord has risen since the last day ended.
    int64_t RiseOf(const Moment& moment, int64_t lordID) const;

private:
    RankingType m_Type;
    std::vector<Entry> m_Entries;
};

// By what he holds, from 0.
inline constexpr int HIGHEST_GRADE = 12;
int PositionGrade(const Moment& moment, const Lord& lord);
} // namespace LocalServer
