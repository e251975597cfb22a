#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ArmPresetData;
class ArmUnitEdit;
class TerritoryData;
struct ArmUnitData;
struct TerritoryHeroData;

// Moves units between a holding's pool and one hero. Nothing is sent until the player confirms.
//
//     PopupMgr().ShowPopup<MilitaryCorpsPopup>()->m_SelectedHeroData = hero;
class MilitaryCorpsPopup : public MainFramePopupBase
{
public:
    // `None` becomes ViewOnly at an army base and for a hero who is away, and Normal otherwise. A popup that opens over
    // another of this class is always ViewOnly.
    enum class Mode
    {
        None,
        Normal,
        ViewOnly
    };

    // If there are unsaved changes, first asks the player whether to save them.
    void HidePopup() override;

    // If null, the popup uses the current holding.
    Ptr<TerritoryData> m_TerritoryData;
    Ptr<TerritoryHeroData> m_SelectedHeroData;
    // The `m_HiredID` of the commander whose buffs the units get. Set if `m_SelectedHeroData` has been chosen for a
    // march that the player is setting up, otherwise -1.
    int64_t m_CommnaderHeroHiredID = -1;
    Mode m_EditMode = Mode::None;

private:
    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    bool IsEditable() const { return m_EditMode == Mode::Normal; }
    bool CanArmSet() const;
    // Tells the player that the hero's units can't be changed. The reason is that the hero follows a commander in a
    // corps, works in a building, is on patrol or is in training.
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
