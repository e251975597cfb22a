#pragma once

#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"

// The popup in which the player chooses the resources that a march takes to an army base.
class ArmyBaseActionResPopup : public KingdomActionResPopup
{
};
