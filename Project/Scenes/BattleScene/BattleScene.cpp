#include "Project/Scenes/BattleScene/BattleScene.h"

#include "Engine/Core/Random.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Picture.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Battles/BattleViews.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/BattleScene/UI/BattleUnitProfileUI.h"

REGISTER_SCENE(BattleScene);

using GLEnum::ArmSectionType;
using GLEnum::SceneType;
using Card = Ref<BattleUnitProfileUI>;

namespace
{
constexpr std::array DISPLAY_SPEED = {1, 2, 4};
constexpr std::array SPEED_TIMESCALE = {0.5f, 1.f, 2.f};
constexpr size_t DEFAULT_STEP = 1;

constexpr float CARD_TERM = 0.05f;
constexpr float HERO_TERM = 0.2f;
constexpr float ATTACK_UNIT_TERM = 0.5f;
constexpr float ATTACK_SECTION_TERM = 1;
constexpr float REPOSITION_TERM = 1.5f;
constexpr int SHOUTS_IN_HUNDRED = 21;

constexpr size_t SECTION_COUNT = size_t(ArmSectionType::Transport) + 1;
constexpr float SECTION_STEP = 28;
constexpr float STRATEGY_ICON_STEP = 18;

std::string StrategyShout(const TurnAttackData& attack, const BattleLogData& entry)
{
    for (const TurnATKStrategyData& strategy : entry.m_TurnATKStrategyDataList)
        if (strategy.m_AttackFlag == attack.m_AttackFlag && strategy.m_ATKArmSection == attack.m_SectionType)
        {
            const Ptr<ArmSectionData> section = DM::Inst().GetArmSectionData(strategy.m_ATKArmSection);
            return section ? section->GetATKStrategyName(strategy.m_ATKCondition) : "";
        }
    return {};
}

// Returns the name of a skill for the hero's speech bubble. Skills that always work have no bubble.
std::string SkillShout(const std::vector<int>& skillIDs)
{
    const Ptr<HeroSkillData> skill =
        skillIDs.empty() ? nullptr : DM::Inst().GetHeroSkillData(skillIDs[PickBeforeLast(skillIDs.size())]);
    return skill && skill->m_Probability < 1 ? skill->Name() : "";
}

void PlayActionSound()
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_Normal);
}

View SectionOf(View root, int side, size_t section)
{
    return root.At(OfSide(side, "Sections")).At(Format("Section{0}", section));
}
} // namespace

// ---- Setting up and leaving the scene

void BattleScene::SetUp()
{
    const View view = m_Root;
    view.Get<Picture>("BattleBG")->SetTexture(GL::Inst().LoadResMgrInGameBGTexture("Battle_BG"));
    view.On(ButtonTrigger::OnClick, "LogBtn",
            {this, [this]
             {
                 PlayActionSound();
                 OnLogClick();
             }});
    view.OnTap("SpeedBtn", {this, [this] { SetSpeed((m_SpeedStep + 1) % DISPLAY_SPEED.size()); }});
    SetSpeed(DEFAULT_STEP);
    for (const int side : BATTLE_SIDES)
    {
        ShowLand(side);
        ShowHeroFace(*view.Get<Sprite>(OfSide(side, "Portrait")), m_Log->Side(side).m_MasterHeroID);
        view.At(OfSide(side, "Sections"))
            .Repeat("Section", SECTION_COUNT, {-HalfOf(side) * SECTION_STEP, 0},
                    [](View column, size_t section)
                    { column.SetSprite("MarkSprite", SNConst::GetArmMarkSpriteName(ArmSectionType(section))); });
    }
    StartRoutine(this, LineUp(false));
}

SceneType BattleScene::ReturnScene() const
{
    return SceneMgr().PrevSceneType() == SceneType::BattleFieldScene ? SceneType::BattleFieldScene
                                                                     : ReplayScene::ReturnScene();
}

// ---- Speed of the fight

void BattleScene::SetSpeed(size_t step)
{
    m_SpeedStep = step;
    m_TimeScale = SPEED_TIMESCALE[step];
    View(m_Root).SetText("SpeedBtn", Words(Caption::BattleLogSpeed, DISPLAY_SPEED[step]));
    SetPaused(false);
}

// ---- Showing both armies' names, unit counts and strategies

