#pragma once

#include "Engine/Scene/SceneObject.h"

class CastleHeroItemUI;
class PlainListUI;

// "Popup/Town/LordChoiceUI": those who could become the lord of the current holding, and perhaps the lord above them.
class LordChoiceUI : public Component
{
public:
    // Builds the list anew; without the lord's row it takes that one's room.
    void Show(bool withLord);
    void Hide() { Node().SetActive(false); }

    // In place of the player's order of heroes: the free and the great come first.
    bool m_RanksCandidates = false;
    // Each time the list is filled, with whether anybody is in it.
    Handler<bool> m_OnListed;

private:
    void OnCreate() override;
    void SetUpRow(CastleHeroItemUI& row);
    void SetUIData();
    void UpdateHireLordHero();

    Ref<PlainListUI> m_List;
    Ref<CastleHeroItemUI> m_LordRow;
    std::shared_ptr<bool> m_ShowsMilitary = std::make_shared<bool>();
};
