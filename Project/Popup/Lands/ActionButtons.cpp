#include "Project/Popup/Lands/ActionButtons.h"

#include "Project/Global/Managers/LocalString/LocalStringManager.h"

void ShowActionButtons(View view, const std::vector<ActionOffer>& offers,
                       const std::function<void(View, ActionOffer)>& finish)
{
    constexpr float STEP = 140;
    view["ActionButtons"]->SetX(-STEP * (float(offers.size()) - 1) / 2);
    view.Repeat("ButtonSrc", offers.size(), {STEP, 0},
                [&](View button, size_t i)
                {
                    button[""]->SetName(NameOf(offers[i].action));
                    button.SetText("BtnLabel", LocalStringMgr().GetKingdomActionName(offers[i].action));
                    button["BtnLabel"]->SetAlpha(offers[i].isDisabled ? 0.45f : 1);
                    finish(button, offers[i]);
                });
}
