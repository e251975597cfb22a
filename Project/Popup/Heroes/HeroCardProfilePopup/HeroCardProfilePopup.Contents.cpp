#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/Community/HeroCommentData.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Community/HeroCommentPopup/HeroCommentPopup.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using StringUtil::GetCountString;

namespace
{
constexpr int64_t COUNT_MAX_INFO = 999'999'999;
constexpr int64_t COUNT_MAX_INFO_OTHER = 99'999;
constexpr int64_t COUNT_MAX_LONG_STAT = 999'999;
constexpr int64_t COUNT_MAX_STAT = 9999;
constexpr int EVOLVE_GRADE = 8;
constexpr int EVOLVE_LEVEL = 100;
constexpr float LINE_HEIGHT = 32;
constexpr float SLATE_PADDING = 12;

// Shows the figures in columns on the background "Slate", which is made as high as they need.
void ShowFigures(View block, const std::vector<std::string>& figures, size_t columns)
{
    const Ref<Widget> slate = block.Get<Widget>("Slate");
    const float width = (slate->Size().x - 2 * SLATE_PADDING) / float(columns);
    const auto draw = [&](View line, size_t index)
    {
        line.Get<Widget>()->SetWidth(int(width - SLATE_PADDING));
        line.SetText("", figures[index]);
    };
    block.Repeat("Figure", figures.size(), {width, -LINE_HEIGHT}, draw, columns);
    slate->SetHeight(int(float((figures.size() + columns - 1) / columns) * LINE_HEIGHT + 2 * SLATE_PADDING));
}

std::vector<std::string> AffairsUnder(const TerritoryHeroData& lord)
{
    const auto yield = [](Caption title, double count)
    { return Titled(title, ToLong(std::floor(count)), COUNT_MAX_INFO); };
    const auto saving = [](Caption title, double rate)
    { return Titled(title, StringUtil::GetPercentString(1 - rate, 3, false, false)); };

    return {yield(Caption::LordGoldPerHour, lord.LordGoldCountPerHour()),
            yield(Caption::LordFoodPerHour, lord.LordFoodCountPerHour()),
            yield(Caption::LordWoodPerHour, lord.LordWoodCountPerHour()),
            yield(Caption::LordIronPerHour, lord.LordIronCountPerHour()),
            yield(Caption::LordTradeGoodsPerDay, lord.LordGoodsCountPerDay()),
            saving(Caption::LordReduceBuildTime, lord.LordBuildingTimeRate()),
            saving(Caption::LordReduceResearchTime, lord.LordResearchTimeRate()),
            saving(Caption::LordReduceArmDrillTime, lord.LordArmUnitDrillTimeRate()),
            saving(Caption::LordReduceTradeTime, lord.LordTradingTimeRate())};
}

std::vector<std::string> ArmsUnder(const TerritoryHeroData& hero)
{
    using enum GLEnum::ArmSectionType;
    const auto rating = [&](Caption title, GLEnum::ArmSectionType section)
    {
        const double total = hero.GetArmSectionAtkArmorTotalPointWithBaseUnit(section).total;
        return Titled(title, StringUtil::GetPercentString(total, 2, false, false));
    };
    return {rating(Caption::CastleMilInfantry, Infantry),   rating(Caption::CastleMilCavalry, Cavalry),
            rating(Caption::CastleMilWizardry, Wizardry),   rating(Caption::CastleMilArchery, Archery),
            rating(Caption::CastleMilSiegeUnit, SiegeUnit), rating(Caption::CastleMilSpecialForces, SpecialForces)};
}
} // namespace

void HeroCardProfilePopup::DrawRightPage()
{
    const RightTab tab = m_RightActivatedTab;
    const View page = Part("ContentsUI");
    page.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::HeroCardProfilePopup, int(tab)));
    page.Show("InfoTab", tab == RightTab::Info);
    page.Show("SkillTab", tab == RightTab::Skill);
    page.Show("DetailTab", tab == RightTab::Detail);
    if (tab == RightTab::Info)
        DrawInfoTab();
    else if (tab == RightTab::Skill)
        DrawSkillTab();
    else
        DrawDetailTab();
    Arrange("InfoPanel", false);
}

// ---- Info tab: quest, whereabouts, story and comments

void HeroCardProfilePopup::DrawInfoTab() const
{
    const View view = Part("InfoTab");
    const Hero hero = Owned();

    const bool isRipe =
        hero && !hero->m_AllowEvolveFlag && hero->m_Grade >= EVOLVE_GRADE && hero->m_Level >= EVOLVE_LEVEL;
    const Ptr<QuestData> quest = isRipe ? hero->EvolveQuestData() : nullptr;
    view.Show("QuestUI", bool(quest));
    if (quest)
    {
        view.Get<Sprite>("QuestSprite")
            ->SetSprite(GL::Inst().LoadResMgrQuestNBoardProfileAtlas(), quest->m_ProfileSprite);
        view.SetText("QuestTitleLabel", quest->Title());
        view.SetText("QuestLabel", quest->Description());
    }

    view.Show("ActionUI", bool(hero));
    view.Show("Protect", hero && hero->IsExistInTerritory());
    if (hero)
        DrawWhereabouts(hero);

    const std::string story = m_SelectedHeroUnitData->Description();
    view.Show("StoryUI", !story.empty());
    view.SetText("StoryLabel", story);
}

