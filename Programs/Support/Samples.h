#pragma once

#include "Project/Global/Managers/PopupManager/PopupManager.h"

// Samples of every popup. A sample opens its popup with the popup's own code in the running game, since the template
// alone shows little. ./look draws the samples, and a test checks their layout. Each feature lists its samples in a
// source under Samples/:
//
//     const Samples::List ACCOUNT({
//         {"Popup/AccessConfirmPopup", Show<AccessConfirmPopup>},
//         {"Popup/AccountPopup.Link", [] { Show<AccountPopup>().m_AccountType = AccountPopup::AccountType::Change; }},
//     });
namespace Samples
{
struct Sample
{
    // The path of the template below Prefabs/. Further samples of the same template add a word after a dot.
    std::string name;
    std::function<void()> open;
    // The file in LocalServer/Data/Lords with which the player starts. If it is empty, nobody is signed in, and the
    // sample opens in an empty scene.
    std::string lord = {};
};

struct List
{
    explicit List(const std::vector<Sample>& samples);
};

// Sorted by name.
const std::vector<Sample>& All();
// Null if no sample has this name.
const Sample* Find(std::string_view name);

template <class T>
T& Show()
{
    return *PopupMgr().ShowPopup<T>();
}

// Defines a template for a popup that has no template file. The contents begin at the screen's upper left corner.
void DefineTemplate(const PopupBase& popup, std::string_view contents);

template <class T>
T& ShowMadeUp(std::string_view contents = "")
{
    T& popup = Show<T>();
    DefineTemplate(popup, contents);
    return popup;
}

// Moves the player to the shrine, and returns when its scene is open.
void EnterShrine();

// Shows a picture of the town, as the background of samples that open in an empty scene.
void ShowBackdrop();
} // namespace Samples
