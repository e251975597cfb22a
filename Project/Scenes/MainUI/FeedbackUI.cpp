#include "Project/Scenes/MainUI/FeedbackUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

using GLEnum::FeedbackType;

namespace
{
constexpr char BANNER[] = "FeedbackSprite";
constexpr char REPORT[] = "ReportSprite";

constexpr int64_t MAX_REPORT_COUNT = 9999;
constexpr float EFFECT_DELAY = 0.5f;
constexpr float EFFECT_TIME = 0.3f;
constexpr float EFFECT_START_SCALE = 0.8f;
constexpr float BG_ALPHA = 0.5f;
constexpr float AUTO_HIDE_DELAY = 2;
constexpr float HIDE_Y_OFFSET = 10;
constexpr float REPORT_CHECK_DELAY = 1;
constexpr float GIFT_EFFECT_TIME = 1;
constexpr float GIFT_FADE_TIME = 0.2f;

// Whether a banner confirms that the march has started. There is none for an attack on a camp or a village: the map
// shows a picture over that land instead.
bool HasBanner(const KingdomActionReqData& march)
{
    using enum GLEnum::KingdomLandType;
    constexpr GLEnum::KingdomLandType SMALL_FRY[] = {Crack,      BigCrack, MarketVil,  MineVil,
                                                     LoggingVil, FarmVil,  TradingVil, TradingVil2};
    if (march.m_ActionType != GLEnum::KingdomActionType::Attack)
        return march.m_ActionType == GLEnum::KingdomActionType::Dispatch;
    return !march.m_TargetLandData || std::ranges::count(SMALL_FRY, march.m_TargetLandData->m_LandType) == 0;
}

bool IsReportWelcome()
{
    using enum GLEnum::SceneType;
    const GLEnum::SceneType scene = SceneMgr().CurrSceneType();
    return (scene == TerritoryScene || scene == KingdomScene || scene == WorldScene) &&
           SceneMgr().NextSceneType() == None && MainUIManager::IsInit() && !PopupMgr().HasPopup();
}

Routine PlayBannerSound()
{
    co_await RealSeconds(EFFECT_DELAY);
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_Attack);
}
} // namespace

FeedbackUI& FeedbackMgr()
{
    return Manager<FeedbackUI>();
}

void FeedbackUI::Init()
{
    m_RootObj = GL::Inst().GameUIRootObj()->Load("Prefabs/UI/FeedbackUI");
    View(m_RootObj).On(ButtonTrigger::OnClick, "BGSprite", HANDLER(Hide));
    PopupMgr().PopupChangeCallBack.Add(HANDLER(OnPopupChange));
    SceneMgr().SceceUpdateCallback.Add(HANDLER(HideAtOnce));
    MarchNews::Inst().Started.Add(HANDLER(ShowFeedbackAction));
    HoldingNews::Inst().Report.Add(HANDLER(UpdateReportData));
}

Routine FeedbackUI::After(float seconds, void (FeedbackUI::*step)())
{
    co_await RealSeconds(seconds);
    (this->*step)();
}

// ---- Banners about marches, patrols and heroes in buildings

void FeedbackUI::ShowFeedbackBuildingUI(const Ptr<BuildingData>& building, const Ptr<TerritoryHeroData>& hero)
{
    ShowBanner(FeedbackType::Deploy,
               Words(Message::FeedbackBuildingDeploy, HeroViews::NameOfHero(hero), building->Name()));
}

void FeedbackUI::ShowFeedbackPatrolUI()
{
    ShowBanner(FeedbackType::Patrol, DisplayText(Message::FeedbackPatrol));
}

void FeedbackUI::ShowFeedbackAction(const Ptr<KingdomActionReqData>& march)
{
    if (HasBanner(*march))
        ShowBanner(FeedbackType::Action, Words(Message::FeedbackAttack, HeroViews::NameOfHero(march->MasterHero())));
}

void FeedbackUI::ShowBanner(FeedbackType picture, const std::string& message)
{
    if (m_Element)
        return;
    View(m_RootObj).SetText("FeedbackLabel", message);
    Show(BANNER, SNConst::GetFeedbackSpriteName(picture));
    StartRoutine(PlayBannerSound());
}

// ---- Showing how many reports and gifts have arrived

void FeedbackUI::UpdateReportData(int deployCount, int patrolCount, int giftCount)
{
    m_StoredReport = deployCount;
    m_StoredPatrol = patrolCount;
    m_StoredGift = giftCount;
    m_ReportedFrom = User().m_CurrTerritoryID;
    CheckReportSoon();
}

// Hides the report while a popup is open, and shows it again afterwards.
void FeedbackUI::OnPopupChange(bool hasPopup)
{
    if (!hasPopup)
        CheckReportSoon();
    else if (m_IsShow && m_Element->Name() == REPORT)
        PutAway();
}

void FeedbackUI::CheckReportSoon()
{
    StartRoutine(After(REPORT_CHECK_DELAY, &FeedbackUI::CheckReport));
}

