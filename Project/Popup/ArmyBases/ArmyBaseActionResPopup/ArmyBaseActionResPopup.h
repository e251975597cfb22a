#pragma once

#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"

// The resources that a march carries to an army base. There, all of them turn into food.
class ArmyBaseActionResPopup : public KingdomActionResPopup
{
};