// Only a besieged side shows its own land. Every army in the field shows a camp.
void BattleScene::ShowLand(int side) const
{
    using Flag = GLEnum::BattleAttackFlag;
    const View land = View(m_Root).At(OfSide(side, "Land"));
    land.SetSprite("LandSprite", SNConst::GetBattleLandProfileSpriteName(
                                     m_Log->Side(side).m_KingdomLandType,
                                     side == 0 && m_Log->IsSiege() ? Flag::Defence : Flag::Attacker));
    land.SetText("NameLabel", Literal(m_Log->Side(side).NickName()));
}

// In each section the stronger side has the full bar.
void BattleScene::ShowTallies() const
{
    for (const int side : BATTLE_SIDES)
    {
        const BattleArmInfoData& own = m_Log->Side(side).m_ArmInfoData;
        ShowTotal(m_Root, side, own.GetTotalArmUnitCount(), own.GetTotalArmUnitProgress());
        for (size_t section = 0; section < SECTION_COUNT; ++section)
        {
            const int64_t count = own.GetArmUnitCount(ArmSectionType(section));
            const int64_t most =
                std::max(count, m_Log->Side(!side).m_ArmInfoData.GetArmUnitCount(ArmSectionType(section)));
            const float share = most > 0 ? float(double(count) / double(most)) : 0;
            const View bar = SectionOf(m_Root, side, section).At("ProgressBar");
            bar.Get<Slider>()->SetValueQuietly(share);
            bar.SetSprite("Fill", share > 0.75f ? "Unit_Normal_Bar" : share > 0.5f ? "Unit_Brown_Bar" : "Unit_Red_Bar");
        }
    }
}

void BattleScene::ShowStrategyIcons(const BattleLogData* entry) const
{
    std::array<std::map<ArmSectionType, size_t>, 2> counts;
    if (entry)
        for (const TurnATKStrategyData& strategy : entry->m_TurnATKStrategyDataList)
            if (const Ptr<ArmSectionData> section = DM::Inst().GetArmSectionData(strategy.m_ATKArmSection);
                section && strategy.m_ATKCondition != 0)
                ++counts[strategy.m_AttackFlag != 0][section->m_ATKCondASectionType1];
    for (const int side : BATTLE_SIDES)
        for (size_t section = 0; section <= size_t(ArmSectionType::SiegeUnit); ++section)
            SectionOf(m_Root, side, section)
                .Repeat("SkillSprite", counts[side][ArmSectionType(section)], {0, -STRATEGY_ICON_STEP},
                        [](View, size_t) {});
}

// ---- Placing the cards of both armies

void BattleScene::OnStartClick()
{
    PlayActionSound();
    StartRoutine(this, m_Log->m_IsReqReset ? LineUp(true) : Play());
}

Routine BattleScene::LineUp(bool thenPlay)
{
    const View view = m_Root;
    m_Log->CheckResetBattleData();
    OfferStart();
    view.SetText("RoundLabel", "1");
    view.Show("WallSprite", m_Log->IsSiege() && m_Log->m_DefenseWallHitPoint > 0);
    ShowStrategyLines(view, {});
    ShowStrategyIcons(nullptr);
    ShowTallies();
    DealCards();

    const std::vector<Ref<SceneObject>> heroes = PlaceHeroes(view, *m_Log);
    // Bandits have no heroes. So in a fight against them there may be only one hero, who needs no board.
    view.Show("HeroBoard", m_Log->IsSiege() || heroes.size() > 1);
    for (const Ref<SceneObject>& hero : heroes)
    {
        hero->SetActive(true);
        co_await Seconds(HERO_TERM);
    }
    if (thenPlay)
        StartRoutine(this, Play());
    else
        OfferStart(Caption::BattleLogStart);
}

// If a line of cards would reach beyond the screen, the whole field is shown smaller.
void BattleScene::DealCards()
{
    const View field = View(m_Root).At("BattleField");
    DestroyChildren(field["Cards"]);
    float reach = 1;
    for (const int side : BATTLE_SIDES)
    {
        const std::vector<MutablePtr<BattleUnitData>>& parties = m_Log->Side(side).m_UnitDataList;
        m_Cards[side].clear();
        for (size_t index = 0; index < parties.size(); ++index)
        {
            const Ref<SceneObject> object = field["Cards/BattleUnitProfileUI"]->Copy();
            object->SetName(OfSide(side, Format("Card{0}", index)));
            const Card card = object->Add<BattleUnitProfileUI>();
            card->m_Log = m_Log;
            card->m_BattleUnitData = parties[index];
            card->m_AttackFlag = side;
            card->m_EffectParentObj = field["GarbageUI"];
            card->m_OnHit = {this, [this, side, card](int64_t lost) { OnHit(side, *card, lost); }};
            object->SetActive(true);
            card->FirstAppear({index, parties.size()}, float(index) * CARD_TERM);
            m_Cards[side].push_back(card);
            reach = std::max(reach, CardSlot{index, parties.size()}.Reach());
        }
    }
    field[""]->SetScale(std::min(1.f, GL::Inst().UICameraScreenSize().x / 2 / reach));
}

