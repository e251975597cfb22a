#include "Programs/Support/Samples.h"

#include "Project/Data/Army/ArmPresetData.h"
#include "Project/Data/Army/ArmUnitEdit.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Army/ArmHealingPopup/ArmHealingPopup.h"
#include "Project/Popup/Army/ArmSettingPopup/ArmSettingPopup.h"
#include "Project/Popup/Army/ArmUnitDeployPopup/ArmUnitDeployPopup.h"
#include "Project/Popup/Army/ArmUnitDrillPopup/ArmUnitDrillPopup.h"
#include "Project/Popup/Army/ArmUnitProfilePopup/ArmUnitProfilePopup.h"
#include "Project/Popup/Army/BarracksInfoPopup/BarracksInfoPopup.h"
#include "Project/Popup/Army/MercenaryRecruitPopup/MercenaryRecruitPopup.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Army/MilitaryDetailPopup/MilitaryDetailPopup.h"
#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"
#include "Project/Popup/Army/MilitaryPopup/MilitaryPopup.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/Heroes/CorpsFlagSelectPopup/CorpsFlagSelectPopup.h"
#include "Project/Popup/Heroes/CorpsHeroProfilePopup/CorpsHeroProfilePopup.h"

using namespace GLEnum;
using Samples::Show;

namespace
{
// Heroes and units of the lord in LocalServer/Data/Lords/veteran.json.
constexpr int COMMANDER = 801, FOLLOWER = 701, FREE = 702;
constexpr int SPEARMAN = 102, LANCER = 202, CAMEL_TRAIN = 703;

Ptr<TerritoryHeroData> Hired(int heroID)
{
    return CurrTerritory()->GetHeroDataByHeroID(heroID);
}

Ptr<HeroCorpsData> FirstCorps()
{
    return CurrTerritory()->GetHeroCorpsData(Hired(COMMANDER)->m_HiredID);
}

void ShowBarracks()
{
    auto& popup = Show<BarracksInfoPopup>();
    popup.m_SelectedLandData = CurrTerritory()->GetLandData(BuildingType::BarracksPrimary);
    popup.SetActiveTab(int(BarracksInfoType::Drill));
}

void ShowWounded()
{
    auto& popup = Show<ArmUnitProfilePopup>();
    popup.m_SelectedArmUnitData = DM::Inst().GetArmUnitData(LANCER);
    popup.m_SelectedArmCorpsData = CurrTerritory()->m_ArmUnitInjuredData;
    popup.m_ArmUnitDeleteType = ArmUnitDeleteType::InjuredUnit;
}

void ShowDeploy()
{
    auto& popup = Show<ArmUnitDeployPopup>();
    popup.m_Edit = MakePtr<ArmUnitEdit>(CurrTerritory(), Hired(COMMANDER));
    popup.m_SelectedArmUnitData = DM::Inst().GetArmUnitData(LANCER);
}

void ShowPresets()
{
    const auto presets = MakePtr<ArmPresetData>();
    presets->SetArmPreset("Home guard", CurrTerritory()->m_ArmCorpsData->m_ArmUnitDict);
    presets->SetArmPreset("Riders", Hired(COMMANDER)->m_ArmCorpsData.m_ArmUnitDict);
    Show<ArmSettingPopup>().m_ArmPresetData = presets;
}

void ShowMercenaries()
{
    auto& popup = Show<MercenaryRecruitPopup>();
    popup.m_KingdomLandData = MakePtr<KingdomLandData>();
    popup.m_CorpsTerritoryData = MakePtr<TerritoryData>();
    Edit(popup.m_CorpsTerritoryData)->SetArmUnitCount(CAMEL_TRAIN, 40);
}

void ShowMarch()
{
    const auto march = MakePtr<ActionData>();
    march->m_HeroHiredIDList = FirstCorps()->CorpsHiredIDList();
    march->m_MasterHeroData = Hired(COMMANDER);
    Show<MilitaryDetailPopup>().m_ActionData = march;
}

void ShowCorps(CorpsCreatePopupType tab, HeroFormation formation)
{
    auto& popup = Show<CorpsCreatePopup>();
    popup.m_HeroCorpsData = FirstCorps();
    Edit(popup.m_HeroCorpsData)->m_FormationID = formation;
    popup.SetActiveTab(int(tab));
}

void ShowCandidate()
{
    auto& popup = Show<CorpsHeroProfilePopup>();
    popup.m_HeroData = Hired(FREE);
    popup.m_OnAssign = [] {};
}

std::vector<Samples::Sample> Formations()
{
    std::vector<Samples::Sample> samples;
    for (const HeroFormation formation : HeroUnitData::FormationOrder())
        samples.push_back({"Popup/CorpsCreatePopup." + NameOf(formation),
                           [formation] { ShowCorps(CorpsCreatePopupType::Hero, formation); }, "veteran"});
    return samples;
}

const Samples::List FORMATIONS(Formations());

const Samples::List ARMY({
    {"Popup/BarracksInfoPopup", ShowBarracks, "veteran"},
    {"Popup/ArmUnitDrillPopup", [] { Show<ArmUnitDrillPopup>().m_ArmUnitData = DM::Inst().GetArmUnitData(SPEARMAN); },
     "veteran"},
    {"Popup/ArmUnitProfilePopup", ShowWounded, "veteran"},
    {"Popup/ArmHealingPopup", Show<ArmHealingPopup>, "veteran"},
    {"Popup/MercenaryRecruitPopup", ShowMercenaries, "veteran"},
    {"Popup/MilitaryCorpsPopup", [] { Show<MilitaryCorpsPopup>().m_SelectedHeroData = Hired(COMMANDER); }, "veteran"},
    {"Popup/MilitaryCorpsPopup.Follower", [] { Show<MilitaryCorpsPopup>().m_SelectedHeroData = Hired(FOLLOWER); },
     "veteran"},
    {"Popup/ArmUnitDeployPopup", ShowDeploy, "veteran"},
    {"Popup/ArmSettingPopup", ShowPresets, "veteran"},
    {"Popup/MilitaryPopup", Show<MilitaryPopup>, "veteran"},
    {"Popup/MilitaryPopup.Heroes", [] { Show<MilitaryPopup>().SetActiveTab(int(MilitaryType::CorpsForm)); }, "veteran"},
    {"Popup/MilitaryPopup.Corps", [] { Show<MilitaryPopup>().SetActiveTab(int(MilitaryType::CorpsDetail)); },
     "veteran"},
    {"Popup/MilitaryMovementPopup", Show<MilitaryMovementPopup>, "veteran"},
    {"Popup/MilitaryDetailPopup", ShowMarch, "veteran"},
    {"Popup/CorpsCreatePopup", [] { ShowCorps(CorpsCreatePopupType::Corp, HeroFormation::Wedge); }, "veteran"},
    {"Popup/CorpsCreatePopup.New", Show<CorpsCreatePopup>, "veteran"},
    {"Popup/CorpsFlagSelectPopup",
     [] {
         Show<CorpsFlagSelectPopup>().m_SelectableFlagIDList = {1, 2, 4};
     },
     "veteran"},
    {"Popup/CorpsHeroProfilePopup", ShowCandidate, "veteran"},
});
} // namespace
