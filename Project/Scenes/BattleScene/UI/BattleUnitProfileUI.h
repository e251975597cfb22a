#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

class BattleUnitHitDamage;

// A card's place in its side's line. The first and the last stand large and alone, the others in slanting columns.
struct CardSlot
{
    bool IsInGrid() const { return index != 0 && index + 1 != count; }
    // In the right half.
    Vec2 Position() const;
    float Scale() const;
    // From the middle of the field to the card's outer edge, with a margin.
    float Reach() const;

    size_t index = 0;
    size_t count = 1;
};

// The card of one party. Every weapon and every flash is a hidden object of its template, whose tweens are its steps:
// a copy plays them once.
class BattleUnitProfileUI : public Component
{
public:
    void FirstAppear(CardSlot slot, float delay);
    void UpdatePosition(CardSlot slot);
    // -1 when its units strike.
    void Strike(int heroID);
    // Nothing for no words, or while it shouts already.
    void Shout(const std::string& message);
    // The blow lands a second later.
    void SetDamageData(GLEnum::ArmAttackType blow, const TurnAttackTargetData& hit);
    bool IsDestroyed() const { return m_IsDestroyed; }

    MutablePtr<BattleLogInfoData> m_Log;
    MutablePtr<BattleUnitData> m_BattleUnitData;
    int m_AttackFlag = 0;
    // Above all cards, for flashes and numbers.
    Ref<SceneObject> m_EffectParentObj;
    // With what the party has lost.
    Handler<int64_t> m_OnHit;

private:
    void OnCreate() override;
    void UpdateDataUI() const;
    Vec2 TakeSlot(CardSlot slot) const;
    void Lift(bool isLifted) const;
    Routine Swing(float scale, GLEnum::WeaponType weapon);
    Routine ShowShout();
    Routine TakeHit(GLEnum::ArmAttackType blow, TurnAttackTargetData hit);
    Ref<SceneObject> ShowAbove(std::string_view effect, float scale) const;

    RoutineHandle m_Swing;
    RoutineHandle m_Shout;
    Ref<BattleUnitHitDamage> m_CurHitDamage;
    bool m_IsDestroyed = false;
};