// ---- Playing the fight

Routine BattleScene::Play()
{
    BeginRun();
    const View view = m_Root;
    const std::vector<BattleLogData>& entries = m_Log->m_BattleLogList;
    for (size_t round = 0; round < entries.size(); ++round)
    {
        const BattleLogData& entry = entries[round];
        const std::vector<TurnData>& turns = entry.m_TurnDataList;
        ShowStrategyLines(view, m_Log->StrategiesOf(entry));
        ShowStrategyIcons(&entry);
        for (size_t played = 1; played <= turns.size(); ++played)
        {
            const std::optional<TurnAttackData>& attack = turns[played - 1].m_TurnAttackData;
            if (!attack)
                continue;
            Attack(turns[played - 1], entry);
            const bool isLast = played == turns.size();
            if (!isLast)
                view.SetText("RoundLabel", Format("{0}-{1}", round + 1, played));
            else if (round + 1 < entries.size())
                view.SetText("RoundLabel", std::to_string(round + 2));
            const bool goesOn =
                !isLast && turns[played].m_TurnAttackData && turns[played].m_TurnAttackData->IsOfSameSection(*attack);
            co_await Seconds(goesOn ? ATTACK_UNIT_TERM : ATTACK_SECTION_TERM);
        }

        // The last hit takes effect in this frame, so look for destroyed cards only in the next frame.
        co_await NextFrame();
        const auto hasGap = [](const std::vector<Card>& line)
        { return std::ranges::any_of(line, [](const Card& card) { return card->IsDestroyed(); }); };
        if (std::ranges::none_of(m_Cards, hasGap))
            continue;
        co_await Seconds(REPOSITION_TERM);
        CloseRanks();
        co_await Seconds(REPOSITION_TERM);
    }
    EndRun();
}

void BattleScene::Attack(const TurnData& turn, const BattleLogData& entry)
{
    const TurnAttackData& attack = *turn.m_TurnAttackData;
    const bool isAttacker = attack.m_AttackFlag != 0;
    GLEnum::ArmAttackType blow = GLEnum::ArmAttackType::Normal;
    for (const Card& card : m_Cards[isAttacker])
    {
        if (!card->m_BattleUnitData->Holds(attack.m_ATKHeroID, attack.m_ATKArmUnitType))
            continue;
        card->Strike(attack.m_ATKHeroID);
        blow = card->m_BattleUnitData->m_ArmAttackType;
        if (attack.m_ATKHeroID != -1)
            card->Shout(SkillShout(turn.m_TurnActiveSkillList));
        else if (App().Single<Random>().Range(0, 100) < SHOUTS_IN_HUNDRED)
            card->Shout(StrategyShout(attack, entry));
    }
    for (const TurnAttackTargetData& hit : turn.m_TurnAttackTargetList)
        for (const Card& card : m_Cards[!isAttacker])
            if (card->m_BattleUnitData->Holds(hit.m_ATKTGHeroID, hit.m_ATKTGUnitType))
                card->SetDamageData(blow, hit);
}

void BattleScene::OnHit(int side, const BattleUnitProfileUI& card, int64_t lost)
{
    const BattleUnitData& party = *card.m_BattleUnitData;
    if (party.m_BattleUnitType == GLEnum::BattleUnitType::Building && card.IsDestroyed())
        View(m_Root).Show("WallSprite", false);
    if (party.m_BattleUnitType != GLEnum::BattleUnitType::Unit)
        return;
    m_Log->Side(side).m_ArmInfoData.AddArmUnit(party.m_ArmSectionType, -lost);
    ShowTallies();
}

void BattleScene::CloseRanks()
{
    for (std::vector<Card>& line : m_Cards)
    {
        std::erase_if(line, [](const Card& card) { return card->IsDestroyed(); });
        for (size_t index = 0; index < line.size(); ++index)
            line[index]->UpdatePosition({index, line.size()});
    }
}
