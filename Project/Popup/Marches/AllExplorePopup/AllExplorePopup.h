#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/FramePopupBase.h"

namespace GLEnum
{
enum class AllExplorePopupType : int;
} // namespace GLEnum

class PlainListUI;
class View;
struct KingdomActionReqData;
struct TerritoryHeroData;

// Sends the free heroes of the current holding to explore the wilderness, in one march. The player may leave some at
// home, and choose the commander on a second page. The device remembers the commander of each holding.
class AllExplorePopup : public MainFramePopupBase
{
public:
    void SetTitile(const std::string& titleText) { m_CommonFrameUI->SetTitle(titleText); }
    // Covers the page with this message until another page is shown.
    void ShowMessage(Message message);

private:
    using Hero = Ptr<TerritoryHeroData>;

    void SetCommonFrameUIData() override;
    void OnHiding() override;
    void OnRosterChanged();
    void OnHeroesChanged();
    Hero FirstCommander() const;
    // Sets the heroes of the march: first the commander, then the heroes of `going`, in the order of
    // `m_TerritoryHeroList`.
    void FormMarch(Hero commander, std::vector<Hero> going);

    void ShowPage(GLEnum::AllExplorePopupType page);
    void ShowSelectUI();
    void ShowHeroes();
    void ShowTotals();

    void ShowCommanderUI();
    void ShowCandidates();
    void FillCandidate(View row, const Hero& hero);
    void OnMasterHeroClick();
    void OnCommanderOkBtnClick();
    void OnCommanderBackBtnClick();

    void OnExploreBtnClick();
    void AllExploreAction();
    void OnStarted();

    // The heroes who were free when the popup was opened, and who still are.
    std::vector<Hero> m_TerritoryHeroList;
    MutablePtr<KingdomActionReqData> m_ActionReqData;
    // The heroes of the march when the second page was opened, the commander first.
    std::vector<Hero> m_Candidates;
    Ref<PlainListUI> m_List;
};
