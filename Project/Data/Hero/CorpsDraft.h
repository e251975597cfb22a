#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"

class TerritoryData;
struct HeroCorpsData;
struct TerritoryHeroData;

// A corps that the player is creating or changing. The corps in the holding changes only after the server has accepted
// this draft.
class CorpsDraft
{
public:
    // If `corps` is null or disbanded, `suggested` becomes the commander, unless that hero is busy in the holding.
    CorpsDraft(Ptr<TerritoryData> holding, Ptr<HeroCorpsData> corps, const Ptr<TerritoryHeroData>& suggested);

    const TerritoryData& Holding() const { return *m_TerritoryData; }
    // -1 for a new corps. A disbanded corps keeps its ID when it is formed again.
    int64_t CorpsID() const;
    // Whether `m_HeroCorpsData` is an existing corps that isn't disbanded.
    bool IsStanding() const;
    bool IsCorpsHero(int64_t hiredID) const;
    bool IsUnchanged() const;
    // The heroes on the formation's positions: all members except the commander.
    std::vector<Ptr<TerritoryHeroData>> Members() const;

    // The next two functions remove all heroes from their positions. `SetCommander` also resets the formation.
    void SetCommander(Ptr<TerritoryHeroData> hero);
    void SetFormation(GLEnum::HeroFormation formation);
    void SetFlag(int flagID);
    // Moves the hero to this position from any other position. If `hero` is null, the position becomes empty.
    void Place(int positionID, const Ptr<TerritoryHeroData>& hero);
    void RemoveCorpsHero(int64_t hiredID);
    // Removes the heroes whom the holding no longer has.
    void RemoveGoneHeroes();

    Ptr<HeroCorpsData> m_HeroCorpsData; // null for a new corps
    Ptr<TerritoryHeroData> m_CommanderHeroData;
    int m_CorpsFlagID = -1; // -1 if no flag is free
    GLEnum::HeroFormation m_SelectFormation = GLEnum::HeroFormation::NoFormation;
    OrderedMap<int, int64_t> m_CorpsHeroDict; // hired IDs by position

private:
    Ptr<TerritoryData> m_TerritoryData;
};
