#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class CorpsCreateFormationUI;
class CorpsCreateHeroUI;
class CorpsDraft;
struct HeroCorpsData;
struct TerritoryHeroData;

// Makes, changes, shows or disbands one corps of the current holding. The first tab chooses commander, flag and
// formation, the second places the heroes; both work on one draft, which is sent whole.
class CorpsCreatePopup : public TabbedFramePopupBase
{
public:
    // None is ViewOnly at an army base, and Normal elsewhere.
    enum class Mode
    {
        None,
        Normal,
        ViewOnly
    };

    // None makes a new one.
    Ptr<HeroCorpsData> m_HeroCorpsData;
    // Who is to command a new one, if he is free.
    Ptr<TerritoryHeroData> m_CorpsMasterHeroUnitData;
    Mode m_EditMode = Mode::None;

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnRosterChanged();
    std::string Title() const;
    void OnCreateBtnClick();
    void ConfirmAssignment();
    void OnRemoveBtnClick();
    void Send(const std::string& title, int64_t masterHiredID, const OrderedMap<int, int64_t>& positions);

    MutablePtr<CorpsDraft> m_Draft;
    std::vector<int64_t> m_Roster; // when it was last drawn
    Ref<CorpsCreateFormationUI> m_FormationUI;
    Ref<CorpsCreateHeroUI> m_HeroUI;
};
