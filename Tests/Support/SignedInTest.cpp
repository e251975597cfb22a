#include "Tests/Support/SignedInTest.h"

#include "Programs/Support/QuickStart.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"

void SignedInTest::SignInAs(const std::string& lord)
{
    StartAs(lord);
    QuickStart(Server());
}

void SignedInTest::SendOnTotalPatrol(int heroID)
{
    const auto patrol = MakePtr<KingdomActionReqData>();
    patrol->m_ActionType = GLEnum::KingdomActionType::TotalExploration;
    patrol->SetStartTerritory(CurrTerritory());
    patrol->SetCorpsHeroes({CurrTerritory()->GetHeroDataByHeroID(heroID)});
    ASK(KingdomActionStart(patrol, callBack));
}
