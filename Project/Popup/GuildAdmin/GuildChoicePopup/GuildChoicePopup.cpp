#include "Project/Popup/GuildAdmin/GuildChoicePopup/GuildChoicePopup.h"

#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Button.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildActionPopup/GuildActionPopup.h"
#include "Project/Popup/GuildAdmin/GuildDiplomacyStatePopup/GuildDiplomacyStatePopup.h"

using GLEnum::WarPosition;

namespace
{
constexpr std::pair<WarPosition, const char*> SIDES[] = {{WarPosition::Attack, "AttackUI"},
                                                         {WarPosition::Defense, "DefenseUI"}};
} // namespace

void GuildChoicePopup::SetCommonFrameUIData()
{
    const View view = m_PopupPanelObj;
    m_CommonFrameUI->SetTitle(DisplayText(Caption::GuildChoiceAlliance));
    for (const auto& [position, name] : SIDES)
    {
        const View side = view[name];
        const Ptr<GuildBaseData> guild =
            position == WarPosition::Attack ? m_AllianceInfo->m_SGuildData : m_AllianceInfo->m_DGuildData;
        const auto toggle = [this, position = position]
        {
            m_Choice = m_Choice == position ? WarPosition::None : position;
            ShowChoice();
        };
        AdminViews::ShowGuild(side, guild);
        side.OnTap("CheckBox", {this, toggle});
        side.OnTap("DiplomacyBtn",
                   {this, [guild] { PopupMgr().ShowPopup<GuildDiplomacyStatePopup>()->m_Guild = guild; }});
    }
    view.On(ButtonTrigger::OnClick, "OK", HANDLER(OnOKBtnClick));
    view.On(ButtonTrigger::OnClick, "Cancel", HANDLER(ClosePopup));
    ShowChoice();
}

void GuildChoicePopup::ShowChoice()
{
    for (const auto& [position, name] : SIDES)
    {
        const View side = View(m_PopupPanelObj)[name];
        const bool isEnemy = m_Choice != WarPosition::None && m_Choice != position;
        AdminViews::ShowIcon(side, "Icon", isEnemy ? GLEnum::PopupIconType::War : GLEnum::PopupIconType::Alliance);
        side.Show("Tick", m_Choice == position);
    }
}

void GuildChoicePopup::OnOKBtnClick()
{
    if (m_Choice == WarPosition::None)
        return GL::Inst().ShowAlertPopup(Message::GuildChoiceAlliance,
                                         Words(Message::GuildDiplomacyChoiceGuild,
                                               Literal(m_AllianceInfo->m_SGuildData->m_GuildName),
                                               Literal(m_AllianceInfo->m_DGuildData->m_GuildName)));
    const Ref<GuildActionPopup> card = PopupMgr().ShowPopup<GuildActionPopup>();
    card->m_ActionType =
        m_Choice == WarPosition::Attack ? GuildActionPopup::ActionType::Attack : GuildActionPopup::ActionType::Defense;
    card->m_AllianceInfo = m_AllianceInfo;
    card->m_PopupCloseCallBack = HANDLER(OnConfirmed);
}

void GuildChoicePopup::OnConfirmed(bool isOK)
{
    m_IsOK = isOK;
    if (isOK)
        ClosePopup();
}

void GuildChoicePopup::DestroyPopup()
{
    Report(m_ResultCallBack, m_IsOK);
    MiniFramePopupBase::DestroyPopup();
}