void HeroCardProfilePopup::DrawWhereabouts(const Hero& hero) const
{
    const TerritoryData& holding = *m_CurrentTerritoryData;
    const View view = Part("InfoTab");
    view.Get<PopupCommonCorpsProfileUI>("CorpsProfile")->SetHero(hero);
    view.SetText("PlaceLabel", Titled(Caption::HeroCurTerritory, Literal(hero->GetCurTerritoryName())));
    view.SetText("ArmyLabel", Titled(Caption::HeroSetArmUnit, hero->GetAllArmUnitCount(), COUNT_MAX_INFO));
    view.SetText("StateLabel", Titled(Caption::HeroCurState, hero->GetStateInfo()));

    const int64_t id = hero->m_HiredID;
    const bool isFree =
        !holding.IsHeroDeployedBuilding(id) && !holding.IsPatrolHero(id) && !holding.IsHeroCorpsData(id);
    const bool mayLead = isFree || holding.IsLordHero(*hero) || holding.IsHeroCorpsMaster(id);
    view.Show("ArmUnitBtn", mayLead && hero->IsHere());
    view.Show("ProtectBox/Tick", hero->m_IsDeleteLock);
    view.Show("UnhireBtn/LockSprite", hero->m_IsDeleteLock || hero->IsNPCorUniqueHero());
}

void HeroCardProfilePopup::AskForComments()
{
    m_IsLoadCommentUI = true;
    HttpNetMgr().HeroCommentList(
        m_SelectedHeroUnitData->m_ID, HeroCommentListCBData::TOP_COMMENTS,
        {this, [this](const Ptr<CommonCBData>& result) { DrawComments(result->ResCode == 0); }});
}

// If the request for comments has failed, shows none, since `HeroCommentData` may still hold another hero's comments.
void HeroCardProfilePopup::DrawComments(bool hasArrived)
{
    if (!IsAlive())
        return;
    m_IsLoadCommentUI = hasArrived;
    const auto comments =
        hasArrived ? DM::Inst().HeroCommentData().GetTopUserCommentList() : HeroCommentData::Comments();
    const View view = Part("CommentUI");
    view.Show("NoCommentLabel", hasArrived && comments.empty());
    view.Repeat("Comment", comments.size(), {},
                [&](View row, size_t index) {
                    HeroCommentPopup::FillRow(row, "", m_SelectedHeroUnitData->m_ID, comments[index],
                                              HANDLER(AskForComments));
                });
    Arrange("InfoPanel", false);
}

// ---- Skills, stats and combat values

void HeroCardProfilePopup::DrawSkillTab() const
{
    const Hero owned = Owned();
    const auto skills =
        owned ? InSlots(owned->GetLearnedSkillDataList(true)) : m_SelectedHeroUnitData->GetBasicSkillDataList(true);
    const View view = Part("SkillTab");
    const bool hasAny = ShowSkillRows(view, skills) > 0;
    view.Show("Title", hasAny);
    view.Show("NoSkillLabel", !hasAny);
}

void HeroCardProfilePopup::DrawDetailTab() const
{
    const Hero hero = Owned() ? Owned() : MakePtr<TerritoryHeroData>(*m_SelectedHeroUnitData, *m_CurrentTerritoryData);
    const View view = Part("DetailTab");

    const std::string colon = StringUtil::GetDelimiterSimbol(false);
    view.SetText("ExpTitle", Words(Caption::HeroExpPoint) + colon);
    view.SetText("HitPointTitle", Words(Caption::HeroHitPoint) + colon);
    ShowShare(view.At("ExpBar"), hero->m_ExpPoint, hero->ExpPointMax(), COUNT_MAX_INFO);
    const int most = hero->HitPointMax();
    ShowShare(view.At("HitPointBar"), Owned() ? hero->HitPointAfterMoves() : most, most, COUNT_MAX_INFO);
    view.SetText("Food", GetCountString(COUNT_MAX_INFO_OTHER, hero->BattleReqFood()));
    view.SetText("Convoy", GetCountString(COUNT_MAX_INFO_OTHER, hero->ConvoyPoint()));
    view.SetText("Moving", GetCountString(COUNT_MAX_INFO_OTHER, hero->MovingPoint()));

    DrawStats(*hero);
    ShowFigures(view.At("LordUI"), AffairsUnder(*hero), 1);
    ShowFigures(view.At("MilitaryUI"), ArmsUnder(*hero), 2);
}

void HeroCardProfilePopup::DrawStats(const TerritoryHeroData& hero) const
{
    const std::pair<Caption, int> gained[] = {
        {Caption::HeroStrength, hero.m_StrengthPlus},   {Caption::HeroIntelligence, hero.m_IntelligencePlus},
        {Caption::HeroDexterity, hero.m_DexterityPlus}, {Caption::HeroCondition, hero.m_ConditionPlus},
        {Caption::HeroCharm, hero.m_CharmPlus},         {Caption::HeroLuck, hero.m_LuckPlus},
        {Caption::HeroLead, hero.m_LeadershipPlus},     {Caption::HeroPolitics, hero.m_StatesmanshipPlus}};
    const HeroStats stats = hero.Stats();
    const HeroCombatValues values = hero.CombatValues();

    std::vector<std::string> figures = {Titled(Caption::HeroAtk, values.attackPoint, COUNT_MAX_LONG_STAT),
                                        Titled(Caption::HeroArmor, values.ArmorPoint(), COUNT_MAX_LONG_STAT)};
    for (size_t stat = 0; stat < stats.size(); ++stat)
    {
        const auto [title, plus] = gained[stat];
        const std::string total = GetCountString(COUNT_MAX_STAT, stats[stat]);
        figures.push_back(hero.HasAdditionalStat()
                              ? Words(Caption::HeroStatAppendFormat, Words(title), total, GetCountString(plus))
                              : Titled(title, total));
    }

    const View view = Part("StatusUI");
    ShowFigures(view, figures, 2);
    view.Show("ResetBtn", Owned() && hero.HasAdditionalStat() && hero.IsHere());
    view.SetText("ResetBtn/PriceLabel", std::to_string(Tuning().m_HeroStatResetDiaCount));
}
