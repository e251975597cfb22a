#include "Project/Global/Managers/Network/HttpNetworkManager.h"

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/HeaderIDs.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Network/Http/ActionProtocolBase.h"
#include "Project/Network/Http/CTProtocolBase.h"
#include "Project/Network/Http/Failures.h"
#include "Project/Network/Http/PlainProtocolBase.h"

using namespace HeaderIDs;
using Role = ProtocolBase::Role;

namespace
{
// What the game also asks by itself, while the player goes on.
constexpr int NEWS[] = {USER_INFO,
                        QUEST_LIST,
                        SHRINE_QUEST_LIST,
                        KINGDOM_ACTION_CHECK,
                        KINGDOM_ACTION_LIST,
                        TERRITORY_LIST,
                        MY_GUILD_INFO,
                        GUILD_BUILDING_LIST,
                        SHRINE_EXPLORATION_LIST,
                        TERRITORY_ARMUNIT_INFO,
                        TERRITORY_HEALING_LIST,
                        TERRITORY_ITEMUSING_LIST,
                        TERRITORY_TRADE_LIST,
                        TERRITORY_NEIGHBOR_LIST,
                        KINGDOM_LAND_LIST,
                        ARMY_BASE_ADDR_INFO};

// These go on beside the rest, and change nothing that the news tell.
constexpr int ASIDES[] = {CHAT_MESSAGE_LIST, CHAT_MESSAGE_SEND, MESSAGE_COUNT, QUEST_COUNT};

Role RoleOf(int headerID)
{
    const auto isIn = [headerID](const auto& list) { return std::ranges::count(list, headerID) > 0; };
    return isIn(NEWS) ? Role::News : isIn(ASIDES) ? Role::None : Role::Order;
}

template <class Kind>
Ref<Kind> MakeRequest(SceneObject& protocols, int headerID, const std::string& url, int timeout)
{
    return protocols.Add<Kind>(
        [&](Kind& request)
        {
            request.m_HeaderID = headerID;
            request.m_URL = url;
            request.m_RequestTimeout = float(timeout);
        });
}

void Start(ProtocolBase& request, NetCallBack callBack, ReplyReader read)
{
    request.m_CallBack = std::move(callBack);
    request.m_Read = std::move(read);
    request.SendRequest();
}
} // namespace

void HttpNetworkManager::Init()
{
    m_ProtocolObj = Node().Parent()->CreateChild("Protocols");
}

void HttpNetworkManager::OnPause(bool paused)
{
    if (paused)
        ProtocolBase::Pause();
}

void HttpNetworkManager::Send(int headerID, std::vector<Json::Member> fields, NetCallBack callBack, ReplyReader read,
                              Delivery delivery)
{
    const std::string& url = delivery.isToChatServer ? m_ChatURL : m_ServerURL;
    const Ref<ProtocolBase> request =
        ActionProtocolBase::IsAction(headerID)
            ? MakeRequest<ActionProtocolBase>(*m_ProtocolObj, headerID, url, m_RequestTimeout)
            : MakeRequest<ProtocolBase>(*m_ProtocolObj, headerID, url, m_RequestTimeout);
    request->m_GoesInTurn = delivery.goesInTurn;
    request->m_Role = RoleOf(headerID);
    // What was said in the chat belongs to its channel.
    request->m_LordID = delivery.isToChatServer ? 0 : User().m_UserID;
    request->m_Fields = std::move(fields);
    request->m_OnServerError = std::move(delivery.onServerError);
    Start(*request, std::move(callBack), std::move(read));
}

bool HttpNetworkManager::RefuseDuplicate(int headerID, const NetCallBack& callBack)
{
    if (std::ranges::none_of(m_ProtocolObj->GetAll<ProtocolBase>(),
                             [&](const Ref<ProtocolBase>& pending) { return pending->m_HeaderID == headerID; }))
        return false;
    callBack(Failures::Silent());
    return true;
}

void HttpNetworkManager::Download(int headerID, const std::string& url, NetCallBack callBack, ReplyReader read)
{
    Start(*MakeRequest<PlainProtocolBase>(*m_ProtocolObj, headerID, url, 0), std::move(callBack), std::move(read));
}

void HttpNetworkManager::LoadCodeData(int headerID, NetCallBack callBack, bool isPreLoad)
{
    Ref<CTProtocolBase> request;
    for (const Ref<CTProtocolBase>& preloaded : m_ProtocolObj->GetAll<CTProtocolBase>())
        if (preloaded->m_HeaderID == headerID && preloaded->IsUnsent())
            request = preloaded;
    if (!request)
        request = MakeRequest<CTProtocolBase>(*m_ProtocolObj, headerID, m_ServerURL, m_CodeDataRequestTimeout);
    if (!isPreLoad)
        Start(*request, std::move(callBack), {});
}

HttpNetworkManager& HttpNetMgr()
{
    return Manager<HttpNetworkManager>();
}
