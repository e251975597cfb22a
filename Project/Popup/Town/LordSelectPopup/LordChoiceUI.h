#pragma once

#include "Engine/Scene/SceneObject.h"

class CastleHeroItemUI;
class PlainListUI;

// Lists the heroes who could become the lord of the current holding, with or without the current lord above them. The
// template is "Popup/Town/LordChoiceUI".
class LordChoiceUI : public Component
{
public:
    // Builds the list again. Without the lord's row, the list takes up that space too.
    void Show(bool withLord);
    void Hide() { Node().SetActive(false); }

    // If true, heroes who are assigned to a building or a corps come last.
    bool m_RanksCandidates = false;
    // Called each time the list is filled, with whether there are any candidates.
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
