#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class PopupCommonArmUnitProfileUI;
struct ArmUnitData;
struct IArmCorpsData;

// Units as portraits with their counts and names, in a window that scrolls: as many across as fit, or in one line.
//
//     <use template="Popup/Army/ArmUnitGridUI" name="Units" at="20 -152" size="0 400" screen-margin="78"/>
//     <use template="Popup/Army/ArmUnitLineUI" name="Units" at="20 -560" size="800 170"/>
//     view.Get<ArmUnitGridUI>("Units")->SetData(hero);
//
// Both are a CommonListUI, which shows the message that there are none. A single cell is the template
// "Popup/Army/MilitaryArmUnitItemUI": a PopupCommonArmUnitProfileUI with its name below it. The grid's cells follow its
// scale.
class ArmUnitGridUI : public Component
{
public:
    // The corps' units by their type numbers, or these in this order. It stays where it is scrolled to.
    void SetData(const Ptr<IArmCorpsData>& corps);
    void SetData(const Ptr<IArmCorpsData>& corps, std::vector<Ptr<ArmUnitData>> units);

    // In place of the unit's profile.
    Handler<const Ptr<ArmUnitData>&> m_OnTap;

private:
    // The window may have been stretched meanwhile.
    void OnStart() override;
    void Arrange();

    std::vector<Ref<PopupCommonArmUnitProfileUI>> m_Cells;
};
