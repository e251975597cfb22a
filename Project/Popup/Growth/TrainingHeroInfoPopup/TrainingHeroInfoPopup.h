#pragma once

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/Buildings/BuildingInfoPopupBase.h"

class CommonSubTabUI;
class PlainListUI;
class View;
struct TerritoryHeroData;

// The training hall. Besides the tab for the building's state, it has two tabs of two pages each. A page has a panel on
// the left, and the idle heroes on the right.
class TrainingHeroInfoPopup : public BuildingInfoPopupBase
{
public:
    enum class Page
    {
        Card,
        Special,
        Exp,
        Skill
    };
    using Hero = Ptr<TerritoryHeroData>;
    static constexpr size_t MAX_EXP_COUNT = 4;

    TrainingHeroInfoPopup() : BuildingInfoPopupBase(GLEnum::PopupType::TrainingHeroInfoPopup, 3) {}

    // Sets the page that a tab shows when it opens.
    void SetSubTab(int tab, int subTab);
    // Clears the player's choice on the training tab.
    void ClearDeployData();

    // ---- Choosing the hero to train, and the heroes who give experience or a skill
    // The list's rows use these functions.

    Page CurrentPage() const;
    bool HasTarget() const { return m_TargetHeroHiredID != -1; }
    bool IsTarget(const TerritoryHeroData& hero) const;
    bool IsSource(const TerritoryHeroData& hero) const;
    // Null clears the target.
    void ChooseTarget(const Hero& hero);
    void AddSource(const Hero& hero);
    void RemoveSource(const Hero& hero);

private:
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnSubTabClick(int subTab);
    void OpenPage();
    void ResetTransInfo();
    void Redraw();
    void ShowHeroes();
    View PanelOf(Page page) const;
    Hero Target() const;
    std::vector<Hero> Sources() const;

    // These functions are in TrainingHeroInfoPopup.Panels.cpp.
    void BindPanels();
    void ShowPanel();
    void ShowCardPanel(View panel);
    void ShowSpecialPanel(View panel);
    void ShowExpPanel(View panel) const;
    void ShowSkillPanel(View panel) const;
    Routine AwaitReport();
    void OnSpecialTrainingBtnClick();
    void Deploy(int64_t hiredID);
    void OnExpTransBtnClick();
    void OnSkillTransBtnClick();

    // The current page of each tab.
    std::array<int, 3> m_SubTabs{};
    int64_t m_TargetHeroHiredID = -1;
    // In the order in which the player chose them. The transfer of a skill has only one source.
    std::vector<int64_t> m_SourceHeroHiredIDList;
    Ref<PlainListUI> m_List;
    Ref<CommonSubTabUI> m_SubTabUI;
    RoutineHandle m_Preparing;
};
