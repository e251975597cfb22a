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

// The hero's card, an open book: on the left who he is and what he carries, on the right his story, skills and figures.
// A hero who is only a row of the table is shown as he would be in the holding, and nothing can be done with him.
class HeroCardProfilePopup : public TwinTabFramePopupBase
{
public:
    using LeftTab = GLEnum::HeroCardMainPopupType;
    using RightTab = GLEnum::HeroCardPopupType;

    // Without a holding, the current one.
    static Ref<HeroCardProfilePopup> Show(Ptr<HeroUnitData> hero, Ptr<TerritoryData> holding = {});

    // Also before it has loaded.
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
    void ResetHeroData();
    View Part(std::string_view path) const;
    // None for a hero who is not the player's.
    Ptr<TerritoryHeroData> Owned() const;
    void Arrange(std::string_view panel, bool fromTop) const;

    // ---- The left page
    void DrawLeftPage();
    void DrawIdentity() const;
    void DrawTalents() const;
    void DrawEquipment() const;
    void DrawSummary() const;
    void OnEquipmentChanged();

    // ---- The right page (HeroCardProfilePopup.Contents.cpp)
    void DrawRightPage();
    void DrawInfoTab() const;
    void DrawWhereabouts(const Ptr<TerritoryHeroData>& hero) const;
    void DrawSkillTab() const;
    void DrawDetailTab() const;
    void DrawStats(const TerritoryHeroData& hero) const;
    void AskForComments();
    void DrawComments(bool hasArrived);

    // ---- What can be done (HeroCardProfilePopup.Actions.cpp)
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

    Ptr<TerritoryData> m_CurrentTerritoryData;
    Ptr<HeroUnitData> m_SelectedHeroUnitData;
    LeftTab m_LeftActivatedTab = LeftTab::Info;
    RightTab m_RightActivatedTab = RightTab::Info;
    // The equipment has been looked at.
    bool m_IsShowItemUI = false;
    Ref<MiniItemStoragePopup> m_StoragePopup;

    Ref<Sprite> m_CommentHeading;
    bool m_SeesComments = false;
    bool m_IsLoadCommentUI = false;
};
