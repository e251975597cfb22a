#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"

struct LoginEventData;
struct ShopItemData;

// Events about the attendance book, about offers, and about what the player has looked at. Their handlers stay
// subscribed after a sign-out.
struct LordNews
{
    struct CoffeeOfferRow
    {
        std::string title;
        std::string price;
    };

    // The texts are ready to be shown; the link opens the item in the shop.
    struct ItemNotice
    {
        Ptr<ShopItemData> m_ShopItemData;
        std::string m_TitleString;
        std::string m_MainString;
        std::string m_SubString;
        std::string m_InfoString;
        std::string m_AppLinkString;
    };

    // A feature whose button has a mark while there is something new.
    enum class Novelty
    {
        Collection,
        Event,
        EventQuest,
        MerchantQuest
    };

    static LordNews& Inst();

    // Opens the attendance book, which is the popup with the daily reward. It doesn't wait for other popups to close.
    // The flag tells whether `CoffeeOffer` may be raised when the book closes.
    Event<const Ptr<LoginEventData>&, bool> AttendanceBook;
    // The popups for these two events wait until other popups are closed.
    Event<const std::vector<CoffeeOfferRow>&> CoffeeOffer;
    Event<const ItemNotice&> SubscriptionEnding;

    // Raised when the player has looked at this feature. Its mark then disappears.
    Event<Novelty> Seen;
};
