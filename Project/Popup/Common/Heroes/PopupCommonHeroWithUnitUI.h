#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class PopupCommonHeroProfileUI;
class TerritoryData;
struct HeroUnitData;
struct TerritoryHeroData;

// An owned hero over the count of his units, 112 x 144; dark while he is not selected.
//
//   <use template="Popup/Common/CommonHeroWithUnitUI" name="Hero"/>
//   hero->m_MaskClickCallBack = HANDLER(OnPicked);
//   hero->SetData(data, isSelected);
class PopupCommonHeroWithUnitUI : public Component
{
public:
    // None hides it.
    void SetData(Ptr<TerritoryHeroData> hero, bool isSelect = true);
    void SetSelect(bool isSelect);
    void UpdateLevelUI(int level);
    static void ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero);

    // A tap has changed the selection. Without a handler, taps do nothing.
    Handler<Ptr<TerritoryHeroData>, bool> m_MaskClickCallBack;

private:
    void OnCreate() override { FindObjects(); }
    void FindObjects();
    void OnMaskClick();

    Ptr<TerritoryHeroData> m_TerritoryHeroData;
    bool m_IsSelect = true;
    Ref<PopupCommonHeroProfileUI> m_Profile;
    Ref<Label> m_UnitLabel;
    Ref<SceneObject> m_Mask;
};
