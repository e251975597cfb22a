#include "Tests/Support/GameTables.h"

#include "LocalServer/CodeTables.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Data/DM.h"

void LoadGameTables(std::initializer_list<CodeTable> tables)
{
    const LocalServer::Options options = LocalServing::OptionsOfThisBuild();
    LocalServer::CodeTables served(options);
    for (const CodeTable table : tables)
        DM::Inst().Extractor().Extract(table, served.Reply(served.FIRST + int(table), "English"));
}
