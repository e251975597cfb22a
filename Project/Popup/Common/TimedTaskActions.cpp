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

// ---- Server requests for each kind of task

// Returns the callback of a request. It doesn't call `onDone` if the owner of `onDone`, such as a popup, is gone by
// then.
template <class Result>
Reply<Result> Answer(int Result::*code, Handler<> onDone)
{
    return Reply(code).Then([onDone] { onDone.CallIfAlive(); });
}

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
        using Result = ImmediateConstructionCBData;
        HttpNetMgr().ImmediateConstruction(LandOf(task), task.m_StartTime, task.m_ReqTime,
                                           Answer(&Result::ConstResCode, onDone)
                                               .Alert(Result::CONST_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                               .Invalid({Result::CONST_FAIL_INVALIDTARGET}));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ReduceConstructionCBData;
        HttpNetMgr().ReduceConstruction(LandOf(task), task.m_StartTime, task.m_ReqTime,
                                        Answer(&Result::ReduceResCode, onDone)
                                            .Alert(Result::REDUCE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                            .Invalid({Result::REDUCE_FAIL_INVALIDTARGET}));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelConstructionCBData;
        HttpNetMgr().CancelConstruction(
            LandOf(task), task.m_StartTime, task.m_ReqTime,
            Answer(&Result::CancelResCode, onDone).Invalid({Result::CANCEL_FAIL_INVALIDTARGET}));
    },
    .shortenMessage = ReduceConstructionMessage,
    .cancelTitle = CancelConstructionTitle,
    .cancelMessage = CancelConstructionMessage,
};

constexpr Kind RESEARCH = {
    .finish =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ImmediateResearchCBData;
        HttpNetMgr().ImmediateResearch(TechOf(task), task.m_StartTime, task.m_ReqTime,
                                       Answer(&Result::ResearchResCode, onDone)
                                           .Alert(Result::RESEARCH_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                           .Invalid({Result::RESEARCH_FAIL_INVALIDTARGET}));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ReduceResearchCBData;
        HttpNetMgr().ReduceResearch(TechOf(task), task.m_StartTime, task.m_ReqTime,
                                    Answer(&Result::ReduceResCode, onDone)
                                        .Alert(Result::REDUCE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                        .Invalid({Result::REDUCE_FAIL_INVALIDTARGET}));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelTechResearchCBData;
        HttpNetMgr().CancelTechResearch(
            TechOf(task), task.m_StartTime, task.m_ReqTime,
            Answer(&Result::CancelResCode, onDone).Invalid({Result::CANCEL_FAIL_INVALIDTARGET}));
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
        HttpNetMgr().ImmediateDrill(UnitOf(task), task.m_StartTime, task.m_ReqTime,
                                    Answer(&Result::DrillResCode, onDone)
                                        .Alert(Result::DRILL_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                        .Invalid({Result::DRILL_FAIL_INVALIDTARGET})
                                        .Invalid({Result::DRILL_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
    },
    .shorten =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = ReduceDrillCBData;
        HttpNetMgr().ReduceDrill(UnitOf(task), task.m_StartTime, task.m_ReqTime,
                                 Answer(&Result::ReduceResCode, onDone)
                                     .Alert(Result::REDUCE_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                     .Invalid({Result::REDUCE_FAIL_INVALIDTARGET})
                                     .Invalid({Result::REDUCE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
    },
    .cancel =
        [](const TimedTask& task, Handler<> onDone)
    {
        using Result = CancelArmUnitDrillCBData;
        HttpNetMgr().CancelArmUnitDrill(
            UnitOf(task), task.m_StartTime, task.m_ReqTime,
            Answer(&Result::CancelResCode, onDone)
                .Invalid({Result::CANCEL_FAIL_INVALIDTARGET})
                .Invalid({Result::CANCEL_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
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
        HttpNetMgr().ImmediateHealing(
            static_cast<const HeroHealingData&>(task).m_HealingID,
            Answer(&Result::HealingResCode, onDone)
                .Alert(Result::HEALING_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                .Invalid({Result::HEALING_FAIL_INVALIDTARGET, Result::HEALING_FAIL_INVALIDSHRINE},
                         HoldingSwitch::LeaveLostShrine));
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
