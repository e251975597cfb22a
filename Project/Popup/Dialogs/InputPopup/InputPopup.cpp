#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"

#include "Engine/Interface/TextInput.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Manage/ManageInfoData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/View.h"

void InputPopup::InitScripts()
{
    SetUpLineField(m_InputTitle);
    if (m_IsNumOnly && !m_IsPassword)
        m_Input->SetKind(InputKind::NumberPad);
    SetText("InputUI/LabelOffset/TipLabel", Tip());
    SetText("InputUI/LabelOffset/MsgLabel", ShownMessage());
    SetText("InputUI/Input/ChangeBtn/LabelOffset/BtnLabel", DisplayText(Caption::OptPropChange));
    View(m_ContentsObj).OnTap("InputUI/Input/ChangeBtn", HANDLER(OnInputChangeBtnClick));
    TextInputPopupBase::InitScripts();
}

void InputPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::InputPopup);
}

std::string InputPopup::Tip() const
{
    if (IsNewName())
        return StringUtil::GetNewNameTip(m_InputTitle, m_MinCharCount, m_MaxCharCount);
    return Words(Message::InputCharLengthMessage, m_InputTitle, m_MinCharCount, m_MaxCharCount);
}

void InputPopup::OnInputChangeBtnClick()
{
    m_Input->SetFocus(true);
}

bool InputPopup::IsNewName() const
{
    const Ptr<ManageInfoData>& constants = DM::Inst().ManageData();
    return !m_FilterText.empty() && constants && m_FilterText == constants->NameFilterText();
}

bool InputPopup::Accepts(const std::string& text) const
{
    if (!HasLength(text, DisplayText(Message::InvalidInputTitle), Tip()) || text == m_DefaultValue)
        return false;
    if (IsNewName() && !StringUtil::InputStringValidate(text))
    {
        ShowFilterAlert();
        return false;
    }
    return AvoidsForbiddenWords(text);
}
