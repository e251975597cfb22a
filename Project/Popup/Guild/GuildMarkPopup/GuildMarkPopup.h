#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

class View;

// Shows a guild mark and its price, and asks for confirmation. The code that opens the popup sets the fields, and sends
// the request.
class GuildMarkDialog : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    int m_GuildMarkID = 0;
    int m_ItemCost = 0;
    // Called after the popup has closed. The argument is true if the player has agreed.
    Handler<bool> m_CloseAction;

protected:
    std::string TemplateName() const override { return "GuildMarkPopup"; }
    void InitScripts() override;
    virtual void SetTexts(const View& view) const = 0;
    virtual void OnOKBtnClick() = 0;
    void Answer(bool isOK);

private:
    bool m_IsOK = false;
};

// Asks for confirmation before the guild buys a mark, or switches to a mark that it already has.
class GuildMarkPopup : public GuildMarkDialog
{
public:
    static void Show(bool isBuy, int markID, int cost, Handler<bool> closeAction);

    bool m_IsBuy = true;

private:
    void SetTexts(const View& view) const override;
    void OnOKBtnClick() override;
};

// Shows the name and mark of a new guild for a last confirmation.
class GuildCreateConfirmPopup : public GuildMarkDialog
{
public:
    std::string m_GuildName;

private:
    void SetTexts(const View& view) const override;
    void OnOKBtnClick() override;
};
