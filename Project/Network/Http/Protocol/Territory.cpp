#include "Project/Network/Http/Protocol/Territory.h"

#include "Project/Data/Common/Record.h"
#include "Project/Network/Http/Protocol/Family.h"

std::string TerritoryCrackListCBData::TerritoryCrackData::TerritoryName() const
{
    return FormatText(TerritoryNameValue);
}

void HttpNetworkManager::TerritoryCrackList(NetCallBack callBack)
{
    Send(HeaderIDs::TERRITORY_CRACK_LIST, {}, callBack,
         [](const Json& reply, TerritoryCrackListCBData& result)
         {
             for (const Json& row : reply.GetList("TerritoryCrackList"))
                 if (const int count = row.GetInt("CrackCount"))
                     result.TerritoryCrackDataList.push_back({row.GetString("TerritoryNameValue"), count});
         });
}
