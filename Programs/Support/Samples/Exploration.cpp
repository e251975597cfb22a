#include "Programs/Support/Samples.h"

#include "LocalServer/Formulas/Society.h"
#include "LocalServer/Realm/Exploring.h"
#include "LocalServer/Server.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Project/Data/Current.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Marches/AllExplorePopup/AllExplorePopup.h"
#include "Project/Popup/Shrines/HellgateInfoPopup/HellgateInfoPopup.h"

using Tab = HellgateInfoPopup::Tab;

namespace
{
enum class Stage
{
    Unformed,
    Gathering,
    Out,
    Resting
};

// Forms a party with the heroes of the player's family, and brings it to this stage. If the party sets out, one hero
// stays behind.
void FormParty(const LocalServer::Seat& shrine, Stage stage)
{
    using namespace LocalServer;
    Exploration& party = PartyOf(shrine);
    Lead(shrine, party, shrine.holding.Heroes.rbegin()->second);
    for (Lord* kin : FamilyOf(shrine, shrine.lord.ID))
        if (Hero* hero = VolunteerOf(AtHome(shrine, *kin)))
            Enlist(shrine, party, *hero);
    if (stage == Stage::Out)
    {
        party.ChosenIDs.pop_back();
        SetOut(shrine, party);
    }
    else if (stage == Stage::Resting)
        Disband(shrine, party);
}

// Opens the hellgate's popup, and taps these buttons.
std::function<void()> Gate(Tab tab, Stage stage = Stage::Unformed, const std::vector<std::string>& taps = {})
{
    return [=]
    {
        Samples::EnterShrine();
        if (stage != Stage::Unformed)
            LocalServing::TheServer().WithLord([=](const LocalServer::Seat& shrine) { FormParty(shrine, stage); });
        HellgateInfoPopup& popup = Samples::Show<HellgateInfoPopup>();
        popup.m_SelectedLandData = CurrTerritory()->GetLandData(GLEnum::BuildingType::HellGate);
        popup.SetActiveTab(int(tab));
        for (const std::string& button : taps)
            Player().Tap(button);
    };
}

void ShowCommanders()
{
    Samples::Show<AllExplorePopup>();
    Player().Tap("ChangeBtn");
}

const Samples::List EXPLORATION({
    {"Popup/HellgateInfoPopup", Gate(Tab::Explore, Stage::Gathering), "veteran"},
    {"Popup/HellgateInfoPopup.State", Gate(Tab::State), "veteran"},
    {"Popup/HellgateInfoPopup.Leaderless", Gate(Tab::Explore, Stage::Unformed, {"HeadUI/Select"}), "veteran"},
    {"Popup/HellgateInfoPopup.Resting", Gate(Tab::Explore, Stage::Resting), "veteran"},
    {"Popup/HellgateUserMngPopup", Gate(Tab::Explore, Stage::Gathering, {"MemberBtn"}), "veteran"},
    {"Popup/HellgateUserMngPopup.Out", Gate(Tab::Explore, Stage::Out, {"MemberBtn"}), "veteran"},
    {"Popup/HellgateUserInvitePopup", Gate(Tab::Explore, Stage::Gathering, {"MemberBtn", "Invite"}), "veteran"},
    {"Popup/AllExplorePopup", Samples::Show<AllExplorePopup>, "veteran"},
    {"Popup/AllExplorePopup.Commander", ShowCommanders, "veteran"},
    {"Popup/AllExplorePopup.Nobody", Samples::Show<AllExplorePopup>, "new"},
});
} // namespace
