#include "Project/Popup/Heroes/CorpsHeroProfilePopup/CorpsHeroProfilePopup.h"

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr size_t MAX_GAUGE = 4;

void ShowStats(const View& view, const TerritoryHeroData& hero)
{
    using enum Caption;
    const auto [strength, intelligence, dexterity, condition, charm, luck, leadership, statesmanship] = hero.Stats();
    const std::pair<Caption, int> stats[] = {{HeroLead, leadership},
                                             {HeroStrength, strength},
                                             {HeroCharm, charm},
                                             {HeroCondition, condition},
                                             {HeroPolitics, statesmanship},
                                             {HeroDexterity, dexterity},
                                             {HeroIntelligence, intelligence},
                                             {HeroLuck, luck}};
    const auto fill = [&](View cell, size_t index)
    {
        cell.SetText("CaptionLabel", stats[index].first);
        cell.SetText("ValueLabel", StringUtil::GetCountString(stats[index].second));
    };
    view.Repeat("Stat", std::size(stats), {240, -41}, fill, 2);
}

void ShowTrait(const View& view, const std::string& icon, const std::string& name)
{
    view.SetSprite("Icon", icon);
    view.SetText("ValueLabel", name);
}

void ShowGauge(const View& view, int value)
{
    view.Repeat("Pip", MAX_GAUGE, {30, 0},
                [value](View pip, size_t index) { pip.SetSprite("", int(index) < value ? "Star" : "Star_Empty"); });
}
} // namespace

void CorpsHeroProfilePopup::InitScripts()
{
    const View view = Contents();
    const TerritoryHeroData& hero = *m_HeroData;
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(m_HeroData);
    ShowStats(view, hero);
    ShowTrait(view["Section"], SNConst::GetArmMarkSpriteName(hero.m_ArmSectionType),
              StringUtil::GetArmSectionName(hero.m_ArmSectionType));
    ShowTrait(view["Region"], hero.RegionIconSpriteName(), hero.RegionName());
    ShowTrait(view["Position"], SNConst::HeroLikePositionIconSpriteName(hero.m_LikePosition),
              StringUtil::GetPositionName(hero.m_LikePosition));
    ShowGauge(view["Courage"], hero.m_ProCourage);
    ShowGauge(view["Intellect"], hero.m_ProIntellect);
    SetUpButtons();
    MiniFramePopupBase::InitScripts();
}

void CorpsHeroProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(Literal(DM::GetHeroUnitName(m_HeroData, User().m_NickName)));
}

void CorpsHeroProfilePopup::SetUpButtons()
{
    const TerritoryData& holding = *CurrTerritory();
    const int64_t id = m_HeroData->m_HiredID;
    const bool hasPost = holding.IsHeroDeployedBuilding(id) || holding.IsPatrolHero(id) || holding.IsTrainingHero(id) ||
                         holding.IsLordHero(*m_HeroData);
    const Handler<> action = hasPost ? Handler<>() : m_OnAssign ? m_OnAssign : m_OnDismiss;
    const char* button = !action ? "OK" : m_OnAssign ? "Assign" : "Dismiss";
    const View view = Contents();
    view.Show(button, true);
    view.OnTap(button, {this, [this, action]
                        {
                            action.CallIfAlive();
                            HidePopup();
                        }});
}
