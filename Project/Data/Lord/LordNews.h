#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"

struct LoginEventData;
struct ShopItemData;

// What the player is offered on coming by, and what he has seen since. It outlives a sign-out, so the screens subscribe
// once for the run.
struct LordNews
{
    struct CoffeeOfferRow
    {
        std::string title;
        std::string price;
    };

    // The texts are ready to be shown; the link leads to the item in the shop.
    struct ItemNotice
    {
        Ptr<ShopItemData> m_ShopItemData;
        std::string m_TitleString;
        std::string m_MainString;
        std::string m_SubString;
        std::string m_InfoString;
        std::string m_AppLinkString;
    };

    // What bears a mark on the main display until the player has looked at it.
    enum class Novelty
    {
        Collection,
        Event,
        EventQuest,
        MerchantQuest
    };

    static LordNews& Inst();

    // To be opened at once; the flag tells whether the coffee offer follows it.
    Event<const Ptr<LoginEventData>&, bool> AttendanceBook;
    // These two wait for their turn.
    Event<const std::vector<CoffeeOfferRow>&> CoffeeOffer;
    Event<const ItemNotice&> SubscriptionEnding;

    // The player has looked: the mark goes.
    Event<Novelty> Seen;
};
