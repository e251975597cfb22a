#pragma once

#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

struct IShopItemData;

// Asks whether to buy a premium quest, which the server picks at random. The caller sets both fields.
class PremiumQuestConfirmPopup : public MiniFramePopupBase
{
public:
    void DestroyPopup() override;

    Ptr<IShopItemData> m_ShopItemData;
    // Called when the popup has closed; true only after "OK".
    Handler<bool> m_CloseAction;

private:
    void InitDefaults() override { SetPopupSize(860, 520); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void Answer(bool isOK);

    bool m_IsOK = false;
};
