#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class MiniItemStoragePopup;
class TerritoryData;
class View;
struct EvolveQuestForHeroCBData;
struct HeroUnitData;
struct TerritoryHeroData;

// A hero's card, laid out like an open book: identity and equipment on the left; story, skills and figures on the
// right. For a hero whom the player doesn't own, the figures are those that the hero would have after joining the
// holding, and there are no buttons for actions.
class HeroCardProfilePopup : public TwinTabFramePopupBase
{
public:
    using LeftTab = GLEnum::HeroCardMainPopupType;
    using RightTab = GLEnum::HeroCardPopupType;

    // Without `holding`, the current holding is used.
    static Ref<HeroCardProfilePopup> Show(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding = {});

    // These may also be called before the popup has loaded.
    void SetLeftActiveTab(LeftTab tab);
    void SetRightActiveTab(RightTab tab);

private:
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnLeftTabBtnClick(int tabIndex) override;
    void OnRightTabBtnClick(int tabIndex) override;
    void UpdatePopup() override;
    void OnHiding() override;
    void OnStorageBtnClick();
    void CloseStorage();
    void ResetHeroData();
    View Part(std::string_view path) const;
    // The shown hero, or null if the player doesn't own this hero.
    Ptr<TerritoryHeroData> Owned() const;
    void Arrange(std::string_view panel, bool fromTop) const;

    // ---- Left page: name, talents and equipment

    void DrawLeftPage();
    void DrawIdentity() const;
    void DrawTalents() const;
    void DrawEquipment() const;
    void DrawSummary() const;
    void OnEquipmentChanged();

    // ---- Right page: story, skills and stats (HeroCardProfilePopup.Contents.cpp)

    void DrawRightPage();
    void DrawInfoTab() const;
    void DrawWhereabouts(const Ptr<TerritoryHeroData>& hero) const;
    void DrawSkillTab() const;
    void DrawDetailTab() const;
    void DrawStats(const TerritoryHeroData& hero) const;
    void AskForComments();
    void DrawComments(bool hasArrived);

    // ---- Button handlers (HeroCardProfilePopup.Actions.cpp)

    void BindActions();
    void OnFoundGone();
    void ToggleProtection();
    void OfferStatReset();
    void ResetStats(int64_t price);
    void OfferDismissal();
    void SendMovesAndDismiss();
    void DismissHero();
    void AcceptEvolveQuest();
    void OnEvolveQuestBegun(const EvolveQuestForHeroCBData& result);

    // ---- Member variables

    Ptr<TerritoryData> m_CurrentTerritoryData;
    Ptr<HeroUnitData> m_SelectedHeroUnitData;
    LeftTab m_LeftActivatedTab = LeftTab::Info;
    RightTab m_RightActivatedTab = RightTab::Info;
    // Whether the player has looked at the equipment since the card was opened.
    bool m_IsShowItemUI = false;
    // Belongs to the equipment, and covers the right page. So it closes when the player turns to another page.
    Ref<MiniItemStoragePopup> m_StoragePopup;

    Ref<Sprite> m_CommentHeading;
    bool m_SeesComments = false;
    bool m_IsLoadCommentUI = false;
};
