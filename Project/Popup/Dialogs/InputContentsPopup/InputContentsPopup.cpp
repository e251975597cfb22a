#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/FormParts.h"

void InputContentsPopup::InitScripts()
{
    TextInputPopupBase::InitScripts();
    m_ContentsPanelObj = m_ContentsObj->Find("ContentsUI/Contents/ContentsPanel");
    m_ContentsPanelObj->Get<Panel>()->SetDepth(m_PopupPanel->Depth() + 1);
    SetText("ContentsUI/Contents/LabelOffset/TipLabel", Words(Message::InputContentsMessage, m_InputTitle));
    m_ContentsPanelObj->Find<TouchArea>("BGSprite")->AlsoTell(m_Input);
    m_Input->OnChange.Add(HANDLER(OnContentsInput));
    m_Input->OnSubmit.Add(HANDLER(OnContentsInput));
    OnContentsInput();
    m_ContentsPanelObj->Get<ScrollView>()->ResetPosition();
}

void InputContentsPopup::OnContentsInput()
{
    FollowTypedText(*m_ContentsPanelObj);
}
