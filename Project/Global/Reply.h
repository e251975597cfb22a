#pragma once

#include "Project/Global/DisplayText.h"
#include "Project/Network/Http/CommonCBData.h"

#include <map>

// The cover that blocks the player's taps during a request. The quiet cover is invisible at first.
enum class Cover
{
    Loading,
    Quiet,
    None
};

// The part of a `Reply` that doesn't depend on the class of its result.
struct ReplyPlan
{
    // Shows the cover and returns the callback for the request.
    NetCallBack Start() const;
    void AddAlert(int code, DisplayText title, DisplayText message, Handler<> afterwards);
    void AddInvalid(int code, const Handler<>& afterwards);

    Cover cover = Cover::Loading;
    float quietDelay = 0;
    // Returns the request's own result code. Empty if the code is ignored.
    std::function<int(const CommonCBData&)> code;
    std::map<int, NetCallBack> outcomes;
    NetCallBack otherwise;
    Handler<int> failed;
    bool isUnasked = false;
    Handler<> again;
};

// The callback of a request. A cover blocks the player's taps until the reply has been handled. By default, a failed
// request shows an alert.
//
// A handler isn't called if its owner has been destroyed. So handlers must not update the player's data;
// `HttpNetworkManager` does that.
//
//     using Result = StartArmUnitHealingCBData;
//     HttpNetMgr().StartArmUnitHealing(
//         type, count,
//         Reply(&Result::HealingResCode)
//             .Then(HANDLER(OnStarted))
//             .Alert(Result::HEAL_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage));
template <std::derived_from<CommonCBData> Result = CommonCBData>
class [[nodiscard]] Reply
{
public:
    // The codes of this request. Another request's code doesn't compile.
    using Code = typename Result::Code;
    // A function with the result as its parameter, or without parameters.
    using Outcome = Handler<const Result&>;

    // Meant for requests that change nothing: the result code is ignored, and a double tap may send the request twice.
    Reply() = default;
    // `code` is the member that holds the request's own result code. If there is none, pass &CommonCBData::ResCode.
    explicit Reply(int Result::*code)
    {
        // Throws if the request's result is of another class, since the compiler doesn't notice that.
        m_Plan.code = [code](const CommonCBData& result) { return dynamic_cast<const Result&>(result).*code; };
    }

    Reply& Then(Outcome outcome) { return On(Code(0), std::move(outcome)); }
    Reply& On(Code code, Outcome outcome)
    {
        m_Plan.outcomes[code] = Typed(std::move(outcome));
        return *this;
    }
    // Shows this alert if the server refuses with `code`. `afterwards` is called once the player has closed it.
    Reply& Alert(Code code, DisplayText title, DisplayText message, Handler<> afterwards = {})
    {
        m_Plan.AddAlert(code, std::move(title), std::move(message), std::move(afterwards));
        return *this;
    }
    // If the server refuses with one of these codes, tells the player that what they chose is gone or has changed.
    Reply& Invalid(std::initializer_list<Code> codes, const Handler<>& afterwards = {})
    {
        for (const Code code : codes)
            m_Plan.AddInvalid(code, afterwards);
        return *this;
    }
    // Handles every refusal that has no handler of its own. Without this, the player sees a standard alert.
    Reply& Otherwise(Outcome outcome)
    {
        m_Plan.otherwise = Typed(std::move(outcome));
        return *this;
    }
    // Calls `handler` with the `ResCode` when the player has closed the standard alert about a failure or a refusal.
    // Doesn't call it after an error that restarts or ends the game.
    Reply& Failed(Handler<int> handler)
    {
        m_Plan.failed = std::move(handler);
        return *this;
    }
    // For a request that the game sends by itself, for example when a countdown ends. The screen isn't covered. If the
    // request ends with the code FAIL, for example because the server can't be reached, no alert is shown. Instead
    // `again` is called a few seconds later, and may repeat the request.
    Reply& Unasked(Handler<> again = {})
    {
        m_Plan.cover = Cover::None;
        m_Plan.isUnasked = true;
        m_Plan.again = std::move(again);
        return *this;
    }
    // Sets the cover for this request. With Cover::Quiet, the screen dims after one second, and a spinner appears
    // `quietDelay` seconds after that. A `quietDelay` below 1 counts as 1.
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

// Tells the player that what they chose is gone or has changed meanwhile. If the server refuses for that reason, use
// `Reply::Invalid`.
void TellInvalidTarget(Handler<> afterwards = {});
// Asks the player, and calls `onYes` only after a "yes". `onYes` must capture by value what the question is about,
// since the screen may have changed when the player answers.
void Confirm(DisplayText title, DisplayText message, Handler<> onYes);
// Like `Confirm` if `needsAsking`; otherwise calls `onYes` at once.
void ConfirmIf(bool needsAsking, DisplayText title, DisplayText message, Handler<> onYes);
// Returns a callback for a dialog. The callback calls `onYes` if the player has answered "yes".
Handler<bool> OnYes(Handler<> onYes);
