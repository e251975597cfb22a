#pragma once
// A section of the army, such as the cavalry, with its turn in battle and its two strategies. Only the server computes
// battles; the client shows the strategies' names.

#include "Project/Data/Common/Record.h"

struct ArmSectionData
{
    explicit ArmSectionData(const TableRow& row);

    std::string SectionName() const { return FormatText(m_SectionNameFmID); }
    std::string ATKStrategyName1() const { return FormatText(m_ATKStrategyName1FmID); }
    std::string ATKStrategyName2() const { return FormatText(m_ATKStrategyName2FmID); }
    std::string ATKStrategyEffectName2() const { return FormatText(m_ATKStrategyEffectName2FmID); }
    std::string GetATKStrategyName(int i) const { return i == 0 ? ATKStrategyName1() : ATKStrategyName2(); }

    GLEnum::ArmSectionType m_ArmSection{};
    int64_t m_SectionNameFmID = 0;
    int m_ATKTurnPriority = 0;
    int m_DEFTurnPriority = 0;
    int m_EXPATKTurnPriority = 0;
    int m_EXPDEFTurnPriority = 0;
    int64_t m_ATKStrategyName1FmID = 0;
    GLEnum::ArmSectionType m_ATKTGSectionType1{};
    GLEnum::ArmATKTGPriorityType m_ATKTGPriorityType1{};
    float m_ATKPointCoef1 = 0;
    GLEnum::ArmSectionType m_ATKCondASectionType1{};
    GLEnum::ArmSectionType m_ATKCondDSectionType1{};
    float m_ATKCondACoef1 = 0;
    float m_ATKCondDCoef1 = 0;
    GLEnum::ArmATKConditionType m_ATKConditionType1{};
    int64_t m_ATKStrategyName2FmID = 0;
    int64_t m_ATKStrategyEffectName2FmID = 0;
    GLEnum::ArmSectionType m_ATKTGSectionType2{};
    GLEnum::ArmATKTGPriorityType m_ATKTGPriorityType2{};
    float m_ATKPointCoef2 = 0;
    GLEnum::ArmSectionType m_ATKCondASectionType2{};
    GLEnum::ArmSectionType m_ATKCondDSectionType2{};
    float m_ATKCondACoef2 = 0;
    float m_ATKCondDCoef2 = 0;
    GLEnum::ArmATKConditionType m_ATKConditionType2{};
};
