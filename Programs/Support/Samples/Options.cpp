#include "Programs/Support/Samples.h"
#include "Project/Popup/Options/FlagCreatePopup/FlagCreatePopup.h"
#include "Project/Popup/Options/GameMenuMngPopup/GameMenuMngPopup.h"
#include "Project/Popup/Options/GameOptionPopup/GameOptionPopup.h"
#include "Project/Popup/Options/ThanksPopup/ThanksPopup.h"

using Samples::Show;

namespace
{
const Samples::List OPTIONS({
    {"Popup/FlagCreatePopup", Show<FlagCreatePopup>, "veteran"},
    {"Popup/FlagCreatePopup.Marks", [] { Show<FlagCreatePopup>().SetActiveTab(2); }, "veteran"},
    {"Popup/GameMenuMngPopup", Show<GameMenuMngPopup>, "veteran"},
    {"Popup/GameOptionPopup", Show<GameOptionPopup>, "veteran"},
    {"Popup/GameOptionPopup.Profile", [] { Show<GameOptionPopup>().SetActiveTab(1); }, "veteran"},
    {"Popup/ThanksPopup", Show<ThanksPopup>},
});
} // namespace
