#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

struct MessageGiftCBData;
struct UserMessageData;

// Takes the gifts that are enclosed in a mail. Used by the list of mails and by the open mail.
class MailGifts : public Component
{
public:
    using Mail = Ptr<UserMessageData>;

    // Takes the mail's gifts. If one of them is a hero whom the player already has, offers diamonds instead.
    // `buttonPosition` is where the animation of these diamonds starts.
    void Take(const Mail& mail, Vec2 buttonPosition);
    void OfferExchange(const Mail& mail, Vec2 buttonPosition);

    // Called when the gifts that can be taken have changed.
    Handler<> m_OnChanged;
    // Called when only the server knows which gifts are left: the mails must be read again.
    Handler<> m_ReadAgain;

private:
    void OnTaken(const Mail& mail, const MessageGiftCBData& result);
    Routine ShowRewardGetHeroine(Mail mail, int64_t hiredLogID);
    void Exchange(const Mail& mail, Vec2 buttonPosition);
};
