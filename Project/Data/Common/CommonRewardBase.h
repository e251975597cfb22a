#pragma once
// One reward, wherever it comes from: what kind of thing, how much, and which one.

#include "Project/Data/GLEnum/Quests.h"

#include <cstdint>

class TableRow;

class CommonRewardBase
{
public:
    CommonRewardBase() = default;
    CommonRewardBase(GLEnum::QuestRewardType type, int64_t count) : m_RewardType(type), m_RewardCount(count) {}
    explicit CommonRewardBase(const TableRow& row);
    virtual ~CommonRewardBase() = default;

    // Negative for a cost.
    virtual int64_t RewardCount() const { return m_RewardCount; }
    void SetRewardCount(int64_t count) { m_RewardCount = count; }
    // Its target is a hero, who is given, exchanged or raised.
    bool IsHeroCard() const;

    // Lower ones are shown first.
    static int RewardTypeOrder(GLEnum::QuestRewardType type);
    int CompareTo(const CommonRewardBase& other) const;

    GLEnum::QuestRewardType m_RewardType{};
    int m_RewardTarget = 0; // the hero, unit, item, story character or world, by the type
    int m_ReplaceTarget = 0;

private:
    int64_t m_RewardCount = 0;
};
