#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"

struct LoginEventData;
struct ShopItemData;

// Events about the attendance book, offers and other news. Their handlers stay subscribed after a sign-out.
struct LordNews
{
    struct CoffeeOfferRow
    {
        std::string title;
        std::string price;
    };

    // A reminder that the player's subscription ends soon.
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
    // The popups for these two events wait for their turn in the popup queue.
    Event<const std::vector<CoffeeOfferRow>&> CoffeeOffer;
    Event<const ItemNotice&> SubscriptionEnding;

    // Raised when the player has seen what is new in a feature. The feature's button then loses its "new" mark.
    Event<Novelty> Seen;
};
