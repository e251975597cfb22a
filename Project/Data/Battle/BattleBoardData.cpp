#include "Project/Data/Battle/BattleBoardData.h"

#include "Project/Data/Army/ArmSectionData.h"
#include "Project/Data/Common/Counts.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroSkillData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

using namespace GLEnum;

namespace
{
struct StrategyLook
{
    Message caption;
    bool BattleStrategyMarks::*mark;
};

// The index is the `BattleStrategyType`.
constexpr StrategyLook STRATEGIES[] = {{Message::BattleStrategyInfantry, &BattleStrategyMarks::m_IsInfantry},
                                       {Message::BattleStrategyCavalry, &BattleStrategyMarks::m_IsCavalry},
                                       {Message::BattleStrategyArchery, &BattleStrategyMarks::m_IsArchery2},
                                       {Message::BattleStrategyWizard, nullptr},
                                       {Message::BattleStrategySiegeUnit, &BattleStrategyMarks::m_IsSiege}};
} // namespace

std::optional<BattleStrategy> BattleStrategy::OfSection(int attackFlag, ArmSectionType section)
{
    const Ptr<ArmSectionData> row = DM::Inst().GetArmSectionData(section);
    if (!row || size_t(row->m_ATKCondASectionType1) >= std::size(STRATEGIES))
        return std::nullopt;
    const auto type = BattleStrategyType(row->m_ATKCondASectionType1);
    return BattleStrategy{attackFlag, type, LocalStringMgr().GetMessageString(STRATEGIES[size_t(type)].caption),
                          row->ATKStrategyEffectName2()};
}

BattleBoardData::BattleBoardData()
{
    for (const ArmSectionType section : ARM_SECTIONS)
        m_AttackArmData[section] = m_DefenceArmData[section] = 0;
}

BattleBoardData BattleBoardData::Clone() const
{
    BattleBoardData board;
    board.m_AttackArmData = m_AttackArmData;
    board.m_DefenceArmData = m_DefenceArmData;
    board.m_WallHitPoint = m_WallHitPoint;
    return board;
}

void BattleBoardData::AddArmData(int atkFlag, ArmSectionType section, int64_t count)
{
    if (int64_t* units = (atkFlag == 1 ? m_AttackArmData : m_DefenceArmData).Find(section))
        *units = SaturatedSum(*units, count);
    else
        Log::Warning("BattleBoardData:AddArmData::" + NameOf(section) + " key is not found");
}

void BattleBoardData::AddStrategiesOf(const BattleLogData& entry)
{
    for (const TurnATKStrategyData& strategy : entry.m_TurnATKStrategyDataList)
        if (strategy.m_ATKCondition == 1)
            AddSectionStrategy(strategy);

    for (const TurnCommanderSkillData& used : entry.m_TurnCommanderSkillDataList)
        if (const Ptr<HeroSkillData> skill = DM::Inst().GetHeroSkillData(used.m_SkillID);
            skill && skill->m_Probability >= 1)
            m_BattleStrategyList.push_back({used.m_AttackFlag, BattleStrategyType::Commander,
                                            LocalStringMgr().GetMessageString(Message::BattleStrategyCommander),
                                            skill->Name()});
}

void BattleBoardData::AddSectionStrategy(const TurnATKStrategyData& strategy)
{
    const std::optional<BattleStrategy> caption =
        BattleStrategy::OfSection(strategy.m_AttackFlag, strategy.m_ATKArmSection);
    if (!caption)
        return;
    m_BattleStrategyList.push_back(*caption);

    const BattleStrategyType type = caption->m_StrategyType;
    const StrategyLook& look = STRATEGIES[size_t(type)];
    BattleStrategyMarks& marks = strategy.m_AttackFlag == 1 ? m_AtkMarks : m_DefMarks;
    if (type == BattleStrategyType::Archery && strategy.m_ATKArmSection == ArmSectionType::SiegeUnit)
        marks.m_IsArchery = true;
    else if (look.mark)
        marks.*look.mark = true;
}