void FeedbackUI::CheckReport()
{
    if (m_Element || !(m_StoredReport || m_StoredPatrol || m_StoredGift) ||
        m_ReportedFrom != User().m_CurrTerritoryID || !IsReportWelcome())
        return;
    const View view = View(m_RootObj).At(REPORT);
    const auto fill = [&](std::string_view row, Caption caption, Caption format, int count)
    {
        view.At(row).SetText("InfoLabel", caption);
        view.At(row).SetText("CountLabel", Words(format, StringUtil::GetCountString(MAX_REPORT_COUNT, count)));
    };
    view.SetText("ReportLabel", Message::FeedbackReport);
    fill("BuildReport", Caption::FeedReportBuilding, Caption::FeedReportCntFormat, m_StoredReport);
    fill("PatrolReport", Caption::FeedReportPatrol, Caption::FeedReportCntFormat, m_StoredPatrol);
    fill("Gift", Caption::FeedReportGift, Caption::FeedReportCntFormat2, m_StoredGift);
    view.Show("Gift", m_StoredGift > 0);
    Show(REPORT, "Report");
}

// ---- Showing and hiding a banner or report

void FeedbackUI::Show(std::string_view element, const std::string& picture)
{
    m_Element = View(m_RootObj)[element];
    m_IsShow = true;
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrFeedbackProfileAtlas();
    m_Element->Get<Sprite>()->SetSprite(atlas, picture);
    View(m_Element).Get<Sprite>("FGSprite")->SetSprite(atlas, "BigFrame");
    m_Element->SetPosition({});

    const TweenTiming timing{.duration = EFFECT_TIME, .delay = EFFECT_DELAY};
    for (const auto& [object, alpha] : {std::pair{View(m_RootObj)["BGSprite"], BG_ALPHA}, {m_Element, 1}})
    {
        object->SetAlpha(0);
        object->SetActive(true);
        AddTween<TweenAlpha>(object, 0.f, alpha, timing);
    }
    AddTween<TweenScale>(m_Element, Vec2{1, 1} * EFFECT_START_SCALE, {1, 1}, timing)->m_Curve = {
        {{0, 0}, {0.6f, 1.2f}, {1, 1}}};
    m_AutoHide = StartRoutine(StayAWhile());
}

Routine FeedbackUI::StayAWhile()
{
    // The banner is invisible at first, so let taps through to what is below it.
    const Ref<TouchArea> ground = View(m_RootObj).Get<TouchArea>("BGSprite");
    ground->SetEnabled(false);
    co_await RealSeconds(EFFECT_DELAY);
    ground->SetEnabled(true);
    co_await RealSeconds(EFFECT_TIME + AUTO_HIDE_DELAY);
    Hide();
}

void FeedbackUI::Hide()
{
    if (!std::exchange(m_IsShow, false))
        return;
    m_AutoHide.Stop();
    for (const Ref<SceneObject>& object : {View(m_RootObj)["BGSprite"], m_Element})
    {
        RemoveTweens(object);
        AddTween<TweenAlpha>(object, std::nullopt, 0, {.duration = EFFECT_TIME});
    }
    AddTween<TweenPosition>(m_Element, Vec2{}, {0, HIDE_Y_OFFSET}, {.duration = EFFECT_TIME}, HANDLER(OnHidden));
}

void FeedbackUI::OnHidden()
{
    const bool wasReport = m_Element->Name() == REPORT;
    PutAway();
    if (!wasReport)
        return CheckReport();
    m_StoredReport = m_StoredPatrol = 0;
    if (std::exchange(m_StoredGift, 0) > 0 && MainUIManager::IsInit())
        FlyGift();
}

// Called when the scene changes. The counts of a hidden report are kept, so that it can be shown again later.
void FeedbackUI::HideAtOnce()
{
    PutAway();
    DestroyChildren(View(m_RootObj)["EffectParent"]);
}

void FeedbackUI::PutAway()
{
    if (!m_Element)
        return;
    m_AutoHide.Stop();
    m_IsShow = false;
    for (const Ref<SceneObject>& object : {View(m_RootObj)["BGSprite"], std::exchange(m_Element, nullptr)})
    {
        RemoveTweens(object);
        object->SetActive(false);
    }
}

// Moves a gift to the mail button, where the player will find it.
void FeedbackUI::FlyGift()
{
    const Ptr<HeroItemData> item = DM::Inst().GetHeroItemData(Tuning().m_ReportRewardItemID);
    const Ref<SceneObject> gift = View(m_RootObj)["EffectItem"]->Copy();
    gift->SetName("FlyingGift");
    gift->Get<Sprite>()->SetSprite(GL::Inst().LoadResMgrItemProfileAtlas(),
                                   item ? item->m_ProfileSpriteName : "Item_Use_0325");
    gift->SetActive(true);

    const auto vanish = [gift]
    {
        AddTween<TweenAlpha>(gift, 1.f, 0.f, {.duration = GIFT_FADE_TIME});
        AddTween<TweenScale>(gift, Vec2{1, 1}, {0.3f, 0.3f}, {.duration = GIFT_FADE_TIME}, [gift] { Destroy(gift); });
    };
    const Vec2 mail = gift->Parent()->ToLocal(View(MainUIManager::Inst().Node())["Btn01_Mail"]->WorldPosition());
    AddTween<TweenPosition>(gift, gift->Position(), mail, {.duration = GIFT_EFFECT_TIME}, vanish)->m_Curve = {
        {{0, 0}, {0.2f, 0.4f, true}, {1, 1}}};
    AddTween<TweenScale>(gift, Vec2{}, {1, 1}, {.duration = GIFT_EFFECT_TIME})->m_Curve = {
        {{0, 1}, {0.2f, 1.5f, true}, {1, 1}}};
}
