#include "Programs/Support/Samples.h"

#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"
#include "Project/Popup/Heroes/HeroMessagePopup/HeroMessagePopup.h"
#include "Project/Popup/Heroes/HeroNewSkillInfoPopup/HeroNewSkillInfoPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Heroes/HeroViews.h"
#include "Project/Popup/Heroes/TempleNewHeroPopup/TempleNewHeroPopup.h"

using namespace HeroViews;
using Samples::Show;
using Card = HeroCardProfilePopup;

namespace
{
constexpr int COMMANDER = 801;

Ref<Card> ShowCard()
{
    return Card::Show(CurrTerritory()->GetHeroDataByHeroID(COMMANDER));
}

// The one whose name takes the most room.
Ptr<HeroUnitData> OfGrade(int grade)
{
    std::vector<Ptr<HeroUnitData>> heroes;
    for (int id = grade * 100 + 1; id <= grade * 100 + 2; ++id)
        heroes.push_back(DM::Inst().GetHeroUnitData(id));
    return std::ranges::max(heroes, {}, [](const auto& hero) { return hero->Name().size(); });
}

void ShowMessage()
{
    HeroMessagePopup& popup = Show<HeroMessagePopup>();
    popup.m_HeroUnitData = DM::Inst().GetHeroUnitData(Tuning().m_ShrineCorpsCallHeroID);
    popup.m_MsgText = popup.m_HeroUnitData->Description();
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

const Samples::List HEROES({
    {"Popup/HeroCardProfilePopup", ShowCard, "veteran"},
    {"Popup/HeroCardProfilePopup.Items", [] { ShowCard()->SetLeftActiveTab(Card::LeftTab::Item); }, "veteran"},
    {"Popup/HeroCardProfilePopup.Skills", [] { ShowCard()->SetRightActiveTab(Card::RightTab::Skill); }, "veteran"},
    {"Popup/HeroCardProfilePopup.OneStar", [] { Card::Show(OfGrade(1)); }, "new"},
    {"Popup/HeroCardProfilePopup.TenStars", [] { Card::Show(OfGrade(10))->SetRightActiveTab(Card::RightTab::Detail); },
     "new"},
    {"Popup/HeroSelectPopup", [] { ShowPicker(GLEnum::HeroSelectionType::NoArmCorp); }, "veteran"},
    {"Popup/HeroSelectPopup.Commander", [] { ShowPicker(GLEnum::HeroSelectionType::CorpsComdHero); }, "veteran"},
    {"Popup/TempleNewHeroPopup", [] { Show<TempleNewHeroPopup>().m_HeroUnitData = OfGrade(8); }, "new"},
    {"Popup/TempleNewHeroPopup.FromItem", [] { Show<NewHeroInfoPopup>().m_HeroUnitData = OfGrade(4); }, "new"},
    {"Popup/HeroMessagePopup", ShowMessage, "new"},
    {"Popup/HeroNewSkillInfoPopup", ShowNewSkills, "veteran"},
});
} // namespace
