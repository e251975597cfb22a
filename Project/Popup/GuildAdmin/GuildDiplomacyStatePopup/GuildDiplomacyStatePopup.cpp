#include "Project/Popup/GuildAdmin/GuildDiplomacyStatePopup/GuildDiplomacyStatePopup.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/MyGuildData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Common/Guilds/PopupCommonDiplomacyUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/GuildAdmin/AdminViews.h"
#include "Project/Popup/GuildAdmin/GuildHistoryPopup/GuildHistoryPopup.h"

void GuildDiplomacyStatePopup::SetCommonFrameUIData()
{
    constexpr auto TYPE = GLEnum::PopupType::GuildDiplomacyStatePopup;
    const Ptr<MyGuildData> own = Guilds().MyGuild();
    if (!own)
        return ClosePopup();
    const bool isSlave = !m_Guild && own->IsSlaveGuild();
    m_CommonFrameUI->SetTexts(TYPE);
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(TYPE, isSlave ? 1 : 0));
    m_CommonFrameUI->SetTipSpace(200);

    const View view = m_PopupPanelObj;
    // The founding date of other guilds isn't known, so their history leaves out the founding.
    view.OnTap("HistoryBtn", {this, [=, this] { GuildHistoryPopup::Show(m_Guild ? Ptr<MyGuildData>() : own); }});
    HttpNetMgr().GuildDiplomacyList(
        m_Guild ? m_Guild->m_GuildID : AdminViews::LiegeOf(*own), isSlave,
        Reply()
            .Then({this, [view] { view.Get<PopupCommonDiplomacyUI>("Relations")->SetData(); }})
            .Failed(HANDLER(ClosePopup)));
}
