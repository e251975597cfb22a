#pragma once

#include "Project/Global/DisplayText.h"

// A line with one property of a place, such as "Lord : Zhao Yuan". An empty value reads "None".
std::string PropertyLine(Caption caption, const DisplayText& value);
