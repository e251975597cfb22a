#include "Project/Scenes/LoginScene/UI/LoginSceneLoginUI.h"

#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/LoginScene/LoginScene.h"

void LoginSceneLoginUI::OnCreate()
{
    View(Node()).OnTap("BtnStart", {this, [this] { m_LoginScene->OnBtnStartClick(); }});
    View(Node()).OnTap("BtnServerChange", {this, [this] { m_LoginScene->OnBtnServerChangeClick(); }});
}

// The captions are set here, since the player's language may have been loaded only after the template.
void LoginSceneLoginUI::ShowStart()
{
    const View view = Node();
    view.SetText("BtnStart", Caption::Login_Start);
    view.SetText("BtnServerChange", Caption::Login_ServerChange);
    view.SetText("ServerTitleLabel", Caption::Login_Server);
    view.SetText("ServerLabel", HttpNetMgr().ServerName());
    Node().SetActive(true);
}
