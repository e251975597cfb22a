#include "Project/Global/Managers/Network/HttpNetworkManager.h"

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/Current.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Network/Http/ActionProtocolBase.h"
#include "Project/Network/Http/CTProtocolBase.h"
#include "Project/Network/Http/Failures.h"
#include "Project/Network/Http/PlainProtocolBase.h"

namespace
{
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
        delivery.bringsMarches ? MakeRequest<ActionProtocolBase>(*m_ProtocolObj, headerID, url, m_RequestTimeout)
                               : MakeRequest<ProtocolBase>(*m_ProtocolObj, headerID, url, m_RequestTimeout);
    // With 0, the reply is read even if another player has signed in meanwhile.
    request->m_LordID = delivery.isToChatServer ? 0 : User().m_UserID;
    request->m_Fields = std::move(fields);
    request->m_Delivery = std::move(delivery);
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
