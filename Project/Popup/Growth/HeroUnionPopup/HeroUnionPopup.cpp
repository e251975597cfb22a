#include "Project/Popup/Growth/HeroUnionPopup/HeroUnionPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/FlourishUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;

void HeroUnionPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroUnionPopup));
    view.On(ButtonTrigger::OnClick, "OK", HANDLER(OnBtnOKClick));
    view.On(ButtonTrigger::OnClick, "Cancel", HANDLER(ClosePopup));
    view.On(ButtonTrigger::OnClick, "EndBtn", HANDLER(ClosePopup));
    CurrTerritory()->HeroCountUpdatedCallBack.Add(HANDLER(OnRosterChanged));
    ShowPlan();
    ScalablePopupBase::InitScripts();
}

void HeroUnionPopup::ShowPlan() const
{
    const View view = m_PopupPanelObj;
    const Hero &target = m_TargetHeroUnitData, &first = m_ExpHeroUnitDataList.at(0);
    const int64_t gain = UnionExperience(m_ExpHeroUnitDataList);
    for (const auto& [card, hero, count] :
         {std::tuple("ExpHero", first, gain), {"TargetHero", target, target->m_ExpPoint}})
    {
        ShowPortrait(view, card, hero);
        ShowExperience(view.At(card).At("ExpBar"), *hero);
        view.At(card).SetText("ExpBar/Label", StringUtil::GetCountString(COUNT_MAX_EXP, count));
    }

    const int others = int(m_ExpHeroUnitDataList.size()) - 1;
    view.SetText("DescLabel", Words(others > 0 ? HeroUnionDescriptionMessage2 : HeroUnionDescriptionMessage,
                                    NameOfHero(target), NameOfHero(first),
                                    target->NextLevelAppendExp(target->m_Level, target->m_ExpPoint, gain), others));
}

void HeroUnionPopup::OnRosterChanged()
{
    StartRoutine(this, DropWhoLeft());
}

// Removes dismissed heroes from the planned union.
Routine HeroUnionPopup::DropWhoLeft()
{
    // After a successful union, the popup shows the result and must stay as it is. The sign of this is that "ButtonUI"
    // is hidden by the next frame.
    co_await NextFrame();
    if (!View(m_PopupPanelObj)["ButtonUI"]->IsActive())
        co_return;
    std::erase_if(m_ExpHeroUnitDataList, HasLeft);
    if (HasLeft(m_TargetHeroUnitData) || m_ExpHeroUnitDataList.empty())
        ClosePopup();
    else
        ShowPlan();
}

void HeroUnionPopup::HidePopup()
{
    if (!m_Effect.IsRunning())
        ScalablePopupBase::HidePopup();
}

void HeroUnionPopup::OnBGClick()
{
    if (!m_Effect.IsRunning())
        ScalablePopupBase::OnBGClick();
}

void HeroUnionPopup::OnBtnOKClick()
{
    const std::vector<Hero>& givers = m_ExpHeroUnitDataList;
    if (!std::ranges::all_of(givers, CheckUnlocked))
        return;
    if (std::ranges::any_of(givers, [](const Hero& hero) { return CurrTerritory()->IsHeroCorpsData(hero->m_HiredID); }))
        return GL::Inst().ShowAlertPopup(CantUnhireLordHeroTitle, CantUnhireLordHeroMessage);
    ConfirmLossOfItems(std::ranges::any_of(givers, [](const Hero& hero) { return hero->HaveItem(); }),
                       HANDLER(CallHeroUnion));
}

void HeroUnionPopup::CallHeroUnion()
{
    const TerritoryHeroData& target = *m_TargetHeroUnitData;
    std::vector<int64_t> giverIDs;
    for (const Hero& giver : m_ExpHeroUnitDataList)
        giverIDs.push_back(giver->m_HiredID);
    if (std::ranges::count(giverIDs, target.m_HiredID) > 0)
        return GL::Inst().ShowAlertPopup(UnknownErrorTitle, UnknownErrorMessage, HANDLER(ClosePopup));

    const auto show =
        [this, level = target.m_Level, exp = target.m_ExpPoint, gain = UnionExperience(m_ExpHeroUnitDataList)]
    { m_Effect = StartRoutine(this, ShowHeroUnionEffect(level, exp, gain)); };
    using Result = UnionTerritoryHeroCBData;
    HttpNetMgr().UnionTerritoryHero(
        target.m_HiredID, giverIDs,
        Reply(&Result::UnionResCode)
            .Then({this, show})
            .Alert(Result::UNION_FAIL_LORDHERO, CantUnhireLordHeroTitle, CantUnhireLordHeroMessage)
            .Alert(Result::UNION_FAIL_DEFAULTHERO, CantUnhireDefaultHeroTitle, CantUnhireDefaultHeroMessage)
            .Invalid({Result::UNION_FAIL_INVALIDHERO})
            .Alert(Result::UNION_FAIL_LOCKHERO, CantLockHeroTitle, CantLockHeroMessage));
}

Routine HeroUnionPopup::ShowHeroUnionEffect(int beforeLevel, int64_t beforeExp, int64_t gain)
{
    constexpr float FLIGHT = 0.5f;
    const View view = m_PopupPanelObj;
    const Ref<PopupCommonHeroProfileUI> portrait = view.Get<PopupCommonHeroProfileUI>("TargetHero");
    for (const char* part : {"DescLabel", "ExpHero/ExpBar", "TargetHero/ExpBar", "ButtonUI"})
        view.Show(part, false);
    portrait->SetTap(PortraitTap::No);
    view.Get<PopupCommonHeroProfileUI>("ExpHero")->SetTap(PortraitTap::No);
    SpinTogether(view["ExpHero"], view["TargetHero"], FLIGHT);
    co_await Seconds(FLIGHT);

    view.Show("Arrow", false);
    view.Show("ResultBar", true);
    co_await Until(StartRoutine(this, UpdateExpLevelUp(view.At("ResultBar"), view.At("TargetHero"),
                                                       m_TargetHeroUnitData, beforeLevel, beforeExp, gain)));
    view.Get<FlourishUI>("EffectUI")->Play(Flourish::Firework);
    view.Show("ResultLabel", true);
    co_await Seconds(0.1f);

    CurrTerritory()->SklllNotifyMgr().CheckHeroNewSkill(m_TargetHeroUnitData, beforeLevel);
    portrait->SetTap(PortraitTap::Card);
    view.Show("EndBtn", true);
}
