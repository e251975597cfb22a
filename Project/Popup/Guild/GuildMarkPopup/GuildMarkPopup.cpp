#include "Project/Popup/Guild/GuildMarkPopup/GuildMarkPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int64_t MAX_ITEM_COST = 999;
}

void GuildMarkDialog::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonGuildMarkUI>("Mark")->SetMark(m_GuildMarkID);
    view.SetText("PriceLabel", Format("X {0}", StringUtil::GetCountString(MAX_ITEM_COST, m_ItemCost)));
    view.On(ButtonTrigger::OnClick, "BtnOK", HANDLER(OnOKBtnClick));
    view.On(ButtonTrigger::OnClick, "BtnCancel", HANDLER(ClosePopup));
    SetTexts(view);
    ScalablePopupBase::InitScripts();
}

void GuildMarkDialog::Answer(bool isOK)
{
    m_IsOK = isOK;
    ClosePopup();
}

void GuildMarkDialog::DestroyPopup()
{
    Report(m_CloseAction, m_IsOK);
    ScalablePopupBase::DestroyPopup();
}

void GuildMarkPopup::Show(bool isBuy, int markID, int cost, Handler<bool> closeAction)
{
    const Ref<GuildMarkPopup> popup = PopupMgr().ShowPopup<GuildMarkPopup>();
    popup->m_IsBuy = isBuy;
    popup->m_GuildMarkID = markID;
    popup->m_ItemCost = cost;
    popup->m_CloseAction = std::move(closeAction);
}

void GuildMarkPopup::SetTexts(const View& view) const
{
    view.SetText("TitleLabel", m_IsBuy ? GuildBuyMarkConfirmTitle : GuildChangeMarkConfirmTitle);
    view.SetText("MsgLabel", m_IsBuy ? GuildBuyMarkConfirmMessage : GuildChangeMarkConfirmMessage);
    view.SetText("BtnOK/Label", m_IsBuy ? Caption::GuildMarkBuyBtn : Caption::GuildMarkChangeBtn);
    view.SetSprite("BtnOK/Icon", "Icon_GuildDiamond");
}

void GuildMarkPopup::OnOKBtnClick()
{
    if (!m_IsBuy)
        return Answer(true);
    GL::Inst().ShowConfirmPopup(GuildBuyMarkConfirmTitle,
                                Words(GuildBuyMarkConfirmMessage2, StringUtil::GetCountString(m_ItemCost)),
                                {this, [this](bool isOK) { Answer(isOK); }});
}

void GuildCreateConfirmPopup::SetTexts(const View& view) const
{
    view.SetText("TitleLabel", Caption::GuildCreate);
    view.SetText("GuildNameLabel", Literal(m_GuildName));
    view.SetText("BtnOK/Label", Caption::GuildCreateButton);
    view.SetText("BtnCancel", Caption::Before);
}

void GuildCreateConfirmPopup::OnOKBtnClick()
{
    Confirm(GuildCreateConfirmTitle, Words(GuildCreateConfirmMessage, StringUtil::GetCountString(m_ItemCost)),
            {this, [this] { Answer(true); }});
}
