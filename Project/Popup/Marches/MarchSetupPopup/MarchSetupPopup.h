#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Popup/Base/FramePopupBase.h"

class KingdomActionResPopup;
class PlainListUI;
struct KingdomActionReqData;
struct KingdomLandData;
struct TerritoryHeroData;

// Prepares a march from the current holding. The player chooses the heroes on the first page, and then sees a summary.
// If the march needs a governor for a new holding, the summary leads to a third page, where the player chooses one. The
// derived class checks and sends the march.
class MarchSetupPopup : public MainFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<KingdomLandData> m_SelectedLandData;
    GLEnum::KingdomActionType m_SelectedActionType = GLEnum::KingdomActionType::None;
    // The ID of the march to intercept.
    int64_t m_SelectedTarget = -1;
    // Called after the popup has closed, and only if the march has set out.
    Handler<> m_EndProcessCallBack;

protected:
    using Hero = Ptr<TerritoryHeroData>;

    // The type of the popup whose tips are shown on the three pages.
    virtual GLEnum::PopupType TipsOf() const { return GLEnum::PopupType::KingdomActionPopup; }
    // The rows of the first page: lone heroes, and the commanders of corps.
    virtual std::vector<Hero> Candidates() const;
    // The handlers of two buttons on the summary page: `OnResBtnClick` opens the choice of resources, and
    // `OnOkBtnClick` checks and sends the march.
    virtual void OnResBtnClick() = 0;
    virtual void OnOkBtnClick() = 0;
    void LoadWith(KingdomActionResPopup& popup);
    // Returns false and tells the player if the holding lacks the resources or the corps can't carry them.
    bool CheckLoad() const;
    // Must be called when the server has accepted the march.
    void OnStarted();

    MutablePtr<KingdomActionReqData> m_ActionReqData;
    // Whether the march has set out.
    bool m_IsCloseConfirm = false;

private:
    using Page = GLEnum::KingdomActionPopupType;

    std::string TemplateName() const override { return "KingdomActionPopup"; }
    void InitScripts() override;
    void SetCommonFrameUIData() override { SetContentsType(Page::Corps); }
    void SetContentsType(Page page);
    void Redraw();
    void ResetActionReqHeroData();
    void UpdateCorpArmData();

    // ---- Choosing heroes and governor (MarchSetupPopup.Choosers.cpp)

    void BindChooser();
    void DrawChooser();
    std::vector<Hero> Listed() const;
    Hero Featured() const;
    void ChooseCorps(const Hero& hero);
    void RefreshHeroListData();
    void ChooseLord(const Hero& hero);
    void UnSetArm(const Hero& hero);
    void SelectActionLordHero(int64_t hiredID);
    void ShowUnitsOf(const Hero& hero);
    void OnMasterHeroClick();
    void OnChooserOkClick();

    // ---- Summary of the march (MarchSetupPopup.Summary.cpp)

    void BindSummary();
    void DrawSummary();
    void DrawFollowers();

    // ---- Member variables

    Page m_ContentsType = Page::None;
    Ref<SceneObject> m_CorpsUIObj;
    Ref<SceneObject> m_ResUIObj;
    Ref<PlainListUI> m_List;
};
