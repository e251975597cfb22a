#pragma once

#include "Engine/Core/Handler.h"
#include "Project/Global/DisplayText.h"

// Diamonds. It is asked again at the yes, since many prices fall while the player thinks.
using Price = std::function<int64_t()>;

// False when the player has too few, and then he is offered the shop.
bool CheckDiamonds(int64_t price);

// Asks, and calls only on a yes that the player can pay for. `onPaid` takes the price of that moment, or nothing.
//
//     ConfirmPrice(HeroCountPlusConfirmTitle, HeroCountPlusConfirmMessage, [=] { return cost; }, HANDLER(BuyLine));
//
// A message that is given by its ID gets the price as its {0}; a finished text stays as it is.
void ConfirmPrice(DisplayText title, Message message, Price price, Handler<int64_t> onPaid);
void ConfirmPrice(DisplayText title, DisplayText message, Price price, Handler<int64_t> onPaid);
