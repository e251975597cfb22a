#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct MessageGiftCBData;
struct UserMessageData;

// Takes what is enclosed in a mail, for the list and for the open mail alike.
class MailGifts : public Component
{
public:
    using Mail = Ptr<UserMessageData>;

    // A hero who serves already is offered for exchange instead. The diamonds rise from the button.
    void Take(const Mail& mail, Vec2 buttonPosition);
    void OfferExchange(const Mail& mail, Vec2 buttonPosition);

    // What can be taken has changed.
    Handler<> m_OnChanged;
    // What is left to take, only the server knows.
    Handler<> m_ReadAgain;

private:
    void OnTaken(const Mail& mail, const MessageGiftCBData& result);
    Routine ShowRewardGetHeroine(Mail mail, int64_t hiredLogID);
    void Exchange(const Mail& mail, Vec2 buttonPosition);
};
