#include "Project/Popup/Heroes/HeroCardProfilePopup/HeroCardProfilePopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/QuestMissionData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Territory/ItemMoves.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Network/Http/Protocol/Quests.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Community/HeroCommentListPopup/HeroCommentListPopup.h"
#include "Project/Popup/Quests/PremiumQuestPopup/PremiumQuestPopup.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;

namespace
{
// Returns the title and the message of the alert that says why the hero can't be dismissed. Returns nothing if the hero
// can be dismissed.
std::optional<std::pair<Message, Message>> WhyHeStays(const TerritoryHeroData& hero, const TerritoryData& holding)
{
    const int64_t id = hero.m_HiredID;
    if (id == holding.m_LordHeroHiredID || hero.m_TerritoryID != holding.m_TerritoryID ||
        holding.IsHeroDeployedBuilding(id) || holding.IsPatrolHero(id))
        return {{HeroUnhireTitle, HeroUnhireMessage}};
    if (hero.IsNPCHero())
        return {{CantUnhireDefaultHeroTitle, CantUnhireDefaultHeroMessage}};
    if (hero.IsUniqueHero())
        return {{CantUnhireUniqueHeroTitle, CantUnhireUniqueHeroMessage}};
    if (holding.IsHeroCorpsData(id))
        return {{HeroUnhireTitle, CantunhireHeroInCorps}};
    return {};
}
} // namespace

// A button whose handler uses `Owned()` is hidden if the player doesn't own the hero. So `Owned()` is never null there.
void HeroCardProfilePopup::BindActions()
{
    const View view = Part("InfoPanel");
    view.OnTap("ProtectBox", HANDLER(ToggleProtection));
    view.OnTap("ResetBtn", HANDLER(OfferStatReset));
    view.OnTap("AcceptBtn", HANDLER(AcceptEvolveQuest));
    view.OnTap("ArmUnitBtn", {this, [this] { ShowUnitsOf(Owned()); }});
    view.OnTap("BoardBtn", {this, [this]
                            {
                                const Ref<HeroCommentListPopup> board = PopupMgr().ShowPopup<HeroCommentListPopup>();
                                board->m_UnitData = m_SelectedHeroUnitData;
                                board->m_ReloadCallBack = HANDLER(AskForComments);
                            }});
    view.On(ButtonTrigger::OnClick, "UnhireBtn", HANDLER(OfferDismissal));
}

// The server says that the hero has left. Reading the heroes again also updates the lists behind this card.
void HeroCardProfilePopup::OnFoundGone()
{
    HttpNetMgr().TerritoryHeroList({});
    ClosePopup();
}

void HeroCardProfilePopup::ToggleProtection()
{
    using Result = HeroLockCBData;
    HttpNetMgr().HeroLock(Owned()->m_HiredID, GLEnum::HeroLockType::Hero,
                          Reply(&Result::LockResCode)
                              .Then(HANDLER(ResetHeroData))
                              .Invalid({Result::HEROLOCK_INVALIDHERO}, HANDLER(OnFoundGone)));
}

// ---- Resetting the hero's gained stats

void HeroCardProfilePopup::OfferStatReset()
{
    ConfirmPrice(
        HeroStatResetTitle, HeroStatResetMessage, [] { return Tuning().m_HeroStatResetDiaCount; }, HANDLER(ResetStats));
}

void HeroCardProfilePopup::ResetStats(int64_t price)
{
    const Hero hero = Owned();
    if (!hero->HasAdditionalStat())
        return TellInvalidTarget();
    if (!hero->IsHere())
        return GL::Inst().ShowAlertPopup(MovingHeroStatResetTitle, MovingHeroStatResetMessage);

    const auto onReset = [this, price]
    {
        ResetHeroData();
        GL::Inst().ShowInstantMessage(HeroStatResetSuccessMessage);
        GL::Inst().ShowDiaConsumeEffect(Part("StatusUI")["ResetBtn"]->WorldPosition(), int(price));
    };
    using Result = HeroStatResetCBData;
    HttpNetMgr().HeroStatReset(hero->m_HiredID,
                               Reply(&Result::StatResetResCode)
                                   .Then({this, onReset})
                                   .Invalid({Result::RESET_FAIL_INVALIDHERO}, HANDLER(OnFoundGone))
                                   .Alert(Result::RESET_FAIL_DIACOUNT, LackDiamondTitle, LackDiamondMessage));
}

