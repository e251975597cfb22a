#pragma once

#include "Engine/Data/Json.h"
#include "Project/Data/Tables/CodeTable.h"

// Loads these code tables into the client's data, in English. Use it in tests that don't sign in.
void LoadGameTables(std::initializer_list<CodeTable> tables);
// Parses the table and adds an empty list for each list that it leaves out, so a test writes only what it needs.
Json WithAllLists(std::string_view table);
