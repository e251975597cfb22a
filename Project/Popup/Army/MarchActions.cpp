#include "Project/Popup/Army/MarchActions.h"

#include "Engine/Core/Text.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Network/Http/Protocol/Marches.h"
#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Popup/Marches/DispatchActionPopup/DispatchActionPopup.h"
#include "Project/Popup/Marches/KingdomActionPopup/KingdomActionPopup.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;
using enum Message;

namespace
{
void SendFinish(const Ptr<ActionData>& march)
{
    using Result = KingdomActionCancelCBData;
    HttpNetMgr().KingdomActionCancel(march->m_ActionID,
                                     Reply(&Result::ActionResCode)
                                         .Then([march] { AllMarches().CheckAction(march); })
                                         .Alert(Result::ACTION_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                         .Invalid({Result::ACTION_FAIL_INVALID}));
}

void SendScout(int64_t actionID, int64_t price, Vec2 buttonPosition)
{
    using Result = TerritoryETCFunctionCBData;
    const auto scouted = [=](const Result& result)
    {
        if (result.FuncType != FuncType::HellScout)
            return;
        if (price > 0)
            GL::Inst().ShowDiaConsumeEffect(buttonPosition, int(price));
        HttpNetMgr().MessageCount({});
        GL::Inst().ShowInstantMessage(HellScoutSuccess);
    };
    const auto refused = [](const Result& result)
    { GL::Inst().ShowAlertPopup(InvalidTargetTitle, Words(InvalidTargetMessageWithRes, result.FuncResCode)); };
    HttpNetMgr().TerritoryETCFunction(FuncType::HellScout, Json::Object({{"ActionID", actionID}}),
                                      Reply(&Result::FuncResCode)
                                          .Then(scouted)
                                          .Alert(Result::FUNC_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage)
                                          .Otherwise(refused));
}
} // namespace

void MarchActions::Retreat(const Ptr<ActionData>& march)
{
    Confirm(ActionBackConfirmTitle, ActionBackConfirmMessage,
            [march] { HttpNetMgr().KingdomActionBack(march->m_ActionID, Reply()); });
}

int64_t MarchActions::FinishPrice(const ActionData& march)
{
    return UserInfoData::GetDiaCount(WaitKind::Action, march.RemainingSeconds());
}

void MarchActions::FinishNow(const Ptr<ActionData>& march)
{
    ConfirmSkip(
        ImmediateTaskConfirmTitle, ImmediateTastConfirmMessage, WaitKind::Action,
        [march] { return march->RemainingSeconds(); }, [march] { SendFinish(march); });
}

void MarchActions::AskGuest(const Ptr<ActionData>& march)
{
    PopupMgr().ShowPopup<DispatchActionPopup>()->m_ActionData = march;
}

void MarchActions::Intercept(const Ptr<ActionData>& march)
{
    KingdomActionPopup::ShowIntercept(*march);
}

void MarchActions::HideOrShow(const Ptr<ActionData>& march)
{
    using Result = KingdomActionInactivateCBData;
    HttpNetMgr().KingdomActionInactivate(march->m_ActionID,
                                         Reply(&Result::InactivateResCode).Invalid({Result::ACTION_FAIL_INVALID}));
}

int64_t MarchActions::ScoutPrice(const ActionData& march)
{
    return int64_t(Text::ParseInt(march.m_Value).value_or(0)) * Tuning().m_ScoutEnemyCost;
}

void MarchActions::Scout(const Ptr<ActionData>& march, Vec2 buttonPosition)
{
    // Each scouting raises the price, so read the price from the current record of the march. `march` may be an older
    // record, which an open popup has kept.
    const Ptr<ActionData> now = AllMarches().FindEnemyData(march->m_ActionID);
    const int64_t price = ScoutPrice(now ? *now : *march);
    const Handler<> send = [=] { SendScout(march->m_ActionID, price, buttonPosition); };
    if (price < 1)
        return Confirm(HellScoutConfirmTitle, HellScoutFreeConfirmMessage, send);
    const SpriteMessageData cost(
        SNConst::GetQuestRewardIconSpriteName(QuestRewardType::Diamond), 0.5f,
        Format("{0} [ff9c00]{1}[-]", StringUtil::GetRewardTypeString(QuestRewardType::Diamond), -price));
    GL::Inst().ShowDetailConfirmPopup(HellScoutConfirmTitle, HellScoutConfirmMessage, GL::Lines{cost}, OnYes(send));
}

void MarchActions::ShowLand(const Ptr<KingdomLandData>& land, const Ptr<ActionData>& march)
{
    if (!land->IsArmyBase())
    {
        const Ref<KingdomLandInfoPopup> popup = PopupMgr().ShowPopup<KingdomLandInfoPopup>();
        popup->m_SelectedLandData = land;
        popup->m_ActionData = march;
        return;
    }
    using Result = ArmyBaseAddrInfoCBData;
    const auto show = [](const Result& result)
    {
        if (result.ArmyBaseLandData)
            PopupMgr().ShowPopup<ArmyBaseLandInfoPopup>()->m_ArmyBaseLandData = result.ArmyBaseLandData;
    };
    HttpNetMgr().ArmyBaseAddrInfo(land->m_Kingdom.m_WorldID, land->m_TerritoryID,
                                  Reply(&Result::ArmyBaseInfoResCode).Then(show).Otherwise([] {}).Behind(Cover::Quiet));
}
