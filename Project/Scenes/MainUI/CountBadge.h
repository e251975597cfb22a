#pragma once

#include "Project/Popup/Common/View.h"

// The "CountBadge" of one of the display's buttons, as wide as its text needs; an empty text hides it.
void ShowCountBadge(View button, const std::string& text);
