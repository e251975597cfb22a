#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Battle/BattleLogInfoData.h"

class BattleUnitHitDamage;

// A card's place on its side of the field. The first and the last card are large. The small cards between them stand in
// slanting columns.
struct CardSlot
{
    bool IsInGrid() const { return index != 0 && index + 1 != count; }
    // The position of a card on the right side of the field. For a card on the left side, negate x.
    Vec2 Position() const;
    float Scale() const;
    // The distance from the middle of the field to the card's outer edge, with a margin.
    float Reach() const;

    size_t index = 0;
    size_t count = 1;
};

// A card in a battle. It stands for a stack of units, for the heroes of one side or for the wall.
class BattleUnitProfileUI : public Component
{
public:
    void FirstAppear(CardSlot slot, float delay);
    void UpdatePosition(CardSlot slot);
    // `heroID` is the hero who strikes, or -1 if the units strike.
    void Strike(int heroID);
    // Does nothing if the message is empty, or if the card still shows another one.
    void Shout(const std::string& message);
    // The hit takes effect a second later.
    void SetDamageData(GLEnum::ArmAttackType blow, const TurnAttackTargetData& hit);
    bool IsDestroyed() const { return m_IsDestroyed; }

    MutablePtr<BattleLogInfoData> m_Log;
    MutablePtr<BattleUnitData> m_BattleUnitData;
    int m_AttackFlag = 0;
    // The effects of hits are shown in this object, above all cards.
    Ref<SceneObject> m_EffectParentObj;
    // Called with the losses of each hit.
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
