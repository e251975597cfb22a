#include "Programs/Support/Samples.h"

#include "LocalServer/Server.h"
#include "Programs/Support/LocalServing.h"
#include "Project/Global/Managers/Network/HttpNetworkManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/CrackInfoPopup/CrackInfoPopup.h"
#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"
#include "Project/Popup/Account/GameIDPopup/GameIDPopup.h"
#include "Project/Popup/Account/LoginPopup/LoginPopup.h"
#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"
#include "Project/Popup/Account/ProvisionPopup/ProvisionPopup.h"
#include "Project/Popup/Account/ServerListPopup/LanguageListPopup.h"
#include "Project/Popup/Account/ServerListPopup/LoginServerPopup.h"
#include "Project/Popup/Account/ServerListPopup/ServerListPopup.h"
#include "Project/Popup/Trade/CrackLogPopup/CrackLogPopup.h"

using Samples::Show;

namespace
{
void ShowServers()
{
    HttpNetMgr().LoadServerConfig(ServerConfigUrl(), [](const Ptr<CommonCBData>& config)
                                  { Show<ServerListPopup>().ServerConfigData = config.As<LoadServerConfigCBData>(); });
}

void ShowNotice()
{
    LocalServing::TheServer().Change([](LocalServer::Conditions& conditions) { conditions.hasNotice = true; });
    Show<NotifyPopup>();
}

void ShowLanguages()
{
    using enum SystemLanguage;
    Show<LanguageListPopup>().m_SupportLangData.SupportLangSet = {Korean, English, Japanese, French, Spanish};
}

void ShowLords()
{
    Show<LoginServerPopup>().m_LoginServerDataList = {{1, "Shen Yi", *DateTime::Parse("2024-05-17 20:41:00")},
                                                      {3, "제갈공명", *DateTime::Parse("2023-11-02 08:05:00")}};
}

void ShowEarthquake()
{
    const auto refusal = MakePtr<CommonCBData>();
    refusal->StartTime = TimeMgr().ServerTime();
    refusal->DurationTime = 5000;
    Show<CrackInfoPopup>().m_CommonCBData = refusal;
}

void ShowEarthquakeLog()
{
    Show<CrackLogPopup>().m_TerritoryCrackDataList = {{"\"Luoyang\"", 3}, {"\"Ye\"", -2}, {"\"Chengdu\"", 12}};
}

const Samples::List ACCOUNT({
    {"Popup/AccessConfirmPopup", Show<AccessConfirmPopup>},
    {"Popup/AccountPopup", [] { Show<AccountPopup>().m_AccountType = AccountPopup::AccountType::Login; }},
    {"Popup/AccountPopup.Link", [] { Show<AccountPopup>().m_AccountType = AccountPopup::AccountType::Change; }},
    {"Popup/CrackInfoPopup", ShowEarthquake, "settled"},
    {"Popup/CrackLogPopup", ShowEarthquakeLog},
    {"Popup/CustomerMessagePopup", Show<CustomerMessagePopup>},
    {"Popup/GameIDPopup", Show<GameIDPopup>, "settled"},
    {"Popup/LanguageListPopup", ShowLanguages},
    {"Popup/LoginPopup", Show<LoginPopup>, "settled"},
    {"Popup/LoginServerPopup", ShowLords, "settled"},
    {"Popup/NotifyPopup", ShowNotice, "settled"},
    {"Popup/ProvisionPopup", Show<ProvisionPopup>, "settled"},
    {"Popup/ServerListPopup", ShowServers, "settled"},
});
} // namespace
