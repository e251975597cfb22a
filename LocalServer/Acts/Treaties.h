#pragma once

#include "LocalServer/Formulas/Society.h"

// Who governs a guild, how its treaties begin and end, and what they do to trade.
namespace LocalServer
{
// Who has been through one can neither found nor join a guild for a while.
bool WaitsAfterBankruptcy(const Moment& moment, const Lord& lord);
bool IsFitGuildName(const Book& book, const std::string& name);
// Without regard to case. None when no guild has the name.
Guild* GuildNamed(const Moment& moment, const std::string& name);

// The lord's guild, if he is one of its managers or has this right there.
Guild* GovernedBy(const Seat& seat, GuildAuthorityType right = GuildAuthorityType::Manager);

// An application or an invitation comes to nothing.
void DropCandidate(const Moment& moment, Guild& guild, int64_t lordID);
// He is a candidate nowhere any more, nor on this guild's hit list.
void JoinGuild(const Moment& moment, Guild& guild, int64_t lordID);
// Those who came to him as its master are no longer his to answer.
void DismissEnvoys(const Moment& moment, const Guild& guild, int64_t lordID);
// A master is followed by the member who has contributed most. With the last one the guild is gone.
void LeaveGuild(const Moment& moment, Guild& guild, int64_t lordID);
// Diamonds; all or nothing.
[[nodiscard]] bool PayFromStock(Guild& guild, int64_t diamonds);
// Into the guild's history, and into its chat.
void Chronicle(const Moment& moment, Guild& guild, GuildDiplomacyReqType icon, const Phrase& text);

// The master of the other guild gets a letter that he can answer.
void Propose(const Moment& moment, const Lord& envoy, const Guild& from, const Guild& to, GuildDiplomacyStatus status);
// Whichever of the two has made it.
const Treaty* ProposalBetween(const Moment& moment, int64_t guildID, int64_t otherID);
void DropProposal(const Moment& moment, const Treaty& proposal);

// It takes the place of all that was between the two, and goes into both histories. An armistice leaves nothing.
// A war whose cause is an ally's ends with that one at the latest.
void Conclude(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyStatus status, int64_t causeID = NONE);
// The first guild ends an alliance, a peace or its own dependency.
void Renounce(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyReqType how);
// Proposals too.
void EndTreatiesOf(const Moment& moment, int64_t guildID);

// A war between two allies of a guild, which has to choose its side.
struct Dilemma
{
    int64_t warID = NONE;
    int64_t attackerID = NONE;
    int64_t defenderID = NONE;
    std::string envoyName;
    DateTime since;
};
std::vector<Dilemma> DilemmasOf(const Moment& moment, int64_t guildID);

// One lord has beaten the other, which counts in a war between their guilds.
void NoteDefeat(const Moment& moment, int64_t victorID, int64_t loserID);
// What an alliance or a war between their guilds adds to the profit of two lords' trade.
double TreatyTradeRate(const Moment& moment, int64_t lordID, int64_t partnerID);
// What their treaty adds to the blows of the first one's attack on the other, or takes from them: 0.1 is a tenth more.
double TreatyAttackRate(const Moment& moment, int64_t lordID, int64_t targetLordID);
// Of a kingdom's tax, the share that the shrine's guild owes to its master. It waits in their treaty.
int64_t LevyTribute(const Moment& moment, int64_t kingdomID, int64_t tax);
// All that waits there by now goes into the master's stock: when he asks for it, and when the treaty ends.
int64_t PayTribute(const Moment& moment, const Treaty& bond);
} // namespace LocalServer
