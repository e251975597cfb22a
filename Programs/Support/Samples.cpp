#include "Programs/Support/Samples.h"

#include "Engine/Core/Format.h"
#include "Engine/Scene/Templates.h"
#include "LocalServer/Server.h"
#include "LocalServer/Turn.h"
#include "Programs/Support/LocalServing.h"
#include "Programs/Support/Player.h"
#include "Project/Global/HoldingSwitch.h"

using Samples::Sample;

namespace
{
std::vector<Sample>& Listed()
{
    static std::vector<Sample> samples;
    return samples;
}
} // namespace

Samples::List::List(const std::vector<Sample>& samples)
{
    for (const Sample& sample : samples)
        Listed().insert(std::ranges::upper_bound(Listed(), sample.name, {}, &Sample::name), sample);
}

const std::vector<Sample>& Samples::All()
{
    return Listed();
}

const Sample* Samples::Find(std::string_view name)
{
    const auto found = std::ranges::find(All(), name, &Sample::name);
    return found == All().end() ? nullptr : &*found;
}

void Samples::EnterShrine()
{
    int64_t shrineID = 0;
    LocalServing::TheServer().WithLord(
        [&](const LocalServer::Seat& seat)
        {
            for (const LocalServer::Holding* holding : seat.realm.HoldingsOf(seat.lord))
                if (holding->IsShrine())
                    shrineID = holding->ID;
        });
    HoldingSwitch::RequestSetCurrentTerritory(shrineID);
    Player().Until("ShrineUI/Land00");
}

void Samples::ShowBackdrop()
{
    App().Single<Templates>().Define("Backdrop",
                                     R"(<picture name="Town" panel="-200" texture="Textures/InGameBG/Territory_BG"/>)");
    App().Root().Load("Backdrop");
}

void Samples::DefineTemplate(const PopupBase& popup, std::string_view contents)
{
    constexpr const char* TEMPLATE = R"(<object name="{0}"><object name="PopupPanel"><object name="ContentsUI">
        <anchor name="Anchor_TL"><object name="Offset">{1}</object></anchor></object></object></object>)";
    App().Single<Templates>().Define(std::string(PopupBase::POPUP_RES_PATH) + popup.ClassName(),
                                     Format(TEMPLATE, popup.ClassName(), contents));
}
