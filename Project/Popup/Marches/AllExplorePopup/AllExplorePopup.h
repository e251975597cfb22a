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

// Sends the free heroes of the current holding to search the wilds, in one march. The player may leave some at home,
// and on a second page choose their commander, whom the device remembers for this holding.
class AllExplorePopup : public MainFramePopupBase
{
public:
    void SetTitile(const std::string& titleText) { m_CommonFrameUI->SetTitle(titleText); }
    // Over the page, until another is shown.
    void ShowMessage(Message message);

private:
    using Hero = Ptr<TerritoryHeroData>;

    void SetCommonFrameUIData() override;
    void OnHiding() override;
    void OnRosterChanged();
    void OnHeroesChanged();
    Hero FirstCommander() const;
    // The commander, then those of `going` in the holding's order.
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

    // Who could go when it opened, and still can.
    std::vector<Hero> m_TerritoryHeroList;
    MutablePtr<KingdomActionReqData> m_ActionReqData;
    // The march as it was when the second page opened, so the first is its commander of then.
    std::vector<Hero> m_Candidates;
    Ref<PlainListUI> m_List;
};
