#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"

class TerritoryData;
struct HeroCorpsData;
struct TerritoryHeroData;

// A corps that is being made or changed. The holding's own record stays as it is until the server has agreed.
class CorpsDraft
{
public:
    // Without a corps, or for a disbanded one, it takes the first free flag, and the suggested commander if he is free.
    CorpsDraft(Ptr<TerritoryData> holding, Ptr<HeroCorpsData> corps, const Ptr<TerritoryHeroData>& suggested);

    const TerritoryData& Holding() const { return *m_TerritoryData; }
    // A disbanded corps is formed again under its old ID. -1 for a new one.
    int64_t CorpsID() const;
    // Whether it changes a corps that has a commander.
    bool IsStanding() const;
    bool IsCorpsHero(int64_t hiredID) const;
    bool IsUnchanged() const;
    // On the positions.
    std::vector<Ptr<TerritoryHeroData>> Members() const;

    // These two free all positions; a new commander also begins without a formation.
    void SetCommander(Ptr<TerritoryHeroData> hero);
    void SetFormation(GLEnum::HeroFormation formation);
    void SetFlag(int flagID);
    // Nobody frees the position. A hero leaves the one that he had.
    void Place(int positionID, const Ptr<TerritoryHeroData>& hero);
    void RemoveCorpsHero(int64_t hiredID);
    // Those whom the holding no longer has.
    void RemoveGoneHeroes();

    Ptr<HeroCorpsData> m_HeroCorpsData; // none for a new one
    Ptr<TerritoryHeroData> m_CommanderHeroData;
    int m_CorpsFlagID = -1; // -1 when none is free
    GLEnum::HeroFormation m_SelectFormation = GLEnum::HeroFormation::NoFormation;
    OrderedMap<int, int64_t> m_CorpsHeroDict; // hired IDs by position

private:
    Ptr<TerritoryData> m_TerritoryData;
};
