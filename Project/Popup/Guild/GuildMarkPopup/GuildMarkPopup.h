#pragma once

#include "Project/Popup/Base/ScalablePopupBase.h"

class View;

// Shows a guild mark with a price, and asks. The opener sets the fields in the frame of opening, and pays.
class GuildMarkDialog : public ScalablePopupBase
{
public:
    void DestroyPopup() override;

    int m_GuildMarkID = 0;
    int m_ItemCost = 0;
    // Once, after the hiding: whether the player has agreed.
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

// To buy a mark for the guild's diamonds, or to wear one that it has.
class GuildMarkPopup : public GuildMarkDialog
{
public:
    static void Show(bool isBuy, int markID, int cost, Handler<bool> closeAction);

    bool m_IsBuy = true;

private:
    void SetTexts(const View& view) const override;
    void OnOKBtnClick() override;
};

// The last look at a new guild's name and mark.
class GuildCreateConfirmPopup : public GuildMarkDialog
{
public:
    std::string m_GuildName;

private:
    void SetTexts(const View& view) const override;
    void OnOKBtnClick() override;
};
