#pragma once

#include "Engine/Core/Handler.h"
#include "Project/Global/DisplayText.h"

enum class WaitKind;

// Diamonds. It is asked again at the yes: most prices fall while the player thinks, and some rise.
using Price = std::function<int64_t()>;

// The words of a question: a message whose {0} is the price, what a function makes of the price, or a finished text
// when the price is fixed.
struct PriceText : std::function<std::string(int64_t)>
{
    using function::function;
    PriceText(Message message);
    PriceText(std::string text);
};

// False when the player has too few, and then he is offered the shop.
bool CheckDiamonds(int64_t price);

// Asks, and calls only on a yes that the player can pay for. Where the price has risen by then, he is asked anew.
// `onPaid` takes the price of that moment, or nothing.
//
//     ConfirmPrice(HeroCountPlusConfirmTitle, HeroCountPlusConfirmMessage, [=] { return cost; }, HANDLER(BuyLine));
void ConfirmPrice(DisplayText title, PriceText question, Price price, Handler<int64_t> onPaid);
// The same for skipping the rest of a wait. What has ended by itself is not paid for.
void ConfirmSkip(DisplayText title, PriceText question, WaitKind wait, std::function<int64_t()> secondsLeft,
                 Handler<int64_t> onPaid);
