#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
struct TerritoryHeroData;
struct TerritorySimpleData;

// The player picks one hero of the current holding. The opener sets the fields.
class HeroSelectPopup : public MainFramePopupBase
{
public:
    void DestroyPopup() override;

    // CorpsComdHero lists those who may command a corps. With NoArmCorp the chosen one leaves his units behind first.
    GLEnum::HeroSelectionType m_HeroSelectionType = GLEnum::HeroSelectionType::None;
    // Marked as selected; may be none.
    Ptr<TerritoryHeroData> m_CurSelectedHeroData;
    // When the popup is gone, and only after a choice.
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
