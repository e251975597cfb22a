#pragma once

#include "Project/Global/Managers/PopupManager/PopupManager.h"

// Every popup, opened by its own code in the running game: its template alone shows little of it. ./look draws these,
// and a test holds each to be tidy. A feature lists its own in a source under Samples/:
//
//     const Samples::List TOWN({
//         {"Popup/BuildingListPopup", Show<BuildingListPopup>, "veteran"},
//         {"Popup/BuildingListPopup.Empty", [] { Show<BuildingListPopup>().m_LandID = 3; }, "new"},
//     });
namespace Samples
{
struct Sample
{
    // That of its template below Prefabs/; further samples of one template add a word after a dot.
    std::string name;
    std::function<void()> open;
    // The starting point that is signed in for it. Without one it lies in a bare scene, and there is no server.
    std::string lord = {};
};

struct List
{
    explicit List(const std::vector<Sample>& samples);
};

// By name.
const std::vector<Sample>& All();
// None for a name that has no sample.
const Sample* Find(std::string_view name);

template <class T>
T& Show()
{
    return *PopupMgr().ShowPopup<T>();
}

// For a popup class that only a sample knows: its template is these contents, at the screen's upper left corner.
void DefineTemplate(const PopupBase& popup, std::string_view contents);

template <class T>
T& ShowMadeUp(std::string_view contents = "")
{
    T& popup = Show<T>();
    DefineTemplate(popup, contents);
    return popup;
}

// The lord goes to his shrine, and its scene is there when this returns.
void EnterShrine();

// A picture of the town, for the samples without a lord to lie over.
void ShowBackdrop();
} // namespace Samples
