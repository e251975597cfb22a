#pragma once

#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"

// The load of a march to an army base. Its template tells that all of it will turn into food.
class ArmyBaseActionResPopup : public KingdomActionResPopup
{
};
