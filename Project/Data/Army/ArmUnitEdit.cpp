#include "Project/Data/Army/ArmUnitEdit.h"

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"

ArmUnitEdit::ArmUnitEdit(Ptr<TerritoryData> holding, Ptr<TerritoryHeroData> hero, int64_t commanderHiredID)
    : m_TerritoryData(std::move(holding)), m_Hero(std::move(hero)), m_CommanderHiredID(commanderHiredID)
{
}

Ptr<TerritoryHeroData> ArmUnitEdit::Hero() const
{
    const Ptr<TerritoryHeroData> current = m_TerritoryData->GetHeroData(m_Hero->m_HiredID);
    return current ? current : m_Hero;
}

// ---- Units, attack and speed after the player's changes

std::vector<int> ArmUnitEdit::UnitTypes() const
{
    std::set<int> types;
    for (const std::vector<int>& list : {Hero()->GetArmUnitTypeList(), m_TerritoryData->GetArmUnitTypeList()})
        types.insert(list.begin(), list.end());
    return {types.begin(), types.end()};
}

int64_t ArmUnitEdit::MaxCount(int unitType) const
{
    return m_TerritoryData->GetArmUnitCount(unitType) + Hero()->GetArmUnitCount(unitType);
}

int64_t ArmUnitEdit::HeroCount(int unitType) const
{
    const int64_t* wanted = m_Wanted.Find(unitType);
    return wanted ? std::min(*wanted, MaxCount(unitType)) : Hero()->GetArmUnitCount(unitType);
}

ArmCorpsTempData ArmUnitEdit::Gains() const
{
    ArmCorpsTempData gains(m_TerritoryData->Link());
    gains.m_CommanderHiredID = m_CommanderHiredID;
    for (const int type : UnitTypes())
        gains.SetArmUnitCount(type, HeroCount(type) - Hero()->GetArmUnitCount(type));
    return gains;
}

Ptr<ArmCorpsData> ArmUnitEdit::GetArmUnitList() const
{
    const auto units = MakePtr<ArmCorpsData>();
    for (const int type : UnitTypes())
        units->SetArmUnitCount(type, MaxCount(type) - HeroCount(type));
    return units;
}

Ptr<ArmCorpsData> ArmUnitEdit::GetHeroArmUnitList() const
{
    const auto units = MakePtr<ArmCorpsData>();
    for (const int type : UnitTypes())
        units->SetArmUnitCount(type, HeroCount(type));
    return units;
}

OrderedMap<int, int64_t> ArmUnitEdit::GetUnsetUnitList() const
{
    OrderedMap<int, int64_t> unset;
    for (const auto& [type, count] : Gains().m_ArmUnitDict)
        unset.Set(type, -count);
    return unset;
}

int64_t ArmUnitEdit::AttackPoint() const
{
    return Hero()->GetCorpsAttackPoint() + Gains().GetCorpsAttackPoint();
}

// The speed of a march that the hero would lead alone.
int64_t ArmUnitEdit::MovingPoint() const
{
    const auto twin = MakePtr<TerritoryHeroData>(*Hero());
    twin->m_ArmCorpsData.m_ArmUnitDict = GetHeroArmUnitList()->m_ArmUnitDict;
    KingdomActionReqData march;
    march.m_ActionType = GLEnum::KingdomActionType::Exploration;
    march.SetStartTerritory(m_TerritoryData);
    march.RegisterCorpsHero(twin);
    return march.GetCorpsMovingPoint();
}

// ---- Changing the hero's units

void ArmUnitEdit::SetHeroCount(int unitType, int64_t count)
{
    m_Wanted.Set(unitType, std::clamp<int64_t>(count, 0, MaxCount(unitType)));
}

void ArmUnitEdit::AssignAll()
{
    for (const int type : UnitTypes())
        SetHeroCount(type, MaxCount(type));
}

void ArmUnitEdit::ApplyPreset(const OrderedMap<int, int64_t>& preset)
{
    for (const int type : UnitTypes())
        SetHeroCount(type, preset.Get(type));
}

void ArmUnitEdit::KeepHandedOver(const OrderedMap<int, int64_t>& before)
{
    for (const int type : UnitTypes())
        if (const int64_t* wanted = m_Wanted.Find(type))
            SetHeroCount(type, *wanted + Hero()->GetArmUnitCount(type) - before.Get(type));
}
