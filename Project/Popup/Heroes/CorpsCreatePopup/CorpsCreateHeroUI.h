#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class CorpsDraft;
class PopupCommonCorpsHeroUI;
class PopupCommonCorpsSlotUI;
struct TerritoryHeroData;

// The second tab of CorpsCreatePopup. Here the player drags heroes from a list into the corps.
class CorpsCreateHeroUI : public Component
{
public:
    // Draws the tab again from the draft, which must have a commander.
    void Refresh();
    // Updates the cards and the summary. Unlike `Refresh`, moves no card, since the player may be dragging one.
    void ShowNewStats();

    MutablePtr<CorpsDraft> m_Draft;
    bool m_IsViewOnly = false;

private:
    void OnCreate() override;
    void FillSlots();
    void FillList();
    void LeaveOutCarried();
    void SetUpCard(PopupCommonCorpsHeroUI& card);
    void ArrangeList();
    void AddCard(const Ptr<TerritoryHeroData>& hero, Vec2 place);
    void DrawSummary();
    void DrawButtons();

    void OnSlotChanged(Ref<PopupCommonCorpsSlotUI> slot);
    void OnPreviewChosen(Ref<PopupCommonCorpsSlotUI> slot);
    void ShowPreviews(Ptr<TerritoryHeroData> hero);
    void ShowHero(Ptr<TerritoryHeroData> hero);
    void ShowSubTab(int tabIndex);
    void OnSortButtonClick();

    // The commander's slot comes first.
    std::vector<Ref<PopupCommonCorpsSlotUI>> m_Slots;
    Ref<SceneObject> m_Cards;
    // Candidates without a card. A card is made when its place in the list comes into sight.
    std::vector<Ptr<TerritoryHeroData>> m_Unseen;
    Ptr<TerritoryHeroData> m_PreviewHero;
    int m_SubTabIndex = 0;
};
