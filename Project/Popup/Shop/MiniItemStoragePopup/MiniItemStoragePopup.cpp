#include "Project/Popup/Shop/MiniItemStoragePopup/MiniItemStoragePopup.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/Items/ItemGridUI.h"
#include "Project/Popup/Common/View.h"

void MiniItemStoragePopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::MiniItemStoragePopup));
    view.OnTap("CloseBtn", HANDLER(ClosePopup));
    view.Get<ItemGridUI>("StorageUI")->SetData(m_TerritoryHeroData);
    ScalablePopupBase::InitScripts();
}

void MiniItemStoragePopup::ShowPopup()
{
    ScalablePopupBase::ShowPopup();
    m_PopupBGPlaneObj->SetActive(false);
}

void MiniItemStoragePopup::OnHiding()
{
    if (const Ptr<TerritoryData> holding = CurrTerritory())
        holding->SetLookHeroItemStorage();
}
