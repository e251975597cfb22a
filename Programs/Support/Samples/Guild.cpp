#include "Programs/Support/Samples.h"

#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Reply.h"
#include "Project/Popup/Guild/GuildBuildingMngPopup/GuildBuildingMngPopup.h"
#include "Project/Popup/Guild/GuildBuildingPopup/GuildBuildingPopup.h"
#include "Project/Popup/Guild/GuildBuildingProfilePopup/GuildBuildingProfilePopup.h"
#include "Project/Popup/Guild/GuildCreatePopup/GuildCreatePopup.h"
#include "Project/Popup/Guild/GuildInfoPopup/GuildInfoPopup.h"
#include "Project/Popup/Guild/GuildListPopup/GuildListPopup.h"
#include "Project/Popup/Guild/GuildMarkPopup/GuildMarkPopup.h"
#include "Project/Popup/Guild/GuildQuestListPopup/GuildQuestListPopup.h"
#include "Project/Popup/Guild/GuildShrineActivePopup/GuildShrineActivePopup.h"

using namespace GLEnum;
using Samples::Show;

namespace
{
constexpr int LIBRARY = 12;
constexpr int BRONZE_OX = 23;

void ShowFirstGuild()
{
    HttpNetMgr().GuildList(
        0, Reply().Then({&HttpNetMgr(), [] { GuildInfoPopup::Show(Guilds().GetGuildListDataList().at(0)); }}));
}

void ShowFounding()
{
    GuildCreateConfirmPopup& popup = Show<GuildCreateConfirmPopup>();
    popup.m_GuildName = "Peach Garden";
    popup.m_GuildMarkID = 3;
    popup.m_ItemCost = GuildTable().m_GuildCreateDiaCount;
}

void ShowLibrary()
{
    GuildBuildingProfilePopup& popup = Show<GuildBuildingProfilePopup>();
    popup.m_GuildBuildingData = GuildTable().GetGuildBuildingData(LIBRARY);
    popup.m_GuildBuildingLevelData = popup.m_GuildBuildingData->GetLevelData(1);
}

void ShowDays()
{
    const auto show = []
    { GuildShrineActivePopup::Show(GuildTable().GetGuildBuildingData(BRONZE_OX), GuildBuildingActiveType::SetPeriod); };
    HttpNetMgr().GuildBuildingList(Reply().Then({&HttpNetMgr(), show}));
}

const Samples::List GUILD({
    {"Popup/GuildListPopup", Show<GuildListPopup>, "veteran"},
    {"Popup/GuildListPopup.Outside", Show<GuildListPopup>, "settled"},
    {"Popup/GuildInfoPopup", ShowFirstGuild, "settled"},
    {"Popup/GuildCreatePopup", Show<GuildCreatePopup>, "settled"},
    {"Popup/GuildCreateConfirmPopup", ShowFounding, "settled"},
    {"Popup/GuildMarkPopup", [] { GuildMarkPopup::Show(true, 3, 200, {}); }, "veteran"},
    {"Popup/GuildBuildingPopup", Show<GuildBuildingPopup>, "veteran"},
    {"Popup/GuildBuildingPopup.Active",
     [] { Show<GuildBuildingPopup>().SetActiveTab(int(GuildBuildingPopupType::Active)); }, "veteran"},
    {"Popup/GuildBuildingMngPopup", Show<GuildBuildingMngPopup>, "veteran"},
    {"Popup/GuildBuildingMngPopup.Passive",
     [] { Show<GuildBuildingMngPopup>().SetActiveTab(int(GuildBuildingMngType::Passive)); }, "veteran"},
    {"Popup/GuildBuildingMngPopup.Shrine",
     [] { Show<GuildBuildingMngPopup>().SetActiveTab(int(GuildBuildingMngType::Shrine)); }, "veteran"},
    {"Popup/GuildBuildingProfilePopup", ShowLibrary, "veteran"},
    {"Popup/GuildShrineActivePopup", ShowDays, "veteran"},
    {"Popup/GuildQuestListPopup", Show<GuildQuestListPopup>, "veteran"},
});
} // namespace
