#include "Project/Popup/Common/TimedTaskActions.h"

#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Screen.h"

namespace
{
using enum Message;
using Send = void (*)(const TimedTask& task, Handler<> onDone);

struct Kind
{
    Send finish;
    Send shorten = nullptr;
    Send cancel = nullptr;
    Message shortenMessage{};
    Message cancelTitle{};
    Message cancelMessage{};
    bool isDiscounted = false;
};

// ---- Callbacks for the server's replies
// All paid requests share two result codes: 1 for too few diamonds, 2 for no such task.

// Returns the callback of a request. It doesn't call `onDone` if the owner of `onDone`, such as a popup, is gone by
// then.
template <class Result>
Reply<Result> Answer(int Result::*code, int invalidTarget, Handler<> onDone)
{
    return Reply(code).Then([onDone] { onDone.CallIfAlive(); }).Invalid({invalidTarget});
}

template <class Result>
Reply<Result> Paid(int Result::*code, Handler<> onDone)
{
    return Answer(code, 2, onDone).Alert(1, LackDiamondTitle, LackDiamondMessage);
}

template <class Result>
Reply<Result> OrLostShrine(Reply<Result> reply, int code)
{
    return reply.Invalid({code}, HoldingSwitch::LeaveLostShrine);
}

// ---- Server requests for each kind of task

GLEnum::TerritoryLandIndex LandOf(const TimedTask& task)
{
    return static_cast<const TerritoryLandData&>(task).m_LandIndex;
}

int TechOf(const TimedTask& task)
{
    return static_cast<const TechResearchData&>(task).m_TechData->m_TechnologyType;
}

int UnitOf(const TimedTask& task)
{
    return static_cast<const ArmUnitDrillData&>(task).m_UnitData->m_UnitType;
}

constexpr Kind CONSTRUCTION = {
    .finish =
        [](const TimedTask& task, Handler<> onDone)
    {
        HttpNetMgr().ImmediateConstruction(LandOf(task), task.m_StartTime, task.m_ReqTime,
                                           Paid(&ImmediateConstructionCBData::ConstResCode, onDone));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        HttpNetMgr().ReduceConstruction(LandOf(task), task.m_StartTime, task.m_ReqTime,
                                        Paid(&ReduceConstructionCBData::ReduceResCode, onDone));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelConstructionCBData;
        HttpNetMgr().CancelConstruction(LandOf(task), task.m_StartTime, task.m_ReqTime,
                                        Answer(&Result::CancelResCode, Result::CANCEL_FAIL_INVALIDTARGET, onDone));
    },
    .shortenMessage = ReduceConstructionMessage,
    .cancelTitle = CancelConstructionTitle,
    .cancelMessage = CancelConstructionMessage,
};

constexpr Kind RESEARCH = {
    .finish =
        [](const TimedTask& task, Handler<> onDone)
    {
        HttpNetMgr().ImmediateResearch(TechOf(task), task.m_StartTime, task.m_ReqTime,
                                       Paid(&ImmediateResearchCBData::ResearchResCode, onDone));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        HttpNetMgr().ReduceResearch(TechOf(task), task.m_StartTime, task.m_ReqTime,
                                    Paid(&ReduceResearchCBData::ReduceResCode, onDone));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelTechResearchCBData;
        HttpNetMgr().CancelTechResearch(TechOf(task), task.m_StartTime, task.m_ReqTime,
                                        Answer(&Result::CancelResCode, Result::CANCEL_FAIL_INVALIDTARGET, onDone));
    },
    .shortenMessage = ReduceResearchMessage,
    .cancelTitle = CancelTechResearchTitle,
    .cancelMessage = CancelTechResearchMessage,
    .isDiscounted = true,
};

constexpr Kind DRILL = {
    .finish =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ImmediateDrillCBData;
        HttpNetMgr().ImmediateDrill(
            UnitOf(task), task.m_StartTime, task.m_ReqTime,
            OrLostShrine(Paid(&Result::DrillResCode, onDone), Result::DRILL_FAIL_INVALIDSHRINE));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ReduceDrillCBData;
        HttpNetMgr().ReduceDrill(UnitOf(task), task.m_StartTime, task.m_ReqTime,
                                 OrLostShrine(Paid(&Result::ReduceResCode, onDone), Result::REDUCE_FAIL_INVALIDSHRINE));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelArmUnitDrillCBData;
        const auto reply = Answer(&Result::CancelResCode, Result::CANCEL_FAIL_INVALIDTARGET, onDone);
        HttpNetMgr().CancelArmUnitDrill(UnitOf(task), task.m_StartTime, task.m_ReqTime,
                                        OrLostShrine(reply, Result::CANCEL_FAIL_INVALIDSHRINE));
    },
    .shortenMessage = ReduceDrillMessage,
    .cancelTitle = CancelArmUnitDrillTitle,
    .cancelMessage = CancelArmUnitDrillMessage,
};

