#include "Project/Popup/Common/CommonTipUI.h"

#include "Engine/Interface/Label.h"

void CommonTipUI::OnStart()
{
    Node().Find<Label>("ContentsLabel")->SetText(m_TipValue);
    Node().SetWorldPosition(m_Position);
}
