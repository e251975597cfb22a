#pragma once

#include "Engine/Data/Json.h"
#include "Project/Data/Tables/CodeTable.h"

// Reads these tables of the local server into the data store, in English: for a test that does not sign in.
void LoadGameTables(std::initializer_list<CodeTable> tables);
// The table with an empty list for each that the text leaves out, so that a test spells only what it is about.
Json WithAllLists(std::string_view table);
