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

// How a lord answers requests, if the server plays this lord.
NAMED_ENUM(Temper, None = -1, Friendly, Proud, Silent);

// A lord's relations with one other lord.
struct Acquaintance
{
    // How much the lord likes the other. It rises with each trade.
    int Liking = 0;
    int64_t LastTradeGold = 0;
    // When the two traded. Times before yesterday are removed at the next trade.
    std::vector<DateTime> Deals;
    // When the lord last collected diamonds from the other. Lords of the same family can do so once a day.
    DateTime BonusTime;
    RECORD(Acquaintance, Liking, LastTradeGold, Deals, BonusTime)
};

// A lord's relations with the other lords, and the lord's standing in the rankings.
struct Persona
{
    // Whether the server plays this lord.
    bool IsLocal() const { return Temper != Temper::None; }

    // `None` for a player.
    LocalServer::Temper Temper = Temper::None;
    // The two-letter code, or empty if unknown.
    std::string Country;
    std::map<int64_t, Acquaintance> Acquaintances;
    // The lord's points in the rankings that count actions, such as attacks.
    std::map<RankingType, int64_t> Points;
    // Only for a lord whom the server plays: when the wounded units and heroes are well again.
    DateTime Recovery;
    // The lord's place in each ranking at the last midnight.
    std::map<RankingType, int64_t> Places;
    // Lords whom the server plays visit this lord to trade, help or attack. These are the times of their last and their
    // next visit.
    DateTime LastVisit;
    DateTime NextVisit;
    // When another lord last attacked this lord, whoever won.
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

// A request that the server will make for a lord at the time `Time`. It is handled like a player's request.
struct Errand
{
    int64_t ID = NONE;
    DateTime Time;
    int64_t LordID = NONE;
    int64_t HoldingID = NONE;
    int ProtocolID = 0;
    Json Request;
    // The ID of the lord whose current name is added to the request as "NickName", or NONE.
    int64_t NamedID = NONE;
    RECORD(Errand, ID, Time, LordID, HoldingID, ProtocolID, Request, NamedID)
};
} // namespace LocalServer
