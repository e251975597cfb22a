#include "Project/Popup/ServerListPopup/LoginServerPopup.h"

#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/FormParts.h"

using Caption = GLEnum::ButtonStringType;

void LoginServerPopup::InitScripts()
{
    const Ref<SceneObject> contents = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset");
    contents->Find<Label>("TipLabel")
        ->SetText(GL::Inst().LocalStringMgr().GetPopupTipString(GLEnum::PopupType::LoginServerPopup, 0));
    for (const Caption column :
         {Caption::Server_Select, Caption::Server_Name, Caption::Server_NickName, Caption::Server_LastLogin})
        contents->Find<Label>("Header/" + NameOf(column))->SetText(DisplayText(column));
    SetUpDialogButton(contents->Find("ButtonUI/OK"), Caption::OK, HANDLER(OnOKBtnClick));
    SetUpDialogButton(contents->Find("ButtonUI/Cancel"), Caption::Cancel, HANDLER(OnCloseBtnClick));

    const Ref<SceneObject> list = contents->Find("ListUI/ItemPanel");
    for (size_t index = 0; index < m_LoginServerDataList.size(); ++index)
        AddRow(*list->Find("Row"), index);
    list->Get<ScrollView>()->ResetPosition();
    MiniFramePopupBase::InitScripts();
}

void LoginServerPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LoginServerPopup);
}

void LoginServerPopup::AddRow(const SceneObject& source, size_t index)
{
    const LoginServerData& server = m_LoginServerDataList[index];
    const Ref<SceneObject> row = source.Copy();
    row->SetName(source.Name() + std::to_string(index));
    row->SetY(source.Position().y - float(index) * row->Get<TouchArea>()->Size().y);
    row->Find<Label>("ServerLabel")->SetText(Literal(GL::Inst().ServerCfg().GetServerName(server.ServerID)));
    row->Find<Label>("NickNameLabel")->SetText(Literal(server.NickName));
    row->Find<Label>("LastLoginLabel")->SetText(GL::Inst().TimeMgr().DateTimeShortString(server.LastLoginTime));
    m_Ticks.push_back(row->Find("CheckBox/Tick"));
    GL::InstallButtonEvent(row, {this, [this, index](Ref<SceneObject>) { OnCheckBoxClick(index); }});
    row->SetActive(true);
}

void LoginServerPopup::OnCheckBoxClick(size_t index)
{
    PlayButtonSound();
    m_SelectedServerID = m_LoginServerDataList[index].ServerID;
    for (size_t row = 0; row < m_Ticks.size(); ++row)
        m_Ticks[row]->SetActive(row == index);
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
