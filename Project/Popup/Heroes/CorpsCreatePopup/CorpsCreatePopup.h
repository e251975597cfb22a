#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CorpsCreateFormationUI;
class CorpsCreateHeroUI;
class CorpsDraft;
struct HeroCorpsData;
struct TerritoryHeroData;

// Makes, changes, shows or disbands one corps of the current holding. The first tab is for the commander, the flag and
// the formation, the second tab for the heroes. Both tabs change the same draft.
class CorpsCreatePopup : public TabbedFramePopupBase
{
public:
    // `None` is replaced by `ViewOnly` at an army base, and by `Normal` elsewhere.
    enum class Mode
    {
        None,
        Normal,
        ViewOnly
    };

    // The corps to show or change, or null for a new one.
    Ptr<HeroCorpsData> m_HeroCorpsData;
    // The suggested commander of a new corps. Ignored if this hero has a post.
    Ptr<TerritoryHeroData> m_CorpsMasterHeroUnitData;
    Mode m_EditMode = Mode::None;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnRosterChanged();
    void ShowNewStats();
    std::string Title() const;
    void OnCreateBtnClick();
    void ConfirmAssignment();
    void OnRemoveBtnClick();
    void Send(const std::string& title, int64_t masterHiredID, const OrderedMap<int, int64_t>& positions);

    MutablePtr<CorpsDraft> m_Draft;
    std::vector<int64_t> m_Roster; // the IDs of the holding's heroes when the tabs were last drawn
    Ref<CorpsCreateFormationUI> m_FormationUI;
    Ref<CorpsCreateHeroUI> m_HeroUI;
};
