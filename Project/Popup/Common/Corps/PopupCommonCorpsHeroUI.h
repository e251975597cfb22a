#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class Sprite;
struct TerritoryHeroData;

// A hero as a card, 88 wide. The player drags it between the list of candidates and the slots of a formation. The cards
// of the commander and of busy heroes can't be dragged.
//
//   GL::LoadCommonCorpsHeroUI(list)->Get<PopupCommonCorpsHeroUI>()->SetData(hero);      adds a card to the list
//   slot->SetHero(hero);                                                                puts a card into a slot
class PopupCommonCorpsHeroUI : public Component
{
public:
    void SetData(Ptr<TerritoryHeroData> hero);
    const Ptr<TerritoryHeroData>& Hero() const { return m_TerritoryHeroData; }
    // Type 0 shows levels and arm sections. Every other type shows preferred positions and regions.
    void SetUIType(int type);
    void UpdateUI();
    // Sets the small face that shows how well the hero suits the corps. It is visible only on a card in a slot.
    void UpdateGoodnessPoint(float point);
    // Turns the glow of the arm section's icon on or off. Only the commander's card can glow.
    void EffectArmSection(bool isEffect);

    bool IsCommander() const;
    // Whether the hero governs the holding, works in a building, is on patrol or is in training.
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
