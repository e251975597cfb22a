#include "Project/Popup/InputContentsPopup/InputContentsPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"

void InputContentsPopup::InitScripts()
{
    TextInputPopupBase::InitScripts();
    m_ContentsPanelObj = m_ContentsObj->Find("ContentsUI/Contents/ContentsPanel");
    m_ContentsPanelObj->Get<Panel>()->SetDepth(m_PopupPanel->Depth() + 1);
    SetText(
        "ContentsUI/Contents/LabelOffset/TipLabel",
        GL::Inst().LocalStringMgr().GetMessageString(GLEnum::MessageStringType::InputContentsMessage, m_InputTitle));
    m_ContentsPanelObj->Find<TouchArea>("BGSprite")->AlsoTell(m_Input);
    m_Input->OnTyped.Add(HANDLER(OnContentsInput));
    m_Input->OnSubmit.Add(HANDLER(OnContentsInput));
    OnContentsInput();
    m_ContentsPanelObj->Get<ScrollView>()->ResetPosition();
}

// The scroll view spans the whole text. Who writes at its end keeps the end in view.
void InputContentsPopup::OnContentsInput()
{
    const Ref<Label> label = m_ContentsPanelObj->Find<Label>("LabelOffset/ContentsLabel");
    const Ref<Widget> ground = m_ContentsPanelObj->Find<Widget>("BGSprite");
    const Ref<ScrollView> view = m_ContentsPanelObj->Get<ScrollView>();
    const bool showedEnd = !view->CanScroll() || view->Amount() > 0.99f;
    GL::StretchUIWidget(*ground, {ground->Size().x, label->PrintedSize().y * label->Node().Scale().y});
    if (showedEnd)
        view->SetAmount(1);
    else
        view->KeepInBounds();
}
