#include "Project/Popup/Growth/CardTransferPopupBase.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Tweens.h"
#include "Engine/Scene/Application.h"
#include "Project/Popup/Common/FlourishUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;

namespace
{
// How many seconds the cards and the icons need to fly to the middle, or back. The target's card spins for twice as
// long.
constexpr float FLIGHT = 0.25f;
constexpr float ARROW_FADE = FLIGHT * 46 / 150;
// After how many seconds each arrow fades out. The outer arrows are first, and the middle one is last.
constexpr float ARROW_DELAYS[] = {FLIGHT * 33 / 150, FLIGHT * 65 / 150, FLIGHT * 97 / 150, FLIGHT * 65 / 150,
                                  FLIGHT * 33 / 150};
} // namespace

void CardTransferPopupBase::InitScripts()
{
    const View view = Contents();
    ShowPortrait(view, "TransProfileUI", m_TransHeroData);
    ShowPortrait(view, "TargetProfileUI", m_TargetHeroData);
    for (const char* name : {"TransProfileUI", "TargetProfileUI", "TransSkill", "TargetSkill"})
        m_Homes.emplace_back(view[name], view[name]->Position());
    view.On(ButtonTrigger::OnClick, "OKBtn", HANDLER(OnOKBtnClick));
    view.OnTap("CancelBtn", HANDLER(ClosePopup));
    view.OnTap("EndBtn", HANDLER(ClosePopup));
    view.OnTap("ResetBtn", HANDLER(ResetUIData));
    CurrTerritory()->HeroCountUpdatedCallBack.Add({this, [this] { StartRoutine(this, FollowRoster()); }});
    ResetUIData();
    ScalablePopupBase::InitScripts();
}

// Closes the popup if the player has dismissed one of the heroes. After a successful transfer a hero can
// be gone too, but then `m_CanParentClose` is set in the same frame. So wait for the next frame before checking it.
Routine CardTransferPopupBase::FollowRoster()
{
    co_await NextFrame();
    if (!m_CanParentClose && (HasLeft(m_TransHeroData) || HasLeft(m_TargetHeroData)))
        CloseWithOpener();
}

void CardTransferPopupBase::CloseWithOpener()
{
    m_CanParentClose = true;
    Dismiss();
}

void CardTransferPopupBase::ResetUIData()
{
    Contents().Get<FlourishUI>("EffectUI")->Clear();
    for (const auto& [piece, home] : m_Homes)
    {
        RemoveTweens(piece);
        piece->SetPosition(home);
    }
    // "OKBtn" appears where the player has just tapped "ResetBtn". A second tap must not pay for another try.
    App().Single<Input>().SkipTaps(Contents()["OKBtn"]);
    ShowButtons({"OKBtn", "CancelBtn"});
}

void CardTransferPopupBase::ShowButtons(std::initializer_list<std::string_view> shown)
{
    for (const std::string_view button : {"OKBtn", "CancelBtn", "EndBtn", "ResetBtn"})
        Contents().Show(button, std::ranges::count(shown, button) > 0);
}

void CardTransferPopupBase::AllowCardTaps(bool isAllowed)
{
    for (const char* card : {"TransProfileUI", "TargetProfileUI"})
        Contents().Get<PopupCommonHeroProfileUI>(card)->SetTap(isAllowed ? PortraitTap::Card : PortraitTap::No);
}

void CardTransferPopupBase::ShowEffect(Ending ending)
{
    // Set this before the effect plays, since `FollowRoster` reads it in the next frame.
    m_CanParentClose = ending != Ending::Failure;
    m_Effect = StartRoutine(this, Play(ending));
}

Routine CardTransferPopupBase::Play(Ending ending)
{
    const View view = Contents();
    const Ref<FlourishUI> flourish = view.Get<FlourishUI>("EffectUI");
    const Ref<SceneObject> giver = view["TransProfileUI"];
    ShowButtons({});
    AllowCardTaps(false);
    SpinTogether(giver, view["TargetProfileUI"], FLIGHT);
    for (const char* icon : {"TransSkill", "TargetSkill"})
        AddTween<TweenPosition>(view[icon], std::nullopt, {0, giver->Position().y}, {.duration = FLIGHT});
    FadeArrows(false);
    flourish->Play(Flourish::ElectricityBall);
    flourish->Play(Flourish::Smoke, ARROW_DELAYS[2]);
    co_await Seconds(2 * FLIGHT);

    flourish->ShowOutcome(ending != Ending::Failure, FLIGHT);
    if (ending == Ending::GiverLeaves)
    {
        // The icon of what was transferred moves below the target's card.
        view.Show("TargetSkill", false);
        AddTween<TweenPosition>(view["TransSkill"], std::nullopt, {0, m_Homes.back().second.y}, {.duration = FLIGHT});
        flourish->FadeOutSeal();
    }
    else
        FlyBack();
    OnEnding(ending);
    AllowCardTaps(true);
    ending == Ending::Failure ? ShowButtons({"ResetBtn", "CancelBtn"}) : ShowButtons({"EndBtn"});
}

void CardTransferPopupBase::FlyBack()
{
    for (const auto& [piece, home] : m_Homes)
    {
        RemoveTweens(piece);
        piece->SetAngles({});
        piece->SetActive(true);
        AddTween<TweenPosition>(piece, Vec2{0, home.y}, home, {.duration = FLIGHT});
    }
    FadeArrows(true);
}

void CardTransferPopupBase::FadeArrows(bool isBack)
{
    for (int number = 1; const float delay : ARROW_DELAYS)
    {
        const Ref<SceneObject> arrow = Contents()[Format("ArrowSprite{0:00}", number++)];
        RemoveTweens(arrow);
        AddTween<TweenAlpha>(arrow, std::nullopt, isBack ? 1.f : 0.f, {ARROW_FADE, isBack ? FLIGHT - delay : delay});
    }
}

void CardTransferPopupBase::HidePopup()
{
    if (!m_Effect.IsRunning())
        ScalablePopupBase::HidePopup();
}

void CardTransferPopupBase::OnBGClick()
{
    if (!m_Effect.IsRunning())
        ScalablePopupBase::OnBGClick();
}

void CardTransferPopupBase::DestroyPopup()
{
    if (m_CanParentClose)
        Report(m_CloseAction);
    ScalablePopupBase::DestroyPopup();
}
