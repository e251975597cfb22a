#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/ScalablePopupBase.h"

class View;
struct IShopItemData;

// Shows an offer, and asks whether to buy it. The code that opens the popup sets the fields.
class ShopItemInfoPopup : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<IShopItemData> m_ShopItemData;
    // Called when the popup has closed; true only after "OK".
    Handler<bool> m_CloseAction;

protected:
    virtual void SetUIData(const View& view);

private:
    void InitScripts() override;
    void OnOKBtnClick();

    bool m_IsOK = false;
};

// Shows an offer with the caller's own texts. Its "OK" button follows a link, mostly to the offer in the shop.
class ItemNoticePopup : public ShopItemInfoPopup
{
public:
    // If empty, the popup has its standard title.
    std::string m_TitleString;
    std::string m_MainString;
    std::string m_SubString;
    std::string m_InfoString;
    std::string m_AppLinkString;

private:
    void SetUIData(const View& view) override;
};
