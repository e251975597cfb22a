#include "Project/Popup/Account/ServerListPopup/ServerDescUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Xml.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/GLConst.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"

namespace
{
constexpr std::string_view XML_ROOT = "resources";
constexpr std::string_view XML_DATA = "server";
constexpr std::string_view XML_ATTR_ID = "id";
constexpr std::string_view XML_ATTR_ICON = "icon";
constexpr std::string_view XML_ATTR_NAME = "name";

constexpr float FADE_SECONDS = 0.35f;
} // namespace

void ServerDescUI::OnCreate()
{
    Node().Find<Label>("LoadingLabel")->SetText(DisplayText(Caption::Notice_Loading));
    LoadServerDescData();
}

void ServerDescUI::Select(int serverID)
{
    m_SelectedID = serverID;
    if (m_Descriptions.empty())
        LoadServerDescData();
    else
        UpdateServerDescUI();
}

void ServerDescUI::LoadServerDescData()
{
    if (std::exchange(m_IsLoading, true))
        return;
    const std::string fileName = Format(GLConst::SERVERDESC_FILENAME, LocalStringMgr().Language());
    HttpNetMgr().LoadServerDesc(m_ServerDescUrl + fileName, HANDLER(LoadServerDescCallBack));
}

void ServerDescUI::LoadServerDescCallBack(const Ptr<CommonCBData>& cbData)
{
    m_IsLoading = false;
    if (cbData->ResCode != CommonCBData::SUCCESS || !IsAlive())
        return;
    Node().Find("LoadingLabel")->SetActive(false);
    if (ParseXMLData(cbData.As<LoadServerDescCBData>()->XMLString))
        UpdateServerDescUI();
}

bool ServerDescUI::ParseXMLData(std::string_view text)
{
    std::string problem = "the root is missing";
    const std::optional<XmlNode> root = XmlNode::Parse(text, &problem);
    if (!root || root->name != XML_ROOT)
    {
        Log::Warning("ServerListPopupContentsUI::ParseXMLData Error resources parsing : " + problem);
        return false;
    }
    for (const Ptr<ServerConfig::ServerData>& server : ServerCfg().ServerDataList())
        for (const XmlNode* entry : root->Elements())
            if (entry->name == XML_DATA && entry->Attribute(XML_ATTR_ID) == std::to_string(server->ServerID))
                m_Descriptions.insert(
                    {server->ServerID,
                     {entry->Attribute(XML_ATTR_ICON), entry->Attribute(XML_ATTR_NAME), entry->InnerText()}});
    return true;
}

void ServerDescUI::UpdateServerDescUI()
{
    if (!m_SelectedID)
        return ShowServerInfo(nullptr);
    if (m_SelectedID == m_ShownID || !m_Descriptions.contains(*m_SelectedID))
        return;
    m_ShownID = m_SelectedID;
    ShowServerInfo(&m_Descriptions.at(*m_ShownID));
}

// The new card appears on top of the old one, animated by the tweens in its template. Then the old card fades out.
void ServerDescUI::ShowServerInfo(const ServerConfig::ServerDescData* desc)
{
    if (const Ref<SceneObject> old = m_ShownCard)
        AddTween<TweenAlpha>(old, 1.f, 0.f, {.duration = FADE_SECONDS, .delay = FADE_SECONDS, .ease = Ease::In},
                             [old] { Destroy(old); });

    m_ShownCard = Node().Find("DescItemUI")->Copy();
    m_ShownCard->Find("Description")->SetActive(desc != nullptr);
    if (desc)
    {
        m_ShownCard->Find<Sprite>("Description/IconSprite")->SetSpriteName(desc->IconName);
        m_ShownCard->Find<Label>("Description/NameLabel")->SetText(desc->ServerName);
        m_ShownCard->Find<Label>("Description/DescLabel")->SetText(desc->ServerDesc);
    }
    else
        m_ShownCard->Find<Label>("MessageLabel")->SetText(DisplayText(Message::ServerSelectionMessage));
    m_ShownCard->SetActive(true);
}
