#include "Project/Popup/Common/Guilds/GuildSearch.h"

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Network/Http/Protocol/Guilds.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Screen.h"

void SearchGuilds(Handler<> onFound)
{
    const auto show = [onFound]
    {
        if (Guilds().GetGuildSearchDataList().empty())
            GL::Inst().ShowInstantMessage(Message::NoInfoGuildSearchDataMessage);
        else
            onFound();
    };
    const auto search = [=](bool isOK, const std::string& name)
    {
        if (isOK)
            HttpNetMgr().GuildSearchList(name, Reply().Then({onFound.Owner(), show}));
    };
    const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(Words(Caption::GuildName));
    input->SetMinCharCount(GuildTable().m_MinCharGuildName);
    input->SetMaxCharCount(GuildTable().m_MaxCharGuildName);
    input->SetIsKnownName(true);
    input->SetInputEndingCallBack({onFound.Owner(), search});
}
