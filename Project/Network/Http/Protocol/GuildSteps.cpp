#include "Project/Network/Http/Protocol/GuildSteps.h"

#include "Project/Data/Territory/TerritoryDataExtractor.h"

void ChangeMyGuild(const std::function<void(MyGuildData&)>& change)
{
    const Edit<MyGuildData> guild = Guilds().MyGuild();
    if (!guild)
        return;
    const MyGuildData before = *guild;
    try
    {
        change(*guild);
    }
    catch (...)
    {
        *guild = before;
        throw;
    }
    Guilds().MyGuildDataUpdateCallBack.Raise();
}

void WithNewYield(const Json& reply, const std::function<void()>& change)
{
    const auto read = [&](const TerritoryDataExtractor& holding)
    {
        holding.ExtractResourceData(reply);
        holding.ExtractTempleHeroList(reply);
    };
    TerritoryDataExtractor::Rehearse(read);
    change();
    read(DM::Inst().TerritoryDataExtractor());
}
