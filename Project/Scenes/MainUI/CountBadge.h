#pragma once

#include "Project/Popup/Common/View.h"

// Shows the text in the object "CountBadge" of a button, and makes that badge as wide as the text needs. An empty text
// hides it.
void ShowCountBadge(View button, const std::string& text);
