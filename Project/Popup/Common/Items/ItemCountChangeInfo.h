#pragma once

#include "Engine/Scene/Component.h"

// An item's icon with its count before and after: <use template="Popup/Common/ItemCountChangeInfo"/>, 190 wide. A
// negative count is red, since the player lacks that many.
class ItemCountChangeInfo : public Component
{
public:
    void Set(int itemID, int countBefore, int countAfter);
};
