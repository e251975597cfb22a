#pragma once

#include "Engine/Data/Json.h"
#include "Project/Data/Tables/CodeTable.h"

// Loads these code tables of the local server into the models, in English, for a test that does not sign in.
void LoadGameTables(std::initializer_list<CodeTable> tables);
// Parses the table and adds an empty list for each list that it leaves out, so a test writes only what it needs.
Json WithAllLists(std::string_view table);
