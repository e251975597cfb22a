#include "Project/Scenes/VisualNovelScene/UI/VNInputUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Popup/Screen.h"

void VNInputUI::OnCreate()
{
    m_InputComp = View(Node()).Get<TextInput>("InputFieldBGSprite");
    m_InputComp->OnSubmit.Add(HANDLER(OnOKBtnClick));
    View(Node()).OnTap("OKBtn", HANDLER(OnOKBtnClick));
}

void VNInputUI::Ask(const DisplayText& title, int minCharCount, int maxCharCount, Handler<std::string> onInputEnd)
{
    m_Prompt = StringUtil::GetNewNameTip(title, minCharCount, maxCharCount);
    m_MinCharCount = minCharCount;
    m_MaxCharCount = maxCharCount;
    m_OnInputEnd = std::move(onInputEnd);

    Node().SetActive(true);
    View(Node()).SetText("TitleLabel", title);
    View(Node()).SetText("MessageLabel", m_Prompt);
    m_InputComp->SetLimit(maxCharCount);
    m_InputComp->SetValue("");
    m_InputComp->SetFocus(true);
}

void VNInputUI::OnOKBtnClick()
{
    const std::string name = Text::Trim(m_InputComp->Value());
    if (const int length = Text::Length(name); length < m_MinCharCount || length > m_MaxCharCount)
        GL::Inst().ShowAlertPopup(Message::InvalidInputTitle, m_Prompt);
    else if (!StringUtil::InputStringValidate(name) || StringUtil::HasForbiddenWord(name, Tuning().NameFilterText()))
        GL::Inst().ShowAlertPopup(Message::InvalidInputFilterTitle, Message::InvalidInputFilterMessage);
    else
        m_OnInputEnd(name);
}
