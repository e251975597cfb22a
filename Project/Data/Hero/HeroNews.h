#pragma once
// The screens that a holding's heroes and items call for. It outlives the models.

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
        bool isQueued = false; // it waits for the popups that are queued before it
        bool isLast = true;    // "OK" in the place of "next" and "close all"
        // When the popup has hidden after "next" or "OK".
        Handler<> onNext;
        // When the player wants to close it. The argument closes the popup, which then must not call `onNext`.
        Handler<Handler<>> onCloseAll;
    };

    static HeroNews& Inst();

    // The transmission of an attribute waits for the player's choice: here, or in the holding that he now goes to.
    Event<const AttrTransmission&> AttrTransPending;
    Event<int64_t> AttrTransElsewhere;
    // The hero with this hired ID is to be shown: among the hurt, or on this tab of the roster.
    Event<int64_t> ShowHealing;
    Event<int64_t, GLEnum::HeroActionType> ShowHeroAction;
    // Whether an idle hero has an item that the player hasn't seen.
    Event<bool> NewItemMark;
    // The player is to say how many of a stack go.
    Event<const StackMove&> AskMoveCount;
    Event<const NewSkills&> ShowNewSkills;
};
