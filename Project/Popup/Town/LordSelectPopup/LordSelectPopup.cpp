#include "Project/Popup/Town/LordSelectPopup/LordSelectPopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Town/LordSelectPopup/LordChoiceUI.h"

void LordSelectPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::LordSelectPopup);
    const Ref<LordChoiceUI> choice = View(m_PopupPanelObj)["LordChoice"]->Add<LordChoiceUI>();
    choice->m_RanksCandidates = true;
    choice->Show(true);
}
