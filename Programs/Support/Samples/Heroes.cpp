#include "Programs/Support/Samples.h"

#include "Project/Data/Edit.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Heroes/HeroActionPopup/HeroActionPopup.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"
#include "Project/Popup/Heroes/HeroMessagePopup/HeroMessagePopup.h"
#include "Project/Popup/Heroes/HeroNewSkillInfoPopup/HeroNewSkillInfoPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/CastleInfoPopup/CastleInfoPopup.h"
#include "Project/Popup/Town/HeroDeployBuildingPopup/HeroDeployBuildingPopup.h"
#include "Project/Popup/Town/HeroPatrolPopup/HeroPatrolPopup.h"
#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"
#include "Project/Popup/Town/TempleInfoPopup/TempleInfoPopup.h"

using enum GLEnum::BuildingType;
using Samples::Show;
using Card = HeroCardProfilePopup;

namespace
{
constexpr int COMMANDER = 801;

Ref<Card> ShowCard()
{
    return Card::Show(CurrTerritory()->GetHeroDataByHeroID(COMMANDER));
}

void ShowRipeHero()
{
    Edit(CurrTerritory()->GetHeroDataByHeroID(COMMANDER))->m_Level = Tuning().m_HeroMaxLevel;
    ShowCard();
}

// The hero of this grade with the longest name.
Ptr<HeroUnitData> OfGrade(int grade)
{
    std::vector<Ptr<HeroUnitData>> heroes;
    for (int id = grade * 100 + 1; id <= grade * 100 + 6; ++id)
        heroes.push_back(DM::Inst().GetHeroUnitData(id));
    return std::ranges::max(heroes, {}, [](const auto& hero) { return hero->Name().size(); });
}

void ShowMessage()
{
    HeroMessagePopup& popup = Show<HeroMessagePopup>();
    popup.m_HeroUnitData = DM::Inst().GetHeroUnitData(Tuning().m_ShrineCorpsCallHeroID);
    popup.m_MsgText = Words(Message::HellCallSuccess);
}

void ShowNewSkills()
{
    const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(COMMANDER);
    const auto notice = MakePtr<HeroNewSkillData>();
    *notice = {hero, {hero->GetBasicSkillDataList(false).back()}, {hero->GetBasicPropertyDataList(false).front()}, {}};
    Show<HeroNewSkillInfoPopup>().m_News = {.notice = notice, .isLast = false};
}

void ShowPicker(GLEnum::HeroSelectionType type)
{
    HeroSelectPopup& picker = Show<HeroSelectPopup>();
    picker.m_HeroSelectionType = type;
    picker.m_CurSelectedHeroData = CurrTerritory()->GetHeroDataByHeroID(COMMANDER);
}

void ShowHealing()
{
    TerritoryData& holding = *Edit(CurrTerritory());
    Edit(holding.GetHeroDataByHeroID(COMMANDER))->m_HitPoint = 0;
    const auto line = MakePtr<HeroHealingData>();
    line->m_HeroData = holding.GetLordHero();
    line->m_StartTime = TimeMgr().ServerTime().AddSeconds(-400);
    line->m_ReqTime = 1620;
    holding.m_HealingDataDict.Set(line->m_HealingID, line);
    Show<HeroHealingPopup>();
}

template <class Popup>
void ShowBuilding(GLEnum::BuildingType type, typename Popup::Tab tab)
{
    Popup& popup = Show<Popup>();
    popup.m_SelectedLandData = CurrTerritory()->GetLandData(type);
    popup.SetActiveTab(int(tab));
}

void ShowDeployment()
{
    Show<HeroDeployBuildingPopup>().m_BuildingData = CurrTerritory()->GetLandData(Farm)->m_BuildingData;
}

const Samples::List POSTS({
    {"Popup/TempleInfoPopup", [] { ShowBuilding<TempleInfoPopup>(Temple, TempleInfoPopup::Tab::Employ); }, "veteran"},
    {"Popup/CastleInfoPopup", [] { ShowBuilding<CastleInfoPopup>(Castle, CastleInfoPopup::Tab::BuildingHero); },
     "veteran"},
    {"Popup/CastleInfoPopup.Lord", [] { ShowBuilding<CastleInfoPopup>(Castle, CastleInfoPopup::Tab::LordInfo); },
     "veteran"},
    {"Popup/LordSelectPopup", Show<LordSelectPopup>, "veteran"},
    {"Popup/HeroPatrolPopup", Show<HeroPatrolPopup>, "veteran"},
    {"Popup/HeroDeployBuildingPopup", ShowDeployment, "veteran"},
    {"Popup/HeroHealingPopup", ShowHealing, "veteran"},
});

const Samples::List HEROES({
    {"Popup/HeroActionPopup", [] { HeroActionPopup::Show(); }, "veteran"},
    {"Popup/HeroActionPopup.Sent", [] { HeroActionPopup::Show(HeroActionPopup::Tab::Dispatching); }, "veteran"},
    {"Popup/HeroActionPopup.Guests", [] { HeroActionPopup::Show(HeroActionPopup::Tab::Dispatched); }, "veteran"},
    {"Popup/HeroActionPopup.ArmyBases", [] { HeroActionPopup::Show(HeroActionPopup::Tab::ArmyBase); }, "veteran"},
    {"Popup/HeroCardProfilePopup", ShowCard, "veteran"},
    {"Popup/HeroCardProfilePopup.Evolution", ShowRipeHero, "veteran"},
    {"Popup/HeroCardProfilePopup.Items", [] { ShowCard()->SetLeftActiveTab(Card::LeftTab::Item); }, "veteran"},
    {"Popup/HeroCardProfilePopup.Skills", [] { ShowCard()->SetRightActiveTab(Card::RightTab::Skill); }, "veteran"},
    {"Popup/HeroCardProfilePopup.OneStar", [] { Card::Show(OfGrade(1)); }, "new"},
    {"Popup/HeroCardProfilePopup.TenStars", [] { Card::Show(OfGrade(10))->SetRightActiveTab(Card::RightTab::Detail); },
     "new"},
    {"Popup/HeroSelectPopup", [] { ShowPicker(GLEnum::HeroSelectionType::NoArmCorp); }, "veteran"},
    {"Popup/HeroSelectPopup.Commander", [] { ShowPicker(GLEnum::HeroSelectionType::CorpsComdHero); }, "veteran"},
    {"Popup/TempleNewHeroPopup", [] { Show<TempleNewHeroPopup>().m_HeroUnitData = OfGrade(8); }, "veteran"},
    {"Popup/TempleNewHeroPopup.FromItem", [] { Show<NewHeroInfoPopup>().m_HeroUnitData = OfGrade(4); }, "veteran"},
    {"Popup/HeroMessagePopup", ShowMessage, "veteran"},
    {"Popup/HeroNewSkillInfoPopup", ShowNewSkills, "veteran"},
});
} // namespace
