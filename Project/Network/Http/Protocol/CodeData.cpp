#include "Project/Network/Http/Protocol/CodeData.h"

#include "Project/Network/Http/CTProtocolBase.h"
#include "Project/Network/Http/Protocol/Family.h"

void HttpNetworkManager::CodeDataHashList(NetCallBack callBack)
{
    Send(HeaderIDs::CODE_DATA_HASH_LIST, {}, callBack,
         [protocols = m_ProtocolObj](const Json& reply, CodeDataHashListCBData& result)
         {
             result.CodeDataVersion = reply.GetInt("CodeDataVersion");
             CTProtocolBase::ParseCodeDataHashList(reply, *protocols);
         },
         {.role = Role::Aside});
}

void HttpNetworkManager::BuildingCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::BUILDING_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::HeroUnitCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::HEROUNIT_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::ArmUnitCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::ARMUNIT_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::TechCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::TECH_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::VisualNovelCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::VISUALNOVEL_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::QuestCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::QUEST_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::ShopItemCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::SHOPITEM_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::BundleInfoCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::BUNDLEINFO_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::ManageInfoCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::MANAGEINFO_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::VIPInfoCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::VIPINFO_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::GuildCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::GUILD_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::FormatCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::FORMAT_CODE_DATA, callBack, isPreLoad);
}

void HttpNetworkManager::EventCodeData(NetCallBack callBack, bool isPreLoad)
{
    LoadCodeData(HeaderIDs::EVENT_CODE_DATA, callBack, isPreLoad);
}
