#include "Project/Network/Http/Protocol/HeroSteps.h"

Ptr<TerritoryData> HeroSteps::Holding()
{
    const Ptr<TerritoryData> current = CurrTerritory();
    return current ? current : MakePtr<TerritoryData>();
}

void HeroSteps::LetGo(int64_t hiredID)
{
    const Ptr<TerritoryData> holding = Holding();
    if (const Ptr<TerritoryHeroData> hero = holding->GetHeroData(hiredID))
    {
        DM::Inst().AddCollectedHero(hero->m_ID, hero->m_Level);
        holding->UnhireHero(hiredID);
    }
}
