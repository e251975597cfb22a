#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritoryHeroData;
struct TerritorySimpleData;

// The player picks one hero of the current holding. The code that opens the popup sets the fields.
class HeroSelectPopup : public MainFramePopupBase
{
public:
    void DestroyPopup() override;

    // `CorpsComdHero`: only heroes who may command a corps are listed. `NoArmCorp`: if the chosen hero has units, the
    // player must agree to take them away from the hero first.
    GLEnum::HeroSelectionType m_HeroSelectionType = GLEnum::HeroSelectionType::None;
    // This hero is marked as selected; may be null.
    Ptr<TerritoryHeroData> m_CurSelectedHeroData;
    // Called after the popup has closed, and only if the player has chosen a hero.
    Handler<Ptr<TerritoryHeroData>> SelectHeroCallBack;

private:
    void SetCommonFrameUIData() override;
    void OnSortBtnClick();
    void SetHeroManageListItem();
    std::vector<Ptr<TerritoryHeroData>> Candidates() const;
    void OnSelect(const Ptr<TerritoryHeroData>& hero);
    void UnSetArm(const Ptr<TerritoryHeroData>& hero);
    void Choose(const Ptr<TerritoryHeroData>& hero);

    Ref<PlainListUI> m_List;
    Ptr<TerritorySimpleData> m_TerritorySimpleData;
    Ptr<TerritoryHeroData> m_SelectHeroData;
};
