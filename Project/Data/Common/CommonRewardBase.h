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

    // A negative amount is a cost.
    virtual int64_t RewardCount() const { return m_RewardCount; }
    void SetRewardCount(int64_t count) { m_RewardCount = count; }
    // Whether `m_RewardTarget` is the ID of a hero.
    bool IsHeroCard() const;

    // Rewards with a lower number are shown first.
    static int RewardTypeOrder(GLEnum::QuestRewardType type);
    int CompareTo(const CommonRewardBase& other) const;

    GLEnum::QuestRewardType m_RewardType{};
    int m_RewardTarget = 0; // depends on the type: for example, the ID of a hero, a unit or an item
    int m_ReplaceTarget = 0;

private:
    int64_t m_RewardCount = 0;
};
