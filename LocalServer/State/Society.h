#pragma once

#include "Engine/Data/Json.h"
#include "LocalServer/State/Phrase.h"
#include "Project/Data/GLEnum/Community.h"

namespace LocalServer
{
// Two lords who belong to one family, or the first lord's request to the second.
struct FamilyTie
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    bool IsAccepted = false;
    DateTime Time;
    RECORD(FamilyTie, ID, FromID, ToID, IsAccepted, Time)
};

// How a local, a lord whom the server plays, answers requests.
NAMED_ENUM(Temper, None = -1, Friendly, Proud, Silent);

// A lord's relations with one other lord.
struct Acquaintance
{
    // How much the lord likes the other. It rises with each trade.
    int Liking = 0;
    int64_t LastTradeGold = 0;
    // When the two traded. Times before yesterday are removed at the next trade.
    std::vector<DateTime> Deals;
    // When the lord last took the daily diamonds that the other gives as family.
    DateTime BonusTime;
    RECORD(Acquaintance, Liking, LastTradeGold, Deals, BonusTime)
};

// A lord's relations with the other lords, and the lord's standing in the rankings.
struct Persona
{
    bool IsLocal() const { return Temper != Temper::None; }

    // `None` for a player.
    LocalServer::Temper Temper = Temper::None;
    // The two-letter code, or empty if unknown.
    std::string Country;
    std::map<int64_t, Acquaintance> Acquaintances;
    // The lord's points in the rankings that count actions, such as attacks.
    std::map<RankingType, int64_t> Points;
    // Only for a local: when the wounded units and heroes are well again.
    DateTime Recovery;
    // The lord's place in each ranking at the last midnight.
    std::map<RankingType, int64_t> Places;
    // When the locals last came to the lord with caravans, help or attacks, and when they will do so next.
    DateTime LastVisit;
    DateTime NextVisit;
    // When one of the lord's holdings was last attacked, whoever won.
    DateTime LastAssault;
    RECORD(Persona, Temper, Country, Acquaintances, Points, Recovery, Places, LastVisit, NextVisit, LastAssault)
};

struct Comment
{
    int64_t ID = NONE;
    int HeroID = 0;
    int64_t LordID = NONE;
    std::string Text;
    DateTime Time;
    std::vector<int64_t> LikerIDs;
    std::vector<int64_t> ReporterIDs;
    RECORD(Comment, ID, HeroID, LordID, Text, Time, LikerIDs, ReporterIDs)
};

struct ChatLine
{
    int64_t ID = NONE;
    ChattingMessageClass Class{};
    int64_t LordID = NONE;
    Phrase Text;
    DateTime Time;
    RECORD(ChatLine, ID, Class, LordID, Text, Time)
};

struct Channel
{
    std::vector<ChatLine> Lines;
    RECORD(Channel, Lines)
};

// A request that the server makes in a lord's name at this time. It goes through the same rule as a player's request.
struct Errand
{
    int64_t ID = NONE;
    DateTime Time;
    int64_t LordID = NONE;
    // The holding that the request refers to.
    int64_t HoldingID = NONE;
    int ProtocolID = 0;
    Json Request;
    // When the request is made, its "NickName" is set to the current name of this lord. NONE if it needs no name.
    int64_t NamedID = NONE;
    RECORD(Errand, ID, Time, LordID, HoldingID, ProtocolID, Request, NamedID)
};
} // namespace LocalServer