constexpr Kind HEALING = {
    .finish =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ImmediateHealingCBData;
        const auto reply = OrLostShrine(Paid(&Result::HealingResCode, onDone), Result::HEALING_FAIL_INVALIDTARGET);
        HttpNetMgr().ImmediateHealing(static_cast<const HeroHealingData&>(task).m_HealingID,
                                      OrLostShrine(reply, Result::HEALING_FAIL_INVALIDSHRINE));
    },
};

const Kind& KindOf(const TimedTask& task)
{
    if (dynamic_cast<const TerritoryLandData*>(&task))
        return CONSTRUCTION;
    if (dynamic_cast<const TechResearchData*>(&task))
        return RESEARCH;
    if (dynamic_cast<const ArmUnitDrillData*>(&task))
        return DRILL;
    if (dynamic_cast<const HeroHealingData*>(&task))
        return HEALING;
    throw std::logic_error("a task that can't be hurried");
}

// Returns a handler that sends the request only if the task is still running. The task may have ended while the player
// was asked to confirm.
Handler<> WhileRunning(Send send, const Ptr<TimedTask>& task, Handler<> onDone)
{
    return [=]
    {
        if (task->RemainingSeconds() > 0)
            send(*task, onDone);
    };
}
} // namespace

// ---- A task's prices and available actions

int64_t TimedTaskActions::FinishPrice(const TimedTask& task)
{
    const ManageInfoData& rules = Tuning();
    const int discount = KindOf(task).isDiscounted ? rules.m_DiscountReqDiaCount : 0;
    return std::max<int64_t>(0, rules.GetRequiredDiaCount(task.RemainingSeconds()) - discount);
}

int64_t TimedTaskActions::ShortenPrice()
{
    return Tuning().m_TaskSecondsRedDiaCount;
}

bool TimedTaskActions::OffersShorten(const TimedTask& task)
{
    return KindOf(task).shorten && FinishPrice(task) > Tuning().m_TaskSecondsRedDefaultDiaCount;
}

bool TimedTaskActions::CanCancel(const TimedTask& task)
{
    return KindOf(task).cancel;
}

// ---- Finishing, shortening and cancelling tasks

void TimedTaskActions::FinishNow(const Ptr<TimedTask>& task, Handler<> onDone)
{
    const Kind& kind = KindOf(*task);
    const Handler<> finish = WhileRunning(kind.finish, task, onDone);
    if (kind.isDiscounted && FinishPrice(*task) == 0)
        return finish();
    ConfirmPrice(
        ImmediateTaskConfirmTitle, ImmediateTastConfirmMessage, [task] { return FinishPrice(*task); }, finish);
}

void TimedTaskActions::Shorten(const Ptr<TimedTask>& task, Handler<> onDone)
{
    const Kind& kind = KindOf(*task);
    if (!kind.shorten || !CheckDiamonds(ShortenPrice()))
        return;
    // While the player is asked to confirm, finishing the task may become as cheap as shortening it. Then offer to
    // finish the task.
    const auto shorten = [task, onDone, send = kind.shorten]
    {
        if (FinishPrice(*task) > ShortenPrice())
            send(*task, onDone);
        else if (task->RemainingSeconds() > 0)
            FinishNow(task, onDone);
    };
    const std::string rate = StringUtil::GetPercentString(Tuning().m_TaskSecondsRedRate, 0, false, false);
    ConfirmPrice(ReduceTitle, Words(kind.shortenMessage, StringUtil::GetCountString(ShortenPrice()), rate),
                 ShortenPrice, shorten);
}

void TimedTaskActions::Cancel(const Ptr<TimedTask>& task, Handler<> onDone)
{
    if (const Kind& kind = KindOf(*task); kind.cancel)
        Confirm(kind.cancelTitle, kind.cancelMessage, WhileRunning(kind.cancel, task, onDone));
}
