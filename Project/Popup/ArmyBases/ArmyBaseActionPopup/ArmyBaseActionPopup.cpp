#include "Project/Popup/ArmyBases/ArmyBaseActionPopup/ArmyBaseActionPopup.h"

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/ArmyBases/ArmyBaseActionResPopup/ArmyBaseActionResPopup.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;

namespace
{
void LeaveBase()
{
    if (CurrTerritory()->IsArmyBase())
        HoldingSwitch::GoToPrimary();
}
} // namespace

ArmyBaseActionPopup& ArmyBaseActionPopup::Show(const Ptr<KingdomLandData>& base, GLEnum::KingdomActionType action)
{
    ArmyBaseActionPopup& popup = *PopupMgr().ShowPopup<ArmyBaseActionPopup>();
    popup.m_SelectedLandData = base;
    popup.m_SelectedActionType = action;
    return popup;
}

std::vector<Hero> ArmyBaseActionPopup::Candidates() const
{
    return m_ActionReqData->StartTerritory()->GetTerritoryCorpsCommanderDataList(false);
}

void ArmyBaseActionPopup::OnResBtnClick()
{
    LoadWith(*PopupMgr().ShowPopup<ArmyBaseActionResPopup>());
}

// ---- Checking and starting the march

// Whether all heroes of the corps can march now. If some of them are away on an exploration, the whole corps has to
// wait, since a corps in an army base can't be split.
bool ArmyBaseActionPopup::IsWhole() const
{
    const auto corps = m_ActionReqData->StartTerritory()->GetHeroCorpsData(m_ActionReqData->MasterHero()->m_HiredID);
    return !corps || m_ActionReqData->HeroCount() == std::ssize(corps->CorpsHiredIDList());
}

// A march from a town can lose units and resources if the region's public security is low, so the player is asked
// first. Marches between army bases are safe.
void ArmyBaseActionPopup::OnOkBtnClick()
{
    if (!IsWhole())
        return GL::Inst().ShowAlertPopup(CorpsHeroTitle, HeroCorpsErrorInvalidHero);
    if (!CheckLoad())
        return;
    const ArmyBaseData& region = *User().m_ArmyBaseData;
    ConfirmIf(!m_ActionReqData->StartTerritory()->IsArmyBase(), BaseFailTitle,
              Words(BaseActionConfirm, StringUtil::GetPercentString(region.m_ResourceDecrease, 1, false, false),
                    Tuning().RealWorldName(m_SelectedLandData->m_Kingdom.m_WorldID), region.m_PublicSecurity,
                    Tuning().m_PublicSecurityMaxValue),
              HANDLER(RequestBaseActionStart));
}

void ArmyBaseActionPopup::RequestBaseActionStart()
{
    // While the confirmation popup was open, a reply from the server may have removed the corps.
    if (m_ActionReqData->HeroCount() == 0)
        return;
    using Result = ArmyBaseActionStartCBData;
    const Handler<> close = HANDLER(CloseWithOpener);
    const Handler<> readTarget{this, [=, this] { ReadTarget(Reply().Then({this, close})); }};
    const Handler<> checkGuild{this, [=] { ReadGuild(close); }};
    const Handler<> checkBoth{this, [=] { ReadGuild(readTarget); }};
    const Handler<> dropTarget{this, [this] { ClosePopup(), ReadTarget({}); }};
    const Handler<> readHolding{this, [this] { HoldingSwitch::RefreshCurrTerritoryInfo(), ClosePopup(); }};
    const auto unlisted = [](const Result& result)
    { GL::Inst().ShowAlertPopup(InvalidTargetTitle, InvalidTargetMessage, result.BaseActionResCode, {}); };
    HttpNetMgr().ArmyBaseActionStart(
        m_ActionReqData,
        Reply(&Result::BaseActionResCode)
            .Then(HANDLER(OnStarted))
            .Alert(Result::ACTION_FAIL_INVALIDACTION, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage,
                   LeaveBase)
            .Alert(Result::ACTION_FAIL_ABNORMAL, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage, LeaveBase)
            .Alert(Result::ACTION_FAIL_NOVICE, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage)
            .Alert(Result::ACTION_FAIL_INVAIDHERO, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage)
            .Alert(Result::ACTION_FAIL_INVALIDROUTE, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage)
            .Alert(Result::ACTION_FAIL_NOGUILD, BaseFailTitle, BaseFailGuildReq, checkGuild)
            .Alert(Result::ACTION_FAIL_NOCORPS, BaseFailTitle, BaseFailOnlyCorp)
            .Alert(Result::ACTION_FAIL_INVALIDSTARTLAND, BaseFailTitle, BaseFailNotMine, LeaveBase)
            .Alert(Result::ACTION_FAIL_INVALIDTARGETLAND, CantActionAbnormalDataTitle, CantActionAbnormalDataMessage,
                   dropTarget)
            .Alert(Result::ACTION_FAIL_INVALIDWORLD, BaseFailTitle, BaseFailSameWorld)
            .Alert(Result::ACTION_FAIL_UNABLEFROMTERRITORY, BaseFailTitle, BaseFailUnableTgt)
            .Alert(Result::ACTION_FAIL_COMMANDER, BaseFailTitle, BaseFailCommander, readHolding)
            .Alert(Result::ACTION_FAIL_LACKRESOURCE, CantActionLackResourcesTitle, CantActionLackResourcesMessage)
            .Alert(Result::ACTION_FAIL_LACKFOOD, CantActionLackResourcesTitle, CantActionLackResourcesMessage)
            .Alert(Result::ACTION_FAIL_RESONLYFOOD, BaseFailTitle, BaseFailUnableRes)
            .Alert(Result::ACTION_FAIL_UNABLEATKSCOUT, CantActionAbnormalDataTitle, BaseFailAtkScout, checkBoth)
            .Alert(Result::ACTION_FAIL_UNABLEMOVCON, CantActionOthersTitle, BaseFailConMov, checkBoth)
            .Alert(Result::ACTION_FAIL_LACKCONVOY, CantActionLackConvoyTitle, CantActionLackConvoyMessage)
            .Alert(Result::ACTION_FAIL_BANKRUPTCYGUILD, InvalidTargetTitle, BaseFailBankruptcy, LeaveBase)
            .Otherwise(unlisted));
}

// ---- Reloading data and closing popups after a refused march

void ArmyBaseActionPopup::ReadGuild(Handler<> next)
{
    const auto arrived = [next]
    {
        if (!Guilds().HasJoinedGuild() && CurrTerritory()->IsArmyBase())
            HoldingSwitch::ReturnBaseAlert();
        else
            next.CallIfAlive();
    };
    HttpNetMgr().MyGuildInfo(Reply().Then(arrived));
}

void ArmyBaseActionPopup::ReadTarget(NetCallBack callBack) const
{
    HttpNetMgr().ArmyBaseAddrInfo(m_SelectedLandData->m_Kingdom.m_WorldID, m_SelectedLandData->m_TerritoryID,
                                  std::move(callBack));
}

void ArmyBaseActionPopup::CloseWithOpener()
{
    m_IsCloseConfirm = true;
    ClosePopup();
}
