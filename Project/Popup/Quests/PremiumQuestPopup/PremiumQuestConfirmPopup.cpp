#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestConfirmPopup.h"

#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Common/View.h"

void PremiumQuestConfirmPopup::InitScripts()
{
    const View view = Contents();
    view.Get<PopupCommonShopItemProfileUI>("ProfileUI")->SetData(m_ShopItemData);
    view.OnTap("OK", {this, [this] { Answer(true); }});
    view.OnTap("Cancel", {this, [this] { Answer(false); }});
    MiniFramePopupBase::InitScripts();
}

void PremiumQuestConfirmPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::PremiumQuestConfirmPopup));
}

void PremiumQuestConfirmPopup::Answer(bool isOK)
{
    m_IsOK = isOK;
    HidePopup();
}

void PremiumQuestConfirmPopup::DestroyPopup()
{
    Report(m_CloseAction, m_IsOK);
    MiniFramePopupBase::DestroyPopup();
}
