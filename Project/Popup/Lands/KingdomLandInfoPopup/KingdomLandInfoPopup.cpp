#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"

#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Data/Kingdom/KingdomLandData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/Common/Lands/PropertyLine.h"
#include "Project/Popup/Lands/ActionButtons.h"
#include "Project/Popup/Lands/VillageYields.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using Action = GLEnum::KingdomActionType;
using Type = GLEnum::KingdomLandType;

namespace
{
constexpr Vec2 POPUP_SIZE{800, 620};
constexpr float BUTTONS_HEIGHT = 130;

// The index of this land's tip in the popup's list of tips, or nullopt if this land has no tip.
std::optional<int> TipOf(const KingdomLandData& land)
{
    const int shielded = !land.IsNormalState();
    switch (land.m_LandType)
    {
    case Type::Territory:
        if (land.IsCurrentTerritory())
            return 4;
        return User().IsBeginnerKingdom() ? 15 : land.IsMine() ? 1 : land.IsEmpty() ? 0 : 2 + shielded;
    case Type::Shrine: return land.IsCurrentTerritory() ? 9 : land.IsMine() ? 6 : land.IsEmpty() ? 5 : 7 + shielded;
    case Type::Crack:
    case Type::BigCrack: return 10 + shielded;
    case Type::Exploration: return 13;
    case Type::MilitaryGarrison: return 14;
    case Type::AbandonTerritory: return 16;
    case Type::Hell: return 17;
    default: return std::nullopt;
    }
}

Caption StateOf(const KingdomLandData& land)
{
    if (land.m_LandType == Type::AbandonTerritory)
        return Caption::RunOutLord;
    if (land.IsCrack())
        return land.IsNormalState() ? Caption::KingdomCrackNormal : Caption::KingdomCrackAbnormal;
    return land.IsNormalState() ? Caption::KingdomStateNormal : Caption::KingdomStateAbnormal;
}

std::vector<Action> ActionsAt(const KingdomLandData& land)
{
    const bool isInReach =
        !CurrTerritory()->IsArmyBase() || (land.IsMine() && land.IsCurrentWorld() && !land.IsResourceVil());
    return isInReach && !User().IsBeginnerKingdom() ? Tuning().GetActionTypeList(land) : std::vector<Action>();
}

bool IsDisabled(Action action, const KingdomLandData& land)
{
    const GuildData& guilds = Guilds();
    const bool isBankrupt = guilds.IsMyGuildBankruptcy();
    const bool isExploring = CurrTerritory()->IsShirineExploreHeroWithTerritoryID(land.m_TerritoryID);
    switch (action)
    {
    case Action::Attack:
        if (land.IsTerritory() || land.IsMilitaryGarrison())
            return isBankrupt || land.IsUserGuildBankruptcy() || !land.IsNormalState();
        if (land.IsShrine())
            return (isBankrupt && !land.IsEmpty()) || isExploring || land.IsUserGuildBankruptcy() ||
                   !land.IsNormalState();
        return land.m_LandType != Type::AbandonTerritory && !land.IsNormalState();
    case Action::Settlement: return land.IsMilitaryGarrison() && isBankrupt;
    case Action::Dispatch:
        if (!land.IsUserGuildBankruptcy())
            return isBankrupt;
        return !guilds.IsSameGuild(land.m_UserGuildID) ||
               !(land.IsTerritory() || land.IsShrine() || land.IsResourceVil());
    case Action::Trade: return !land.IsCurrentKingdom();
    case Action::CallHellArmUnit: return isExploring;
    default: return false;
    }
}

std::string PictureOf(const ActionOffer& offer)
{
    return SNConst::GetKingdomActionButtonSpriteName(offer.action, offer.isDisabled);
}
} // namespace

void KingdomLandInfoPopup::InitScripts()
{
    const View view = Contents();
    const auto offerCancel = [this]
    { Confirm(Message::FamilyReqTitle, Message::FamilyReqCancelMessage, HANDLER(CancelFamilyRequest)); };
    view.OnTap("MailMarkBtn", {this, [this] { MessageListPopup::WriteTo(m_SelectedLandData->m_UserNickName); }});
    view.OnTap("FamilyReq", HANDLER(OnFamilyReqBtnClick));
    view.OnTap("FamilyWait", {this, offerCancel});
    view.OnTap("VisitBtn", {this, [this] { HoldingSwitch::RequestTargetKingdomMap(m_SelectedLandData); }});
    if (User().GetUserTerrKLandData(m_SelectedLandData->m_TerritoryID) == m_SelectedLandData)
        User().UserTerrKLandDataUpdatedCallBack.Add(HANDLER(FollowOwnLands));
    MiniFramePopupBase::InitScripts();
}

// Called when the player's lands have been read again. Closes the popup if the player has lost this land.
void KingdomLandInfoPopup::FollowOwnLands()
{
    const Ptr<KingdomLandData> listed = User().GetUserTerrKLandData(m_SelectedLandData->m_TerritoryID);
    if (!listed)
        return ClosePopup();
    m_SelectedLandData = listed;
}

void KingdomLandInfoPopup::UpdatePopup()
{
    MiniFramePopupBase::UpdatePopup();
    if (!IsPopupClosed() && FactsNow() != m_Drawn)
        SetUIData();
}

KingdomLandInfoPopup::Facts KingdomLandInfoPopup::FactsNow() const
{
    return {m_SelectedLandData->m_LandType, m_SelectedLandData->IsNormalState(), m_SelectedLandData->m_UserID};
}

