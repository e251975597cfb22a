#pragma once
// Events with which the game's models ask the interface to show something about heroes or items. The handlers stay
// subscribed when a new sign-in replaces the models.

#include "Engine/Core/Event.h"
#include "Project/Data/Common/Record.h"

struct HeroNewSkillData;
struct ITerritoryHeroItemData;
struct TerritoryHeroData;

struct HeroNews
{
    struct AttrTransmission
    {
        Ptr<TerritoryHeroData> targetHero;
        int targetSlotID = 0;
        Ptr<TerritoryHeroData> transHero;
        int transSlotID = 0;
    };

    struct StackMove
    {
        Ptr<ITerritoryHeroItemData> item;
        Ptr<TerritoryHeroData> hero;
        GLEnum::ItemStoreType targetStore{};
        int slotID = 0;
    };

    struct NewSkills
    {
        Ptr<HeroNewSkillData> notice;
        bool isQueued = false; // the popup waits until the popups before it are closed
        bool isLast = true;    // the popup has "OK" instead of "next" and "close all"
        // Called when the popup has closed after "next" or "OK".
        Handler<> onNext;
        // Called instead of `onNext` when the player presses "close all" or taps outside the popup. The argument is a
        // handler that closes the popup.
        Handler<Handler<>> onCloseAll;
    };

    static HeroNews& Inst();

    // Opens the popup where the player can continue an unfinished transfer of an attribute from one hero to another.
    Event<const AttrTransmission&> AttrTransPending;
    // Opens the holding with this ID, where the player can continue such a transfer.
    Event<int64_t> AttrTransElsewhere;
    // Opens the list of wounded heroes, and shows the hero with this hired ID.
    Event<int64_t> ShowHealing;
    // Opens this tab of the list of all heroes, and shows the hero with this hired ID.
    Event<int64_t, GLEnum::HeroActionType> ShowHeroAction;
    // Shows or hides the mark for new items of idle heroes.
    Event<bool> NewItemMark;
    // Asks the player how many items of a stack to move.
    Event<const StackMove&> AskMoveCount;
    Event<const NewSkills&> ShowNewSkills;
};
