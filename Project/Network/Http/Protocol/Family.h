#pragma once
// The common header of the sources that define requests. Here, a "family" is a group of requests, such as those in
// Shop.cpp. Each request is a function of `HttpNetworkManager`:
//
//     void HttpNetworkManager::SetPrimaryTerritory(int64_t territoryID, NetCallBack callBack)
//     {
//         Send(HeaderIDs::SET_PRIM_TERRITORY, {{"TerritoryID", territoryID}}, callBack,
//              [](const Json& reply, SetPrimaryTerritoryCBData& result)
//              { result.ChangeResCode = reply.GetInt("ChangeResCode"); });
//     }
//
// A reply may lack a value that the client already has, such as the number of diamonds. So read it with `NewValue`.
//
// An optional last argument of `Send` says how the request is sent, for example {.role = Role::News}. See Delivery.h.

#include "Project/Data/Common/ReplyReading.h"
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

// Reads a reply that contains only a result code. The code must have the same name in the reply and in `Result`. The
// last argument is optional. It's called if the code is 0:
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
