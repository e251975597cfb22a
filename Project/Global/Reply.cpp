#include "Project/Global/Reply.h"

#include "Engine/Input/Input.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"

namespace
{
constexpr float PAUSE_BEFORE_NEXT_TRY = 5;

Handler<> IfAlive(Handler<> handler)
{
    return [handler] { handler.CallIfAlive(); };
}

// For a failed request: calls `failed`, and then reads the player's state from the server again, since the server may
// have carried out the order although no reply arrived.
Handler<> ThenFollowServer(Handler<> failed)
{
    return [failed]
    {
        failed.CallIfAlive();
        HoldingSwitch::FollowServer();
    };
}

// The handlers that will be called again after a pause. A handler with a name is listed only once, even if its request
// has failed several times.
struct NextTries
{
    std::vector<Handler<>> handlers;
};

Routine TryLater(Handler<> again)
{
    std::vector<Handler<>>& waiting = App().Single<NextTries>().handlers;
    if (std::ranges::count(waiting, again))
        co_return;
    waiting.push_back(again);
    co_await RealSeconds(PAUSE_BEFORE_NEXT_TRY);
    std::erase(waiting, again);
    again.CallIfAlive();
}

void Conclude(const ReplyPlan& plan, const Ptr<CommonCBData>& result)
{
    if (plan.isUnasked && result->ResCode == CommonCBData::FAIL)
    {
        StartRoutine(&SceneMgr(), TryLater(plan.again));
        return;
    }
    const Handler<> failed = [handler = plan.failed, code = result->ResCode] { handler.CallIfAlive(code); };
    if (result->ResCode != CommonCBData::SUCCESS)
        return GL::Inst().ShowNTErrorAlertPopup(
            result, {}, result->ResCode == CommonCBData::FAIL ? ThenFollowServer(failed) : failed);

    const int code = plan.code ? plan.code(*result) : 0;
    const auto listed = plan.outcomes.find(code);
    if (listed == plan.outcomes.end() && code == 0)
        return;
    const NetCallBack& outcome = listed != plan.outcomes.end() ? listed->second : plan.otherwise;
    if (!outcome)
        return GL::Inst().ShowNoResCodeAlertPopup(failed);
    // Reading the reply may have just destroyed the handler's owner, such as a list row. Call the handler even then:
    // `AnswersReads` stays true until the end of the frame.
    if (const Object* asker = outcome.Owner(); !asker || asker->AnswersReads())
        outcome(result);
}
} // namespace

NetCallBack ReplyPlan::Start() const
{
    std::shared_ptr<void> hold;
    if (cover != Cover::None)
        hold = GL::Inst().HoldLoadingPopup(cover == Cover::Quiet, quietDelay);
    return [plan = *this, hold, place = App().Single<Input>().LastTap()](const Ptr<CommonCBData>& result) mutable
    {
        // Keep the cover until the handler has run, so that it stays up if the handler sends another request.
        const std::shared_ptr<void> held = std::move(hold);
        // Requests that change something usually have a `plan.code`. After such a request, ignore a quick second tap at
        // the same place, which might send it again.
        if (held && plan.code)
            App().Single<Input>().SkipTapsAt(place);
        Conclude(plan, result);
    };
}

void ReplyPlan::AddAlert(int refusal, DisplayText title, DisplayText message, Handler<> afterwards)
{
    outcomes[refusal] = [=] { GL::Inst().ShowAlertPopup(title, message, IfAlive(afterwards)); };
}

void ReplyPlan::AddInvalid(int code, const Handler<>& afterwards)
{
    outcomes[code] = [=] { TellInvalidTarget(afterwards); };
}

void TellInvalidTarget(Handler<> afterwards)
{
    GL::Inst().ShowAlertPopup(Message::InvalidTargetTitle, Message::InvalidTargetMessage,
                              IfAlive(std::move(afterwards)));
}

void Confirm(DisplayText title, DisplayText message, Handler<> onYes)
{
    GL::Inst().ShowConfirmPopup(std::move(title), std::move(message), OnYes(std::move(onYes)));
}

void ConfirmIf(bool needsAsking, DisplayText title, DisplayText message, Handler<> onYes)
{
    if (needsAsking)
        Confirm(std::move(title), std::move(message), std::move(onYes));
    else
        onYes();
}

Handler<bool> OnYes(Handler<> onYes)
{
    return [onYes](bool yes)
    {
        if (yes)
            onYes.CallIfAlive();
    };
}
