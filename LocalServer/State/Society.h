#pragma once

#include "Engine/Data/Json.h"
#include "LocalServer/State/Phrase.h"
#include "Project/Data/GLEnum/Community.h"

namespace LocalServer
{
// Two lords of one family, or the first one's request.
struct FamilyTie
{
    int64_t ID = NONE;
    int64_t FromID = NONE;
    int64_t ToID = NONE;
    bool IsAccepted = false;
    DateTime Time;
    RECORD(FamilyTie, ID, FromID, ToID, IsAccepted, Time)
};

// How a local answers what he is asked.
NAMED_ENUM(Temper, None = -1, Friendly, Proud, Silent);

// A lord's dealings with one other.
struct Acquaintance
{
    // The like-o-meter.
    int Liking = 0;
    int64_t LastTradeGold = 0;
    // When their deals were closed; those before yesterday go with the next one.
    std::vector<DateTime> Deals;
    // When he last took the other's bonus diamond.
    DateTime BonusTime;
    RECORD(Acquaintance, Liking, LastTradeGold, Deals, BonusTime)
};

// A lord as the others know him.
struct Persona
{
    bool IsLocal() const { return Temper != Temper::None; }

    // None for a player.
    LocalServer::Temper Temper = Temper::None;
    // Two letters; empty while unknown.
    std::string Country;
    std::map<int64_t, Acquaintance> Acquaintances;
    // Of the rankings that count deeds.
    std::map<RankingType, int64_t> Points;
    // When the losses of a local return.
    DateTime Recovery;
    // By ranking, his place when the last day ended.
    std::map<RankingType, int64_t> Places;
    // When the neighbours last came to call, and when they are about to.
    DateTime LastVisit;
    DateTime NextVisit;
    // When an army last came for a holding of his, whoever won.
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

// A request that a lord will make at its time. It goes through the same rule as a player's.
struct Errand
{
    int64_t ID = NONE;
    DateTime Time;
    int64_t LordID = NONE;
    // Where he stands as he asks.
    int64_t HoldingID = NONE;
    int ProtocolID = 0;
    Json Request;
    // Whom the request names by the name that he has then.
    int64_t NamedID = NONE;
    RECORD(Errand, ID, Time, LordID, HoldingID, ProtocolID, Request, NamedID)
};
} // namespace LocalServer
