#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ArmPresetData;
class ArmUnitEdit;
class TerritoryData;
struct ArmUnitData;
struct TerritoryHeroData;

// Moves units between a holding's pool and one hero. Nothing is sent until the player confirms; the holding's
// ArmUnitCountUpdatedCallBack then tells the opener.
//
//     PopupMgr().ShowPopup<MilitaryCorpsPopup>()->m_SelectedHeroData = hero;
class MilitaryCorpsPopup : public MainFramePopupBase
{
public:
    // None is ViewOnly at an army base, and Normal elsewhere. One that opens over another is ViewOnly too.
    enum class Mode
    {
        None,
        Normal,
        ViewOnly
    };

    // It asks first, when something is not saved.
    void HidePopup() override;

    // None is the current holding.
    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritoryHeroData> m_SelectedHeroData;
    // The master of the march that the hero is chosen for.
    int64_t m_CommnaderHeroHiredID = -1;
    Mode m_EditMode = Mode::None;

private:
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    bool IsEditable() const { return m_EditMode == Mode::Normal; }
    bool CanArmSet() const;
    // Since the hero follows in a legion or works in a building.
    void TellUnitsAreFixed();

    void Edit(const std::function<void(ArmUnitEdit&)>& change);
    void Redraw();
    void DrawHero();
    void OnHeroesChanged();
    void OnUnitsChanged();

    void ChooseCount(const Ptr<ArmUnitData>& unit);
    void SavePreset(const std::string& name);
    void ShowPresets();
    void ShowCorps();
    void OnOKBtnClick();
    void SaveHeroArmUnitData();
    void OnSaved();

    MutablePtr<ArmUnitEdit> m_Edit;
    MutablePtr<ArmPresetData> m_ArmPresetData;
};
