#include "Project/Popup/Common/Guilds/GuildSearch.h"

#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Screen.h"

void SearchGuilds(Handler<> onFound)
{
    const auto search = [onFound](const std::string& name, Handler<bool> answer)
    {
        const auto show = [=]
        {
            if (Guilds().GetGuildSearchDataList().empty())
                return GL::Inst().ShowInstantMessage(Message::NoInfoGuildSearchDataMessage);
            answer.CallIfAlive(true);
            onFound();
        };
        HttpNetMgr().GuildSearchList(name, Reply().Then({onFound.Owner(), show}));
    };
    const Ref<InputPopup> input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(Words(Caption::GuildName));
    input->SetMinCharCount(GuildTable().m_MinCharGuildName);
    input->SetMaxCharCount(GuildTable().m_MaxCharGuildName);
    input->SetIsKnownName(true);
    input->SetInputConfirmCallBack({onFound.Owner(), search});
}
