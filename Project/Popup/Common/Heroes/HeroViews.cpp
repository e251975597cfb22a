#include "Project/Popup/Common/Heroes/HeroViews.h"

#include "Engine/Core/Sort.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Effect/ShineEffect.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/Effect/EffectManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Army/MilitaryMovementPopup/MilitaryMovementPopup.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"
#include "Project/Popup/Screen.h"

using StringUtil::GetCountString;

namespace HeroViews
{
namespace
{
constexpr int GRADE_OF_GLOW = 5;
constexpr int GRADE_OF_SHINES = 7;

struct Shine
{
    Vec2 position;
    float scale;
    float duration;
    float delay;
};
constexpr Shine SHINES[] = {{{-270, -15}, 2.0f, 0.7f, 0},    {{-215, 190}, 1.2f, 0.4f, 0.2f},
                            {{375, -35}, 1.8f, 0.5f, 0.2f},  {{250, 240}, 1.4f, 0.4f, 0.4f},
                            {{235, -150}, 1.3f, 0.3f, 0.4f}, {{260, -274}, 0.8f, 0.6f, 0.4f},
                            {{-330, 230}, 1.0f, 0.4f, 0.6f}, {{-220, -224}, 1.5f, 0.4f, 0.6f}};
} // namespace

std::string NameOfHero(const Ptr<HeroUnitData>& hero)
{
    return Literal(DM::GetHeroUnitName(hero, User().m_NickName));
}

std::string OddsText(float probability)
{
    // Two decimals, cut off. Without the small addition, 7.5% could become 7.49%, since a float isn't exact.
    const float percent = std::floor(probability * 10'000 + 0.01f) / 100;
    return Titled(Caption::AllExploreBigCrack, Format("{0:0.###}{1}", percent, StringUtil::GetPercentSimbol()));
}

// ---- Showing heroes, their values and their skills

void ShowHeroRow(View row, const Ptr<HeroUnitData>& hero)
{
    row.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(hero);
    row.SetSprite("SectionMark", hero ? SNConst::GetArmMarkSpriteName(hero->m_ArmSectionType) : "");
    row.SetText("NameLabel", hero ? NameOfHero(hero) : "");
}

void ShowStats(View stats, const HeroStats& values, int64_t countMax, bool isColored)
{
    for (size_t stat = 0; stat < values.size(); ++stat)
    {
        const std::string count = GetCountString(countMax, values[stat]);
        stats.SetText("Count" + std::to_string(stat),
                      isColored ? StringUtil::Colored(CLConst::GetHeroStatColor(values[stat]), count) : count);
    }
}

void ShowState(View state, const std::string& icon, const std::string& text, bool isStandby)
{
    state.SetSprite("StateIcon", icon);
    state.SetText("StateLabel", StringUtil::Colored(CLConst::GetHeroStateLabelColor(isStandby), text));
}

void ShowCorpsFigures(View figures, const TerritoryHeroData& hero, int64_t countMax, int64_t hitPointsMax)
{
    figures.SetText("AttackLabel", Titled(Caption::HeroAtk, hero.GetCorpsAttackPoint(), countMax));
    figures.SetText("ArmorLabel", Titled(Caption::HeroArmor, hero.GetCorpsArmorPoint(), countMax));
    figures.SetText("UnitsLabel", Titled(Caption::ArmUnitCount, hero.GetCorpsUnitCount(), countMax));
    ShowShare(figures.At("HitPointBar"), hero.HitPointAfterMoves(), hero.HitPointMax(), hitPointsMax);
}

void ShowShare(View bar, int64_t count, int64_t whole, int64_t countMax)
{
    bar.Get<Slider>()->SetValueQuietly(whole > 0 ? float(double(count) / double(whole)) : 0);
    bar.SetText("Label", Format("{0}/{1}", GetCountString(countMax, count), GetCountString(countMax, whole)));
}

void ShowShines(int grade, View glow, const Ref<SceneObject>& parent, float scale)
{
    glow.Show("", grade >= GRADE_OF_GLOW);
    if (grade < GRADE_OF_SHINES)
        return;
    for (const Shine& shine : SHINES)
    {
        const auto setUp = [=](ShineEffect& effect)
        {
            effect.m_Position = shine.position;
            effect.m_FromScale = effect.m_ToScale = Vec2{shine.scale, shine.scale} * scale;
            effect.m_Duration = shine.duration;
        };
        EffectMgr().ShowEffect<ShineEffect>(parent, setUp, shine.delay);
    }
}

void ShowSkillIcon(Sprite& icon, const HeroSkillData& skill)
{
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrHeroSkillIconAtlas();
    const bool isPainted = GL::HasAtlasSprite(atlas, skill.m_ProfileSpriteName);
    icon.SetSprite(atlas, isPainted ? skill.m_ProfileSpriteName : SNConst::HERO_SKILL_NONE);
}

HeroUnitData::BasicSkills InSlots(const TerritoryHeroData::LearnedSkills& learned)
{
    return Sorted(HeroUnitData::BasicSkills(learned.begin(), learned.end()));
}

size_t ShowSkillRows(View list, const HeroUnitData::BasicSkills& skills, bool tellsType)
{
    std::vector<Ptr<HeroSkillData>> known;
    for (const auto& entry : skills)
        if (const Ptr<HeroSkillData> skill = entry->HeroSkillData())
            known.push_back(skill);

    list.Repeat("Skill", known.size(), {},
                [&](View row, size_t index)
                {
                    const HeroSkillData& skill = *known[index];
                    ShowSkillIcon(*row.Get<Sprite>("IconSprite"), skill);
                    row.SetText("TitleLabel", skill.Name());
                    row.SetText("TypeLabel", tellsType ? StringUtil::GetHeroSkillType(skill.m_SkillType) : "");
                    row.SetText("ContentsLabel", skill.Description());
                });
    return known.size();
}

// ---- Checking and sorting heroes

bool HasLeft(const Hero& hero)
{
    return !CurrTerritory()->GetHeroData(hero->m_HiredID);
}

bool HasDuty(const TerritoryData& holding, const TerritoryHeroData& hero)
{
    const int64_t id = hero.m_HiredID;
    return holding.IsHeroCorpsData(id) || holding.IsHeroDeployedBuilding(id) || holding.IsPatrolHero(id) ||
           holding.IsTrainingHero(id);
}

void SortCandidates(TerritoryData::HeroList& heroes, const TerritoryData& holding)
{
    const auto rank = [&](const Hero& hero)
    {
        const int64_t id = hero->m_HiredID;
        return std::pair(holding.IsHeroDeployedBuilding(id) || holding.IsHeroCorpsData(id), -hero->m_Grade);
    };
    StableSort(heroes,
               [&](const Hero& a, const Hero& b)
               {
                   const int byRank = Compare(rank(a), rank(b));
                   return byRank != 0 ? byRank : a->CompareTo(*b);
               });
}

void ChooseHeroOrder(Handler<> onChosen, bool offersHoldings)
{
    using Ticked = const std::vector<int>&;
    ConfigData& config = Config();
    const auto setting = config.SortOrder(GLEnum::SortOrderType::TerritoryHero);

    const Ref<SelectBoxPopup> box = PopupMgr().ShowPopup<SelectBoxPopup>();
    box->m_TipString = Message::SortHeroActionTipMessage;
    // In the order of `SortOrderTerritoryHero`, since the index of the ticked box is stored.
    box->m_CheckBoxItemList = {{"Icon_HeroRank", Caption::SortHeroRank},
                               {"Icon_HeroLv", Caption::SortHeroLevel},
                               {"Icon_UnitType", Caption::SortHeroType},
                               {"Icon_HeroAction", Caption::SortHeroAction}};
    if (const size_t order = size_t(std::max(setting.Get(), 0)); order < box->m_CheckBoxItemList.size())
        box->m_CheckBoxItemList[order].IsCheck = true;
    box->m_SelectBoxCallback = [=](Ticked ticked)
    {
        if (!ticked.empty())
            setting.Set(ticked.front());
        if (!offersHoldings)
            onChosen.CallIfAlive();
    };
    if (!offersHoldings)
        return;

    box->m_SubCheckBoxItemList = {{"Icon_AllKingdom", Caption::HeroAllTerritory, config.ShowAllTerrHero()},
                                  {"Icon_TerrRename", Caption::HeroOrderWithTerrOrder, config.HeroOrderPriorityTerr()}};
    box->m_SubSelectBoxCallback = [&config, onChosen](Ticked ticked)
    {
        config.ShowAllTerrHero.Set(std::ranges::count(ticked, 0) > 0);
        config.HeroOrderPriorityTerr.Set(std::ranges::count(ticked, 1) > 0);
        onChosen.CallIfAlive();
    };
}

// ---- Popups about a chosen hero

void TellHeroIsBusy()
{
    GL::Inst().ShowAlertPopup(Caption::SelectHero, Message::CantselectHeroInCorps);
}

void ShowCardOrOfferVisit(const Hero& hero, Handler<> visit)
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (hero->m_TerritoryID == holding->m_TerritoryID)
        PopupCommonHeroProfileUI::ShowProfilePopup(holding, hero);
    else
        Confirm(Message::HeroInfoTitle, Message::HeroInfoMessage, std::move(visit));
}

void ShowUnitsOf(const Hero& hero, bool isViewOnly)
{
    const Ref<MilitaryCorpsPopup> popup = PopupMgr().ShowPopup<MilitaryCorpsPopup>();
    popup->m_SelectedHeroData = hero;
    if (isViewOnly)
        popup->m_EditMode = MilitaryCorpsPopup::Mode::ViewOnly;
}

void ShowMarchOf(const Hero& hero)
{
    const Ref<MilitaryMovementPopup> popup = PopupMgr().ShowPopup<MilitaryMovementPopup>();
    popup->SetActiveTab(int(GLEnum::MilitaryMovementType::AllMove));
    popup->m_MoveHiredID = hero->m_HiredID;
}

// ---- Returning a hero's units to the unit pool

void Disarm(const Hero& hero, Handler<> onDone, Handler<> onRefused)
{
    using enum Message;
    using Result = DeployHeroArmUnitListCBData;
    HttpNetMgr().DeployHeroArmUnitList(
        hero->m_HiredID, {}, hero->m_ArmCorpsData.m_ArmUnitDict,
        Reply(&Result::DeployResCode)
            .Then(onDone)
            .Invalid({Result::DEPLOY_FAIL_UNITCOUNT, Result::DEPLOY_FAIL_INVALIDHERO}, onRefused)
            .Alert(Result::DEPLOY_FAIL_CORPSNOTCOMMANDERHERO, InvalidTargetTitle, HeroCorpsArmunitOnlyCommander,
                   onRefused)
            .Otherwise([onRefused] { GL::Inst().ShowNoResCodeAlertPopup(OnYes(onRefused)); }));
}
} // namespace HeroViews
