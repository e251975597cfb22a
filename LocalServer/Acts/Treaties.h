#pragma once

#include "LocalServer/Formulas/Society.h"

// Functions for the members of guilds and their rights, and for treaties and wars between guilds.
namespace LocalServer
{
// Whether the lord was in a guild that went bankrupt, and therefore can't found or join another one yet.
bool WaitsAfterBankruptcy(const Moment& moment, const Lord& lord);
bool IsFitGuildName(const Book& book, const std::string& name);
// The guild with this name, or null. Upper and lower case count as equal.
Guild* GuildNamed(const Moment& moment, const std::string& name);

// Returns the lord's guild, or null if the lord has neither this right nor the right `Manager`.
Guild* GovernedBy(const Seat& seat, GuildAuthorityType right = GuildAuthorityType::Manager);

// Deletes the lord's request to join the guild, or the guild's invitation to the lord.
void DropCandidate(const Moment& moment, Guild& guild, int64_t lordID);
// Makes the lord a member and removes the lord from the guild's hit list. The lord's requests to join any guild, and
// any guild's invitations to the lord, are deleted.
void JoinGuild(const Moment& moment, Guild& guild, int64_t lordID);
// Call this when the lord is no longer the guild's master. Removes the questions about treaties with this guild from
// the lord's mail, since the lord can't answer them any more.
void DismissEnvoys(const Moment& moment, const Guild& guild, int64_t lordID);
// If the master leaves, the member who has contributed most takes over. If the last member leaves, the guild is gone.
void LeaveGuild(const Moment& moment, Guild& guild, int64_t lordID);
// Takes diamonds from the guild's stock. If there are too few, it takes none and returns false.
[[nodiscard]] bool PayFromStock(Guild& guild, int64_t diamonds);
// Adds a line to the guild's history, and to its chat.
void Chronicle(const Moment& moment, Guild& guild, GuildDiplomacyReqType icon, const Phrase& text);

// Sends a proposal: the master of the other guild gets a mail that can be answered.
void Propose(const Moment& moment, const Lord& envoy, const Guild& from, const Guild& to, GuildDiplomacyStatus status);
// The open proposal of either guild to the other, or null.
const Treaty* ProposalBetween(const Moment& moment, int64_t guildID, int64_t otherID);
void DropProposal(const Moment& moment, const Treaty& proposal);

// Ends the treaty or war between the two guilds, and begins a new one unless `status` is `Armistice`. The history of
// each guild gets a line. If this war begins because a guild helps an ally, `causeID` is the ID of the ally's war. The
// new war then ends together with the ally's war.
void Conclude(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyStatus status, int64_t causeID = NONE);
// Ends the treaty between the two guilds. `from` is the guild that wants to end it.
void Renounce(const Moment& moment, Guild& from, Guild& to, GuildDiplomacyReqType how);
// Ends all treaties of this guild, and deletes the proposals from it and to it.
void EndTreatiesOf(const Moment& moment, int64_t guildID);

// Two allies of a guild are at war with each other. The guild has to choose a side.
struct Dilemma
{
    int64_t warID = NONE;
    int64_t attackerID = NONE;
    int64_t defenderID = NONE;
    std::string envoyName;
    DateTime since;
};
std::vector<Dilemma> DilemmasOf(const Moment& moment, int64_t guildID);

// Records that one lord has beaten the other, if their guilds are at war.
void NoteDefeat(const Moment& moment, int64_t victorID, int64_t loserID);
// How much a treaty or war between the guilds of these lords changes the profit of their trade: 0.1 is a tenth more.
double TreatyTradeRate(const Moment& moment, int64_t lordID, int64_t partnerID);
// How much a treaty or war between the guilds of these lords changes the damage of an attack: 0.1 is a tenth more.
double TreatyAttackRate(const Moment& moment, int64_t lordID, int64_t targetLordID);
// Call this when the lord of a kingdom's shrine gets a tax. Returns the share that the lord's guild owes its master
// guild, and adds it to `Treaty::Tax`. Returns 0 if the guild is no vassal.
int64_t LevyTribute(const Moment& moment, int64_t kingdomID, int64_t tax);
// Moves the tribute that a vassal owes into the stock of its master guild, and returns the amount. Called when the
// master guild asks for the tribute, and when the treaty ends.
int64_t PayTribute(const Moment& moment, const Treaty& bond);
} // namespace LocalServer
