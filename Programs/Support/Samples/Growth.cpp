#include "Programs/Support/Samples.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Growth/HeroAttrTransPopup/HeroAttrTransPopup.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransActionPopup.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransPopup.h"
#include "Project/Popup/Growth/HeroTrainingPopup/HeroTrainingPopup.h"
#include "Project/Popup/Growth/HeroUnionPopup/HeroUnionPopup.h"
#include "Project/Popup/Growth/TrainingHeroInfoPopup/TrainingHeroInfoPopup.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using Samples::Show;

namespace
{
Hero Owned(int heroID)
{
    return CurrTerritory()->GetHeroDataByHeroID(heroID);
}

auto Hall(int tab, int subTab)
{
    return [=]
    {
        TrainingHeroInfoPopup& hall = Show<TrainingHeroInfoPopup>();
        hall.m_SelectedLandData = CurrTerritory()->GetLandData(GLEnum::BuildingType::TrainingHero);
        hall.SetActiveTab(tab);
        hall.SetSubTab(tab, subTab);
    };
}

template <class Popup>
Popup& Transmit(int slotID)
{
    Popup& popup = Show<Popup>();
    static_cast<HeroTransmission&>(popup) = {Owned(702), Owned(703), slotID, slotID};
    return popup;
}

void ShowUnion()
{
    HeroUnionPopup& popup = Show<HeroUnionPopup>();
    popup.m_TargetHeroUnitData = Owned(105);
    popup.m_ExpHeroUnitDataList = {Owned(702), Owned(703)};
}

void ShowSkillQuestion()
{
    HeroSkillTransConfirmPopup& popup = Show<HeroSkillTransConfirmPopup>();
    popup.m_SelectedSkillData = SkillIn(Owned(702), 0);
    popup.m_TargetSkillData = SkillIn(Owned(703), 0);
}

const Samples::List GROWTH({
    {"Popup/TrainingHeroInfoPopup", Hall(1, 0), "veteran"},
    {"Popup/TrainingHeroInfoPopup.Special", Hall(1, 1), "veteran"},
    {"Popup/TrainingHeroInfoPopup.Union", Hall(2, 0), "veteran"},
    {"Popup/TrainingHeroInfoPopup.Skill", Hall(2, 1), "veteran"},
    {"Popup/HeroTrainingPopup", [] { Show<HeroTrainingPopup>().m_HeroUnitData = Owned(601); }, "veteran"},
    {"Popup/HeroUnionPopup", ShowUnion, "veteran"},
    {"Popup/HeroSkillTransPopup", [] { Transmit<HeroSkillTransPopup>(-1); }, "veteran"},
    {"Popup/HeroSkillTransConfirmPopup", ShowSkillQuestion, "veteran"},
    {"Popup/HeroSkillTransActionPopup",
     [] { Transmit<HeroSkillTransActionPopup>(0).m_SelectedPaymentType = GLEnum::SkillTransPayType::Gold; }, "veteran"},
    {"Popup/HeroAttrTransPopup", [] { Transmit<HeroAttrTransPopup>(-1); }, "veteran"},
    {"Popup/HeroAttrTransPopup.Fixed", [] { Transmit<HeroAttrTransPopup>(4); }, "veteran"},
    {"Popup/HeroAttrTransActionPopup", [] { Transmit<HeroAttrTransActionPopup>(4); }, "veteran"},
});
} // namespace
