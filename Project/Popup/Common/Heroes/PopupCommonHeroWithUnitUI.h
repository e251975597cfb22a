#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class Label;
class PopupCommonHeroProfileUI;
class TerritoryData;
struct HeroUnitData;
struct TerritoryHeroData;

// The portrait of an owned hero, with the number of the hero's units below it. The widget is dark while the hero isn't
// selected.
//
//   <use template="Popup/Common/CommonHeroWithUnitUI" name="Hero"/>
//   hero->m_MaskClickCallBack = HANDLER(OnPicked);
//   hero->SetData(data, isSelected);
class PopupCommonHeroWithUnitUI : public Component
{
public:
    // A null hero hides the widget.
    void SetData(Ptr<TerritoryHeroData> hero, bool isSelect = true);
    void SetSelect(bool isSelect);
    // Shows the hero's present level and units. The selection stays.
    void UpdateUI();
    void UpdateLevelUI(int level);
    static void ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero);

    // Called when a tap has changed the selection. Without a handler, taps do nothing.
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