void KingdomLandInfoPopup::SetUIData()
{
    m_Drawn = FactsNow();
    const KingdomLandData& land = *m_SelectedLandData;
    const View view = Contents();
    const bool isHell = land.m_LandType == Type::Hell;
    const bool isRuin = land.m_LandType == Type::AbandonTerritory;
    m_CommonFrameUI->SetTitle(Literal(land.LandNameForUI()));
    view.SetText("Addr", PropertyLine(Caption::KingdomAddr, isHell ? Words(Caption::HellAddr) : land.AddrString()));
    view.SetText("Lord", PropertyLine(Caption::KingdomLord, isHell           ? Words(Caption::HellLord)
                                                            : land.IsEmpty() ? ""
                                                                             : Literal(land.m_UserNickName)));
    view.SetText("Guild", PropertyLine(Caption::KingdomGuild, Literal(land.m_UserGuildName)));
    view.SetText("Repute", PropertyLine(Caption::KingdomRepute, isRuin           ? Words(Caption::AbandonTerritoryState)
                                                                : isHell         ? Words(Caption::HellRepute)
                                                                : land.IsEmpty() ? ""
                                                                                 : land.ReputationName()));
    view.Show("MailMarkBtn", !land.IsMine() && !land.IsEmpty() && !isHell);
    view.Show("VisitBtn", land.IsResourceVil() && land.IsMine() && m_IsOpenFromList);

    const std::optional<int> tip = TipOf(land);
    view.Show("TipUI", tip.has_value());
    if (tip)
        view.SetText("TipUI", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::KingdomLandInfoPopup, *tip));
    view.Show("ResourceUI", land.IsResourceVil());
    if (land.IsResourceVil())
        ShowVillageYields(Contents(), *m_SelectedLandData);
    SetProfileUI();
    UpdateStateUI();
    SetButtonUI();
    AskForVillage();
}

void KingdomLandInfoPopup::SetProfileUI()
{
    const KingdomLandData& land = *m_SelectedLandData;
    const View view = Contents();
    const Ref<PopupCommonHeroProfileUI> lord = view.Get<PopupCommonHeroProfileUI>("HeroProfileUI");
    land.IsMine() ? lord->SetData(land.m_LordHeroData) : lord->SetForeign(land.m_LordHeroData, land.m_UserNickName);
    view.Get<PopupCommonLandProfileUI>("LandProfileUI")->SetData(land.m_LordHeroData ? nullptr : m_SelectedLandData);

    const Ref<CommonUserSymbolUI> symbol = view.Get<CommonUserSymbolUI>("UserSymbolUI");
    land.IsMine() ? symbol->SetData(User()) : symbol->SetData(land);
    view.Show("GuildMarkUI", false);
    if (land.m_UserGuildID > 0)
        view.Get<PopupCommonGuildMarkUI>("GuildMarkUI")->SetMark(land.m_UserGuildMarkID, land.IsUserGuildBankruptcy());
}

void KingdomLandInfoPopup::UpdateStateUI()
{
    const KingdomLandData& land = *m_SelectedLandData;
    const View view = Contents();
    const bool isRuin = land.m_LandType == Type::AbandonTerritory;
    view.SetText("State", PropertyLine(Caption::KingdomState, StateOf(land)));
    view.Show("ProgressBar", !land.IsNormalState() && !isRuin);
    view.Show("Time", isRuin);
    const Ref<CountdownUI> countdown = view.Get<CountdownUI>(isRuin ? "Time" : "ProgressBar");
    if (isRuin)
        countdown->m_Wording = [](int64_t seconds) {
            return PropertyLine(Caption::ExtintTime, StringUtil::GetBuildTimeString(TimeManager::GetTimeSpan(seconds)));
        };
    countdown->Start(land.m_StateStartTime, land.m_StateDurationTime);

    const bool isAnothers = !land.IsMine() && !land.IsEmpty() && land.m_LandType != Type::Hell;
    view.Show("FamilyIconSprite", isAnothers && land.m_FamilyState == GLEnum::FamilyState::Family);
    view.Show("FamilyReq", isAnothers && land.m_FamilyState == GLEnum::FamilyState::None);
    view.Show("FamilyWait", isAnothers && land.m_FamilyState == GLEnum::FamilyState::Wait);
}

void KingdomLandInfoPopup::SetButtonUI()
{
    const View view = Contents();
    const std::shared_ptr<Atlas> atlas = view.Get<Sprite>("ButtonSrc")->GetAtlas();
    std::vector<ActionOffer> offers;
    for (const Action action : ActionsAt(*m_SelectedLandData))
    {
        const ActionOffer offer{action, IsDisabled(action, *m_SelectedLandData)};
        // An action without a picture isn't offered.
        if ((action != Action::Trade || !m_HideDiplomacyButton) && GL::HasAtlasSprite(atlas, PictureOf(offer)))
            offers.push_back(offer);
    }

    const auto finish = [this](View button, ActionOffer offer)
    {
        button.SetSprite("", PictureOf(offer));
        button.Get<TouchArea>()->SetEnabled(!offer.isDisabled);
        button.OnTap("", {this, [this, offer] { OnActionBtnClick(offer.action); }});
    };
    ShowActionButtons(view, offers, finish);

    const float cut = offers.empty() ? BUTTONS_HEIGHT : 0;
    view["Anchor_M"]->SetY(-cut / 2);
    ChangePopupSize(POPUP_SIZE.x, POPUP_SIZE.y - cut);
}
