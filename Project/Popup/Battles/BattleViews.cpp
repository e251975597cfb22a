#include "Project/Popup/Battles/BattleViews.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Random.h"
#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"

using GLEnum::HeroFormation;

namespace
{
constexpr float ICON_GAP = 40;
// The smallest distance between two rows in the list of strategies. Closer rows would overlap.
constexpr float CLOSEST_STEP = 18;
// The smallest scale at which a text can still be read.
constexpr float READABLE = 0.75f;

// The commander's position, then the other positions of the formation. x grows towards the enemy.
using Slots = std::array<Vec2, 10>;

const Slots& SlotsOf(HeroFormation formation)
{
    using enum HeroFormation;
    // clang-format off
    static const std::map<HeroFormation, Slots> SLOTS = {
        {NoFormation, {{{0.5f, 0}, {1.875f, 1}, {1.875f, -1}, {1.5f, 0}, {0, 1}, {0, -1},
            {-0.5f, 0}, {-1.5f, 1}, {-1.5f, 0}, {-1.5f, -1}}}},
        {Wedge, {{{0, 0}, {2, 0}, {1, 0.5f}, {1, -0.5f}, {-0.5f, 1}, {-1, 0},
            {-0.5f, -1}, {-1.5f, 1.25f}, {-1.5f, 0}, {-1.5f, -1.25f}}}},
        {Lure, {{{0.25f, 0}, {2, 1}, {2, -1}, {1, 1}, {1, -1}, {0, 1},
            {0, -1}, {-1, 0.75f}, {-1, -0.75f}, {-1.5f, 0}}}},
        {Cross, {{{0, 0}, {2, 0}, {1, 0.875f}, {1, 0}, {1, -0.875f}, {0, 1.25f},
            {0, -1.25f}, {-1, 0}, {-2, 0.75f}, {-2, -0.75f}}}},
        {Wing, {{{1, -0.25f}, {2, 1}, {1.25f, 1}, {1.5f, 0.375f}, {0.75f, 0.375f}, {0.25f, -0.25f},
            {0.5f, -0.875f}, {-0.25f, -0.875f}, {0, -1.5f}, {-0.75f, -1.5f}}}},
        {Mallet, {{{0.5f, 0}, {2, 0}, {1.375f, 0.625f}, {1.375f, -0.625f}, {1.25f, 0}, {0.75f, 1.25f},
            {0.75f, -1.25f}, {-0.25f, 0}, {-1, 0}, {-1.75f, 0}}}},
        {Sniper, {{{0.75f, 0}, {2, 1}, {2, -1}, {1.25f, 0.75f}, {1.25f, -0.75f}, {0, 0},
            {-0.5f, 0.75f}, {-0.5f, -0.75f}, {-1.25f, 1}, {-1.25f, -1}}}},
        {Quick, {{{1.25f, 0}, {2, 0}, {1.5f, 1}, {1.5f, -1}, {0.25f, 1}, {0.5f, 0},
            {0.25f, -1}, {-1, 1}, {-0.75f, 0}, {-1, -1}}}},
        {Guard, {{{0.5f, 0}, {2, 0}, {1, 0.75f}, {1, -0.75f}, {0, 1.25f}, {0, -1.25f},
            {-0.5f, 0}, {-1, 0.75f}, {-1, -0.75f}, {-2, 0}}}},
        {Delivery, {{{0.5f, 0}, {2, 0}, {2, 1}, {2, -1}, {1.25f, 0}, {-0.25f, 0},
            {-1, 0}, {-1.75f, 0}, {-1.75f, 1}, {-1.75f, -1}}}},
        {Siege, {{{0, 0.375f}, {2, 1.125f}, {2, 0.375f}, {2, -0.375f}, {2, -1.125f}, {1, 1.125f},
            {1, 0.375f}, {1, -0.375f}, {1, -1.125f}, {0, -0.375f}}}},
        {None, {{{0, 0.25f}, {2, 1.125f}, {1.375f, 0.625f}, {1.625f, -1}, {0.625f, 0.75f}, {0.625f, -0.375f},
            {0.25f, -1.125f}, {-0.875f, 0.625f}, {-0.75f, -0.125f}, {-1.125f, -1.125f}}}},
    };
    // clang-format on
    return SLOTS.at(SLOTS.contains(formation) ? formation : None);
}

// The hero ID for each slot, or -1 if the slot is empty.
std::vector<int> HeroesOf(const BattleLogInfoData& log, int side)
{
    const HeroFormation formation = log.FormationOf(side);
    std::vector<int> heroIDs = {log.Side(side).m_MasterHeroID};
    if (formation == HeroFormation::Siege || formation == HeroFormation::None)
    {
        for (const BattleLogHeroData& hero : log.m_BattleLogHeroList)
            if (hero.m_AttackFlag == side && hero.m_HeroID != heroIDs.front())
                heroIDs.push_back(hero.m_HeroID);
    }
    else
        for (int position = 0; heroIDs.size() < Slots().size(); ++position)
        {
            const Ptr<HeroUnitData> hero = log.GetPositionHeroData(side, position);
            heroIDs.push_back(hero ? hero->m_ID : -1);
        }
    heroIDs.resize(Slots().size(), -1);
    return heroIDs;
}
} // namespace

