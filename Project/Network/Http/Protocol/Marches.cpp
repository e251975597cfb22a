#include "Project/Network/Http/Protocol/Marches.h"

#include "Project/Data/UserInfoData.h"
#include "Project/Network/Http/Protocol/Family.h"

void HttpNetworkManager::KingdomActionCheck(NetCallBack callBack, bool isForced)
{
    if (!isForced && RefuseDuplicate(HeaderIDs::KINGDOM_ACTION_CHECK, callBack))
        return;
    Send(HeaderIDs::KINGDOM_ACTION_CHECK, {}, callBack,
         [](const Json& reply, KingdomActionCheckCBData&)
         { DM::Inst().UserInfoData()->ExtractChatMessageBlock(reply); });
}
