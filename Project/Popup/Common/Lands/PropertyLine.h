#pragma once

#include "Project/Global/DisplayText.h"

// One fact of a place, "Lord : Zhao Yuan". An empty value reads "None".
std::string PropertyLine(Caption caption, const DisplayText& value);
