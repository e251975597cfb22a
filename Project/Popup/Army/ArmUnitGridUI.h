#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class PopupCommonArmUnitProfileUI;
struct ArmUnitData;
struct IArmCorpsData;

// Shows units as portraits with their counts and names, in a window that scrolls. The template ArmUnitGridUI has as
// many columns as fit, and ArmUnitLineUI has a single line:
//
//     <use template="Popup/Army/ArmUnitGridUI" name="Units" at="20 -152" size="0 400" screen-margin="78"/>
//     <use template="Popup/Army/ArmUnitLineUI" name="Units" at="20 -560" size="800 170"/>
//     view.Get<ArmUnitGridUI>("Units")->SetData(hero);
//
// Each cell is a copy of the template "Popup/Army/MilitaryArmUnitItemUI".
class ArmUnitGridUI : public Component
{
public:
    // Shows the units of a corps, ordered by their type numbers, or only `units` in their given order. Keeps the scroll
    // position.
    void SetData(const Ptr<IArmCorpsData>& corps);
    void SetData(const Ptr<IArmCorpsData>& corps, std::vector<Ptr<ArmUnitData>> units);

    // Called at a tap on a unit. If not set, the tap opens the unit's profile.
    Handler<const Ptr<ArmUnitData>&> m_OnTap;

private:
    // Arranges the portraits again, since the window may have been resized after SetData.
    void OnStart() override;
    void Arrange();

    std::vector<Ref<PopupCommonArmUnitProfileUI>> m_Cells;
};