std::string OfSide(int side, std::string_view part)
{
    return (side != 0 ? "Left" : "Right") + std::string(part);
}

size_t PickBeforeLast(size_t count)
{
    return size_t(App().Single<Random>().Range(0, int(count) - 1));
}

GLEnum::WeaponType PickWeapon(int unitType)
{
    const Ptr<ArmUnitData> unit = unitType == BATTLE_WALL ? nullptr : DM::Inst().GetArmUnitData(unitType);
    const auto weapons = unit ? unit->GetAttackWeaponTypeList() : std::vector<GLEnum::WeaponType>();
    return weapons.empty() ? GLEnum::WeaponType::None : weapons[PickBeforeLast(weapons.size())];
}

std::string HeroName(const BattleSide& side, int heroID)
{
    return Literal(DM::GetHeroUnitName(DM::Inst().GetHeroUnitData(heroID), side.NickName()));
}

std::string CommanderName(const BattleSide& side)
{
    if (side.m_MasterHeroID < 0)
        return DisplayText(Message::BattleCommanderEmpty);
    return HeroName(side, side.m_MasterHeroID);
}

void ShowHeroFace(Sprite& face, int heroID)
{
    if (const Ptr<HeroUnitData> hero = DM::Inst().GetHeroUnitData(heroID))
        ShowHeroFace(face, *hero);
}

void ShowWeatherAndTerrain(View view, const BattleLogInfoData& log)
{
    view.SetSprite("WeatherSprite", SNConst::GetBattleFieldWeatherSpriteName(log.m_WeatherType));
    view.SetSprite("FieldSprite",
                   SNConst::GetBattleFieldTypeSpriteName(log.m_Defense.m_KingdomLandType, log.m_TerrainType));
}

void FitShout(View bubble, const std::string& message)
{
    const Ref<Label> label = bubble.Get<Label>("ShoutLabel");
    label->SetText(message);
    bubble.Get<Sprite>("BGSprite")->SetWidth(std::max(160, 70 + int(label->PrintedSize().x)));
}

void ShowStrategyLines(View view, const std::vector<BattleStrategy>& strategies)
{
    const float room = view.Get<Widget>("StrategyLines")->Size().y;
    for (const int side : BATTLE_SIDES)
    {
        std::vector<BattleStrategy> own = strategies;
        std::erase_if(own, [&](const BattleStrategy& strategy) { return (strategy.m_AttackFlag == 1) != (side == 1); });
        const View list = view.At(OfSide(side, "Strategy"));
        const float height = list.Get<Sprite>("StrategyItem/BGSprite")->Size().y;
        const float step = std::clamp(room / float(std::max<size_t>(own.size(), 1)), CLOSEST_STEP, height);
        // Each strategy gets two lines if the template allows them and there is enough space for all strategies.
        const bool isTall = list.Get<Label>("StrategyItem/DescLabel")->Fit() == LabelFit::Shrink && step == height;
        std::vector<Ref<Label>> labels;
        const auto fill = [&](View line, size_t index)
        {
            const BattleStrategy& strategy = own[index];
            const std::string effect = Format("[dd9c00]({0})[-]", strategy.m_SubInfoString);
            const Ref<Label> label = labels.emplace_back(line.Get<Label>("DescLabel"));
            line[""]->SetY(-step * (float(index) + 0.5f));
            line.Get<Sprite>("BGSprite")->SetHeight(int(step));
            line.SetSprite("IconSprite", SNConst::GetBattleStrategyIconSpriteName(strategy.m_StrategyType));
            if (!isTall)
                label->SetFit(LabelFit::Line);
            label->SetText(isTall      ? strategy.m_InfoString + "\n" + effect
                           : side == 1 ? strategy.m_InfoString + " " + effect
                                       : effect + " " + strategy.m_InfoString);
        };
        list.Repeat("StrategyItem", own.size(), {}, fill);
        // On a narrow screen the texts may become too small to read. Then only the effects are written, and the icons
        // show the rest.
        if (std::ranges::any_of(labels, [](const Ref<Label>& label) { return label->PrintedScale() < READABLE; }))
            for (size_t index = 0; index < own.size(); ++index)
                labels[index]->SetText(Format("[dd9c00]{0}[-]", own[index].m_SubInfoString));
        Label::Even(labels);
    }
}

std::vector<Ref<SceneObject>> PlaceHeroes(View board, const BattleLogInfoData& log)
{
    std::vector<Ref<SceneObject>> placed;
    for (const int side : BATTLE_SIDES)
    {
        const View half = board.At(OfSide(side, "Heroes"));
        DestroyAllChildren(half["Formation"]);
        const std::vector<int> heroIDs = HeroesOf(log, side);
        for (size_t slot = 0; slot < heroIDs.size(); ++slot)
        {
            if (!DM::Inst().GetHeroUnitData(heroIDs[slot]))
                continue;
            const Ref<SceneObject> hero = half["HeroUI"]->CopyTo(*half["Formation"]);
            hero->SetPosition(SlotsOf(log.FormationOf(side))[slot] * Vec2{-HalfOf(side) * ICON_GAP, ICON_GAP});
            ShowHeroFace(*hero->Get<Sprite>(), heroIDs[slot]);
            placed.insert(slot == 0 ? placed.begin() : placed.end(), hero);
        }
    }
    return placed;
}
