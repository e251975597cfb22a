#include "Programs/Support/Samples.h"

#include "LocalServer/Server.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Project/Data/Current.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Scenes/TerrShriScene.h"

using enum GLEnum::BuildingType;

namespace
{
void Open(GLEnum::BuildingType hall, int tab)
{
    TerrShriScene::Current()->ShowBuildingInfoPopup(hall, CurrTerritory()->GetLandData(hall), tab);
}

std::function<void()> Hall(GLEnum::BuildingType hall, int tab)
{
    return [=]
    {
        Samples::EnterShrine();
        Open(hall, tab);
    };
}

void ShowCandidatesAndLord()
{
    Hall(Shrine, 1)();
    Player().Tap("LordInfoBtn");
}

void ShowPromotion()
{
    LocalServing::TheServer().WithLord(
        [](const LocalServer::Seat& seat)
        {
            LocalServer::Kingdom& kingdom = seat.realm.Kingdoms[seat.holding.Place.KingdomID];
            kingdom.Message = "Three town sites by the river, and no tax worth the name.";
            kingdom.MessageTerm = LocalServer::Task::From(seat.now.AddHours(-9), 86400);
        });
    Hall(Delphi, 1)();
}

const Samples::List SHRINE({
    {"Popup/ShrineInfoPopup", ShowCandidatesAndLord, "veteran"},
    {"Popup/ShrineInfoPopup.State", Hall(Shrine, 0), "veteran"},
    {"Popup/ShrineInfoPopup.Lord", Hall(Shrine, 2), "veteran"},
    {"Popup/DelphiInfoPopup", Hall(Delphi, 0), "veteran"},
    {"Popup/DelphiInfoPopup.Promotion", ShowPromotion, "veteran"},
    {"Popup/TaxOfficeInfoPopup", Hall(TaxOffice, 0), "veteran"},
    {"Popup/TaxOfficeInfoPopup.Collection", Hall(TaxOffice, 1), "veteran"},
    {"Popup/TaxOfficeInfoPopup.Buy", Hall(TaxOffice, 2), "veteran"},
    {"Popup/HellgateInfoPopup.Quests", Hall(HellGate, 1), "veteran"},
});
} // namespace
