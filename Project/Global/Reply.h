#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Network/Http/CommonCBData.h"

#include <map>

// What keeps the player's taps away while a request is out.
enum class Cover
{
    Loading,
    Quiet,
    None
};

// What a Reply does, whatever the class of its result.
struct ReplyPlan
{
    // Raises the cover.
    NetCallBack Start() const;
    void AddAlert(int code, DisplayText title, DisplayText message, Handler<> afterwards);
    void AddInvalid(std::initializer_list<int> codes, const Handler<>& afterwards);

    Cover cover = Cover::Loading;
    float quietDelay = 0;
    int CommonCBData::*code = nullptr;
    std::map<int, NetCallBack> outcomes;
    NetCallBack otherwise;
    Handler<> failed;
    bool isUnasked = false;
    Handler<> again;
};

// The callback of a request. The screen is covered from the call until the reply is handled, however that ends, and on
// through a request that the handler sends. Where the player tapped, an order keeps taps away for a moment longer, so
// that two quick ones neither send it twice nor press what has come there. Common errors and unlisted codes are told.
// An asker that is gone is not called, so what must happen in any case belongs in the request's reader.
//
//     using Result = StartArmUnitHealingCBData;
//     HttpNetMgr().StartArmUnitHealing(type, count,
//                                      Reply(&Result::HealingResCode)
//                                          .Then(HANDLER(OnStarted))
//                                          .Alert(Result::HEAL_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage)
//                                          .Invalid({Result::HEAL_FAIL_INVALIDCOUNT}));
template <std::derived_from<CommonCBData> Result = CommonCBData>
class [[nodiscard]] Reply
{
public:
    // It takes the result, or nothing.
    using Outcome = Handler<const Result&>;

    // For a question, whose result has no code of its own or one that doesn't matter. An order without one names the
    // common code, Reply(&CommonCBData::ResCode), and so keeps a second tap away like the others.
    Reply() = default;
    explicit Reply(int Result::*code) { m_Plan.code = static_cast<int CommonCBData::*>(code); }

    Reply& Then(Outcome outcome) { return On(0, std::move(outcome)); }
    Reply& On(int code, Outcome outcome)
    {
        m_Plan.outcomes[code] = Typed(std::move(outcome));
        return *this;
    }
    // A refusal. `afterwards` follows when the player has closed the alert.
    Reply& Alert(int code, DisplayText title, DisplayText message, Handler<> afterwards = {})
    {
        m_Plan.AddAlert(code, std::move(title), std::move(message), std::move(afterwards));
        return *this;
    }
    // The refusals that tell of an invalid target: what the player chose is gone or has changed meanwhile.
    Reply& Invalid(std::initializer_list<int> codes, const Handler<>& afterwards = {})
    {
        m_Plan.AddInvalid(codes, afterwards);
        return *this;
    }
    // For the unlisted codes but 0, in place of the standard alert.
    Reply& Otherwise(Outcome outcome)
    {
        m_Plan.otherwise = Typed(std::move(outcome));
        return *this;
    }
    // No outcome will come: the exchange failed or its code is unknown, and the player has closed that alert; or the
    // same request was still out. Not after an error that restarts or ends the game. What a failed exchange has changed
    // the client then learns by itself: HoldingSwitch::FollowServer.
    Reply& Failed(Handler<> handler)
    {
        m_Plan.failed = std::move(handler);
        return *this;
    }
    // For what the game asks by itself while the player goes on, such as when a count ends: there is no cover. A
    // phone's line is often back only some seconds after its player, so an exchange that failed is not told: a little
    // later `again` may ask anew. Of those with the same owner and name only one waits. Failed is for the rest.
    Reply& Unasked(Handler<> again = {})
    {
        m_Plan.cover = Cover::None;
        m_Plan.isUnasked = true;
        m_Plan.again = std::move(again);
        return *this;
    }
    // The quiet cover shows its spinner after the delay.
    Reply& Behind(Cover cover, float quietDelay = 0)
    {
        m_Plan.cover = cover;
        m_Plan.quietDelay = quietDelay;
        return *this;
    }

    operator NetCallBack() const { return m_Plan.Start(); }

private:
    static NetCallBack Typed(Outcome outcome)
    {
        return {outcome.Owner(),
                [outcome](const Ptr<CommonCBData>& result) { outcome(dynamic_cast<const Result&>(*result)); }};
    }

    ReplyPlan m_Plan;
};

// What the player chose is gone or has changed meanwhile. For the refusals that tell of it there is Reply::Invalid.
void TellInvalidTarget(Handler<> afterwards = {});
// Asks, and calls only on a yes. What the question names goes into the handler by value: a row may show another record
// by the time the player answers.
void Confirm(DisplayText title, DisplayText message, Handler<> onYes);
// Asks only when there is something to ask about.
void ConfirmIf(bool needsAsking, DisplayText title, DisplayText message, Handler<> onYes);
// The same for the dialogs with more in them: GL::Inst().ShowDetailConfirmPopup(title, text, lines, OnYes(...)).
Handler<bool> OnYes(Handler<> onYes);
