#include "Project/Network/Http/Protocol/HeroSteps.h"

Edit<TerritoryData> HeroSteps::Holding()
{
    const Ptr<TerritoryData> current = CurrTerritory();
    return current ? current : MakePtr<TerritoryData>();
}

void HeroSteps::LetGo(int64_t hiredID)
{
    const Edit<TerritoryData> holding = Holding();
    if (const Ptr<TerritoryHeroData> hero = holding->GetHeroData(hiredID))
    {
        EditDM().AddCollectedHero(hero->m_ID, hero->m_Level);
        holding->UnhireHero(hiredID);
    }
}