// ---- Dismissing the hero

void HeroCardProfilePopup::OfferDismissal()
{
    const Hero hero = Owned();
    if (hero->m_IsDeleteLock)
        return;
    PlayButtonSound();
    if (const auto reason = WhyHeStays(*hero, *m_CurrentTerritoryData))
        return GL::Inst().ShowAlertPopup(reason->first, reason->second);

    const auto ask = [this, hero]
    {
        GL::Inst().ShowConfirmWithHeroPopup(UnhireHeroConfirmTitle, Words(UnhireHeroConfirmMessage, NameOfHero(hero)),
                                            hero, OnYes(HANDLER(SendMovesAndDismiss)));
    };
    ConfirmIf(hero->HaveCurrentItem(), HeroUnhireTitle, UnhireHeroItemsMessage, {this, ask});
}

// Items that the player has just taken from the hero are saved first, or they would be lost with the hero.
void HeroCardProfilePopup::SendMovesAndDismiss()
{
    m_CurrentTerritoryData->MovesOf(Owned()->m_HiredID).SaveThen(HANDLER(DismissHero));
}

void HeroCardProfilePopup::DismissHero()
{
    const auto onGone = [this]
    {
        GL::Inst().ShowInstantMessage(Words(UnhireHeroSuccessMessage, NameOfHero(m_SelectedHeroUnitData)));
        ClosePopup();
    };
    using Result = DeleteTerritoryHeroCBData;
    HttpNetMgr().DeleteTerritoryHero(
        Owned()->m_HiredID,
        Reply(&Result::DeleteResCode)
            .Then({this, onGone})
            .Alert(Result::DELETE_FAIL_LORDHERO, CantUnhireLordHeroTitle, CantunhireHeroInCorps)
            .Alert(Result::DELETE_FAIL_DEFAULTHERO, CantUnhireDefaultHeroTitle, CantUnhireDefaultHeroMessage)
            .Invalid({Result::DELETE_FAIL_INVALIDHERO}, HANDLER(OnFoundGone))
            .Alert(Result::DELETE_FAIL_LOCKHERO, CantLockHeroTitle, CantLockHeroMessage));
}

// ---- The quest that evolves the hero

void HeroCardProfilePopup::AcceptEvolveQuest()
{
    for (const auto& [id, mission] : Owned()->EvolveQuestData()->m_MissionDataDict)
        if (const int evolved = mission->RewardUpgradeHeroID();
            evolved != -1 && m_CurrentTerritoryData->GetHeroDataByHeroID(evolved))
            return GL::Inst().ShowAlertPopup(Caption::EvolveQuest, CantHeroEvolveAlready);

    using Result = EvolveQuestForHeroCBData;
    const auto refuse = [this](const Result& result)
    {
        GL::Inst().ShowAlertPopup(InvalidTargetTitle, InvalidTargetMessage, result.EvolveQuestResCode,
                                  HANDLER(OnFoundGone));
    };
    Reply reply(&Result::EvolveQuestResCode);
    reply.Then(HANDLER(OnEvolveQuestBegun));
    reply.Alert(Result::EVOLVEQUEST_FAIL_EXISTHERO, Caption::EvolveQuest, CantHeroEvolveAlready);
    for (const Result::Code code :
         {Result::EVOLVEQUEST_FAIL_MINE, Result::EVOLVEQUEST_FAIL_EXIST, Result::EVOLVEQUEST_FAIL_TARGET,
          Result::EVOLVEQUEST_FAIL_CONDITION, Result::EVOLVEQUEST_FAIL_ALREADY, Result::EVOLVEQUEST_FAIL_QUEST,
          Result::EVOLVEQUEST_FAIL_ETC})
        reply.On(code, {this, refuse});
    HttpNetMgr().AddEvolveQuestForHero(Owned()->m_HiredID, reply);
}

void HeroCardProfilePopup::OnEvolveQuestBegun(const EvolveQuestForHeroCBData& result)
{
    if (result.UserQuestData && result.UserQuestData->m_QuestData)
    {
        const Ref<PremiumQuestPopup> popup = PopupMgr().ShowPopup<PremiumQuestPopup>();
        popup->m_UserQuestData = result.UserQuestData;
        popup->m_ViewMode = PremiumQuestPopup::ViewMode::ViewOnly;
        popup->m_PoupTitle = DisplayText(Caption::EvolveQuest);
    }
    DrawRightPage();
}
