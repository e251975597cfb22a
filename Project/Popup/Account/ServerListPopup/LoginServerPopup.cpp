#include "Project/Popup/Account/ServerListPopup/LoginServerPopup.h"

#include "Engine/Core/Format.h"
#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/View.h"

void LoginServerPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    contents->Find<Label>("TipLabel")
        ->SetText(LocalStringMgr().GetPopupTipString(GLEnum::PopupType::LoginServerPopup, 0));
    for (const Caption column :
         {Caption::Server_Select, Caption::Server_Name, Caption::Server_NickName, Caption::Server_LastLogin})
        contents->Find<Label>("Header/" + NameOf(column))->SetText(DisplayText(column));
    View(contents).OnTap("ButtonUI/OK", HANDLER(OnOKBtnClick));
    View(contents).OnTap("ButtonUI/Cancel", HANDLER(OnCloseBtnClick));

    m_List = ChoiceList(contents->Find("ItemPanel/LordItemUI"), m_PopupPanel->Depth());
    for (const LoginServerData& server : m_LoginServerDataList)
        AddRow(server);
    if (m_LoginServerDataList.size() == 1)
        SelectServerData(m_LoginServerDataList.front().ServerID);
    MiniFramePopupBase::InitScripts();
}

void LoginServerPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LoginServerPopup);
}

void LoginServerPopup::AddRow(const LoginServerData& server)
{
    const int id = server.ServerID;
    const Ref<SceneObject> row =
        m_List.Add(id, ServerCfg().GetServerName(id), {this, [this, id] { SelectServerData(id); }});
    row->SetName(Format("Lord{0}", id));
    row->Find<Label>("LabelOffset/NickNameLabel")->SetText(Literal(server.NickName));
    row->Find<Label>("LabelOffset/LastLoginLabel")->SetText(TimeMgr().DateTimeShortString(server.LastLoginTime));
}

void LoginServerPopup::SelectServerData(int serverID)
{
    m_SelectedServerID = serverID;
    m_List.Tick(serverID);
}

void LoginServerPopup::OnOKBtnClick()
{
    m_IsConfirmed = true;
    OnCloseBtnClick();
}

void LoginServerPopup::DestroyPopup()
{
    Report(m_ServerListEndingCallBack, m_IsConfirmed ? m_SelectedServerID : -1);
    MiniFramePopupBase::DestroyPopup();
}
