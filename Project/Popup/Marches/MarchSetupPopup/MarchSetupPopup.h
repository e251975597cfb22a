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

// Sets up one march from the current holding, on three pages that all work on one request: who goes, who is to govern
// what they win, and the summary with the load. It keeps the request in step with the holding's heroes and units. What
// is checked and sent at the end is up to the popup that derives from it.
class MarchSetupPopup : public MainFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<KingdomLandData> m_SelectedLandData;
    GLEnum::KingdomActionType m_SelectedActionType = GLEnum::KingdomActionType::None;
    // The march to intercept.
    int64_t m_SelectedTarget = -1;
    // When the popup has gone, and only if the march has set out.
    Handler<> m_EndProcessCallBack;

protected:
    using Hero = Ptr<TerritoryHeroData>;

    // Whose tips the pages show.
    virtual GLEnum::PopupType TipsOf() const { return GLEnum::PopupType::KingdomActionPopup; }
    // The rows of the first page: lone heroes, and the commanders of corps.
    virtual std::vector<Hero> Candidates() const;
    // The two buttons of the summary.
    virtual void OnResBtnClick() = 0;
    virtual void OnOkBtnClick() = 0;
    void LoadWith(KingdomActionResPopup& popup);
    // False when the stores lack the load or the corps can't carry it; the player is told.
    bool CheckLoad() const;
    // The server has let it set out.
    void OnStarted();

    MutablePtr<KingdomActionReqData> m_ActionReqData;
    // The march has set out.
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

    // ---- The two lists (MarchSetupPopup.Choosers.cpp)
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

    // ---- The summary (MarchSetupPopup.Summary.cpp)
    void BindSummary();
    void DrawSummary();
    void DrawFollowers();

    Page m_ContentsType = Page::None;
    Ref<SceneObject> m_CorpsUIObj;
    Ref<SceneObject> m_ResUIObj;
    Ref<PlainListUI> m_List;
};
