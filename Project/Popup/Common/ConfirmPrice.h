#pragma once

#include "Engine/Core/Handler.h"
#include "Project/Global/DisplayText.h"

enum class WaitKind;

// A price in diamonds. It is a function because the price is computed again when the player says yes: most prices fall
// while the player thinks, and some rise.
using Price = std::function<int64_t()>;

// The text of a question: a message whose {0} is the price, a function that makes the text from the price, or a
// finished text when the price is fixed.
struct PriceText : std::function<std::string(int64_t)>
{
    using function::function;
    PriceText(Message message);
    PriceText(std::string text);
};

// Returns whether the player has at least `price` diamonds. If not, a dialog offers the shop.
bool CheckDiamonds(int64_t price);

// Asks the player whether to pay, and asks again if the price has risen meanwhile. If the player agrees and has enough
// diamonds, calls `onPaid` with the price. Nothing is paid yet: `onPaid` must send the request that pays.
//
//     ConfirmPrice(HeroCountPlusConfirmTitle, HeroCountPlusConfirmMessage, [=] { return cost; }, HANDLER(BuyLine));
void ConfirmPrice(DisplayText title, PriceText question, Price price, Handler<int64_t> onPaid);
// Like ConfirmPrice, for skipping the rest of a wait. If the wait has ended before the player says yes, nothing is paid
// and `onPaid` isn't called.
void ConfirmSkip(DisplayText title, PriceText question, WaitKind wait, std::function<int64_t()> secondsLeft,
                 Handler<int64_t> onPaid);
