#pragma once
// What the source of a family of requests needs. A request is one operation of the gateway:
//
//     void HttpNetworkManager::SetPrimaryTerritory(int64_t territoryID, NetCallBack callBack)
//     {
//         Send(HeaderIDs::SET_PRIM_TERRITORY, {{"TerritoryID", territoryID}}, callBack,
//              [](const Json& reply, SetPrimaryTerritoryCBData& result)
//              { result.ChangeResCode = reply.GetInt("ChangeResCode"); });
//     }

#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/ReplyReader.h"
