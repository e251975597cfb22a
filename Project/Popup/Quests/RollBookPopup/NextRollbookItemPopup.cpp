#include "Project/Popup/Quests/RollBookPopup/NextRollbookItemPopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Item/HeroItemData.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/View.h"

void NextRollbookItemPopup::InitScripts()
{
    const View view = Contents();
    view.Get<PopupCommonRewardItemProfileUI>("Profile")->SetData(m_HeroItemData);
    view.SetText("MainLabel", Words(Message::NextRollBookItemMessage, m_HeroItemData->Name()));
    view.OnTap("OK", HANDLER(ClosePopup));
    MiniFramePopupBase::InitScripts();
}

void NextRollbookItemPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::NextRollbookItemPopup));
}
