#pragma once
// What the source of a family of requests needs. A request is one operation of the gateway:
//
//     void HttpNetworkManager::SetPrimaryTerritory(int64_t territoryID, NetCallBack callBack)
//     {
//         Send(HeaderIDs::SET_PRIM_TERRITORY, {{"TerritoryID", territoryID}}, callBack,
//              [](const Json& reply, SetPrimaryTerritoryCBData& result)
//              { result.ChangeResCode = reply.GetInt("ChangeResCode"); });
//     }
//
// This one is an order, as most are. Another says at its end what it is (Delivery.h): {.role = Role::News}.

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Edit.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/ReplyReader.h"

using Role = Delivery::Role;
using GLEnum::QuestEndType;

// The reader of a reply that is only its own code, which has one name as key and as field. A third argument is what
// follows from code 0:
//     OWN_CODE(GuildCancelJoinCBData, CancelResCode, [] { EditGuilds().ClearMyGuildInfo(); })
#define OWN_CODE(Result, code, ...) ReadOwnCode(&Result::code, #code __VA_OPT__(, ) __VA_ARGS__)

template <class Result>
ReplyReader ReadOwnCode(int Result::*code, const char* key, std::function<void()> onSuccess = {})
{
    return [=](const Json& reply, Result& result)
    {
        result.*code = reply.GetInt(key);
        if (result.*code == 0 && onSuccess)
            onSuccess();
    };
}
