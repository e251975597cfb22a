#include "Project/Popup/Growth/TrainingHeroInfoPopup/TrainingHeroInfoPopup.h"

#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransPopup.h"
#include "Project/Popup/Growth/HeroUnionPopup/HeroUnionPopup.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;
using StringUtil::GetCountString;

namespace
{
constexpr int64_t MAX_COUNT = 9999;
constexpr int TRAINING_ITEMS[] = {1300026, 1300027, 1300028};
} // namespace

void TrainingHeroInfoPopup::BindPanels()
{
    PanelOf(Page::Special).OnTap("TrainingBtn", HANDLER(OnSpecialTrainingBtnClick));
    PanelOf(Page::Special).OnTap("CancelBtn", {this, [this] { Deploy(-1); }});
    PanelOf(Page::Exp).OnTap("ExpTransBtn", HANDLER(OnExpTransBtnClick));
    PanelOf(Page::Skill).OnTap("SkillTransBtn", HANDLER(OnSkillTransBtnClick));
}

void TrainingHeroInfoPopup::ShowPanel()
{
    m_Preparing.Stop();
    const View panel = PanelOf(CurrentPage());
    switch (CurrentPage())
    {
    case Page::Card: return ShowCardPanel(panel);
    case Page::Special: return ShowSpecialPanel(panel);
    case Page::Exp: return ShowExpPanel(panel);
    case Page::Skill: return ShowSkillPanel(panel);
    }
}

// ---- Training with drill cards

void TrainingHeroInfoPopup::ShowCardPanel(View panel)
{
    const TerritoryData& holding = Holding();
    panel.SetText("CardLabel",
                  Words(Caption::HeroDrillCard, GetCountString(MAX_COUNT, holding.UICount(Stock::HeroDrill)),
                        GetCountString(MAX_COUNT, holding.m_HeroDrillStorageCount)));

    const int64_t untilNextCard = holding.GetUpdateHeroDrillRemainSeconds();
    const Ref<CountdownUI> countdown = panel.Get<CountdownUI>("TimeLabel");
    panel.Show("TimeLabel", untilNextCard > 0);
    countdown->m_Wording = [](int64_t seconds)
    { return Words(Caption::TrainingRefresh, StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds))); };
    countdown->Start(TimeMgr().ServerTime(), untilNextCard, HANDLER(Redraw));

    panel.Repeat("Item", std::size(TRAINING_ITEMS), {0, -76},
                 [&](View row, size_t index)
                 {
                     const Ptr<HeroItemData> item = DM::Inst().GetHeroItemData(TRAINING_ITEMS[index]);
                     row.Get<PopupCommonItemProfileUI>()->SetData(item);
                     if (item)
                         row.SetText("StockLabel", Format("{0} [FFBF00]{1}[-]", item->Name(),
                                                          holding.GetTerritoryStorageItemCount(item->m_ItemID)));
                 });
}

// ---- Special training, which gives a hero experience over time

void TrainingHeroInfoPopup::ShowSpecialPanel(View panel)
{
    const TerritoryData& holding = Holding();
    const Hero chosen = Target();
    const Hero pupil = holding.GetHeroData(holding.m_TrainingHiredID);
    const bool showsPupil = pupil && (!chosen || chosen == pupil);
    const bool isPreparing = showsPupil && holding.m_TrainingDeployTime > holding.m_ReportUpdateTime;
    ShowPortrait(panel, "Pupil", chosen ? chosen : pupil);
    panel.SetText("StatusLabel", isPreparing  ? WaitHeroTraininig
                                 : showsPupil ? HeroTraininging
                                 : chosen     ? NewHeroTraininging
                                              : NoHeroTraininig);
    panel.Show("TrainingBtn", !showsPupil);
    panel.Show("CancelBtn", showsPupil);
    if (isPreparing)
        m_Preparing = StartRoutine(this, AwaitReport());
}

Routine TrainingHeroInfoPopup::AwaitReport()
{
    co_await Until([this] { return Holding().m_TrainingDeployTime < Holding().m_ReportUpdateTime; });
    PanelOf(Page::Special).SetText("StatusLabel", HeroTraininging);
}

