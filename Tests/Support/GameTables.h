#pragma once

#include "Project/Data/Tables/CodeTable.h"

// Reads these tables of the local server into the data store, in English: for a test that does not sign in.
void LoadGameTables(std::initializer_list<CodeTable> tables);
