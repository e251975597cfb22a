#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
struct TerritoryHeroData;

// A hero as a card of 88 that is dragged between the list of candidates and the slots of a formation. A busy hero wears
// a lock and stays where he is; so does the commander, without one.
//
//   GL::LoadCommonCorpsHeroUI(list)->Get<PopupCommonCorpsHeroUI>()->SetData(hero);      in a slot: slot->SetHero(hero)
class PopupCommonCorpsHeroUI : public Component
{
public:
    void SetData(Ptr<TerritoryHeroData> hero);
    const Ptr<TerritoryHeroData>& Hero() const { return m_TerritoryHeroData; }
    // 0 shows levels and sections; any other, liked positions and regions.
    void SetUIType(int type);
    void UpdateUI();
    // The face that it makes in a slot.
    void UpdateGoodnessPoint(float point);
    // Only the commander's mark glows.
    void EffectArmSection(bool isEffect);

    bool IsCommander() const;
    // The lord, or at work in a building, on patrol or in training.
    bool IsLocked() const;

    Handler<Ptr<TerritoryHeroData>> m_ItemClickInfoCallBack;

private:
    void OnCreate() override { FindObjects(); }
    void FindObjects();
    void OnItemClick();

    Ptr<TerritoryHeroData> m_TerritoryHeroData;
    int m_UIType = 0;
    Ref<Sprite> m_Face, m_Frame, m_ArmMark, m_Suit, m_Position, m_Region, m_LevelBadge;
    Ref<Label> m_NameLabel, m_LevelLabel;
    Ref<SceneObject> m_Lock, m_Glow;
};
