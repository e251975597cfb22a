#include "Tests/Support/SignedInTest.h"

#include "LocalServer/Turn.h"
#include "Programs/Support/QuickStart.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"

void SignedInTest::SignInAs(const std::string& lord)
{
    StartAs(lord);
    QuickStart(Server());
}

void SignedInTest::InviteToTavern(const std::vector<int>& heroIDs)
{
    Server().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            seat.holding.TempleOffers = heroIDs;
            seat.holding.VisitorsLeave = seat.now.AddDays(1);
        });
}

void SignedInTest::SendOnTotalPatrol(int heroID)
{
    const auto patrol = MakePtr<KingdomActionReqData>();
    patrol->m_ActionType = GLEnum::KingdomActionType::TotalExploration;
    patrol->SetStartTerritory(CurrTerritory());
    patrol->SetCorpsHeroes({CurrTerritory()->GetHeroDataByHeroID(heroID)});
    ASK(KingdomActionStart(patrol, callBack));
}
