#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class CorpsDraft;
class PopupCommonCorpsHeroUI;
class PopupCommonCorpsSlotUI;
struct TerritoryHeroData;

// The second tab of a corps: heroes are dragged from a list onto the formation, and it shows what they add.
class CorpsCreateHeroUI : public Component
{
public:
    // From the draft, which must have a commander.
    void Refresh();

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

    // The commander's first.
    std::vector<Ref<PopupCommonCorpsSlotUI>> m_Slots;
    Ref<SceneObject> m_Cards;
    // Candidates who have no card yet.
    std::vector<Ptr<TerritoryHeroData>> m_Unseen;
    Ptr<TerritoryHeroData> m_PreviewHero;
    int m_SubTabIndex = 0;
};