void TrainingHeroInfoPopup::OnSpecialTrainingBtnClick()
{
    if (!HasTarget())
        return;
    if (Target() && Target()->m_Level >= Tuning().m_HeroMaxLevel)
        return GL::Inst().ShowAlertPopup(HeroMaxLevelTitle, HeroMaxLevelMessage);
    const auto deploy = [this, hiredID = m_TargetHeroHiredID]
    {
        if (Holding().GetHeroData(hiredID))
            Deploy(hiredID);
        else
            GL::Inst().ShowAlertPopup(InvalidTargetTitle, HeroCorpsErrorInvalidHero);
    };
    ConfirmIf(Target() && Target()->GetAllArmUnitCount() > 0, HeroSelectTitle, HeroDeployPatrolNoArmUnit,
              {this, deploy});
}

void TrainingHeroInfoPopup::Deploy(int64_t hiredID)
{
    using Result = HeroTrainingDeployCBData;
    HttpNetMgr().HeroTrainingDeploy(
        hiredID, Reply(&Result::DeployResCode)
                     .Invalid({Result::DEPLOY_FAIL_INVALID})
                     .Alert(Result::DEPLOY_FAIL_INVALIDHERO, InvalidTargetTitle, HeroCorpsErrorInvalidHero)
                     .Alert(Result::DEPLOY_FAIL_UNABLEHERO, InvalidTargetTitle, CantLordOrDeployedHeroMessage)
                     .Alert(Result::DEPLOY_FAIL_CORPSHERO, InvalidTargetTitle, CorpsHeroUnableMessage));
}

// ---- Experience from other heroes

void TrainingHeroInfoPopup::ShowExpPanel(View panel) const
{
    const Hero target = Target();
    const std::vector<Hero> sources = Sources();
    ShowPortrait(panel, "Target", target);
    for (size_t slot = 0; slot < MAX_EXP_COUNT; ++slot)
        ShowPortrait(panel, Format("Slot{0:00}", int(slot)), slot < sources.size() ? sources[slot] : nullptr);
    panel.Show("NoticeLabel", !target);
    panel.Show("Summary", bool(target));
    if (!target)
        return;
    const int64_t gain = UnionExperience(sources);
    panel.SetText("BeforeLabel", Words(Caption::LevelFormat, target->m_Level));
    panel.SetText("AfterLabel",
                  Words(Caption::LevelFormat, target->NextLevelAppendExp(target->m_Level, target->m_ExpPoint, gain)));
    panel.SetText("InfoLabel", Words(Caption::TransExpPoint, GetCountString(999'999'999, gain)));
}

void TrainingHeroInfoPopup::OnExpTransBtnClick()
{
    if (!Target() || Sources().empty())
        return;
    const Ref<HeroUnionPopup> popup = PopupMgr().ShowPopup<HeroUnionPopup>();
    popup->m_TargetHeroUnitData = Target();
    popup->m_ExpHeroUnitDataList = Sources();
}

// ---- Transferring a skill

void TrainingHeroInfoPopup::ShowSkillPanel(View panel) const
{
    const Hero source = Sources().empty() ? nullptr : Sources().front();
    ShowPortrait(panel, "Target", Target());
    ShowSkillSlots(panel.At("TargetSkills"), Target());
    ShowPortrait(panel, "Source", source);
    ShowSkillSlots(panel.At("SourceSkills"), source);
}

void TrainingHeroInfoPopup::OnSkillTransBtnClick()
{
    if (!Target() || Sources().empty())
        return;
    if (!HasRealSkill(Sources().front()))
        return GL::Inst().ShowAlertPopup(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroTrainingPopup),
                                         SourceHeroNotSkill);
    const Ref<HeroSkillTransPopup> popup = PopupMgr().ShowPopup<HeroSkillTransPopup>();
    popup->m_TargetHeroData = Target();
    popup->m_TransHeroData = Sources().front();
}
