#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransActionPopup.h"

#include "Engine/Interface/Label.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;

// ---- Asking the player to confirm the transfer

void HeroSkillTransConfirmPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("MainLabel", Words(HeroSkillTransDescMessage, m_SelectedSkillData->Name()));
    view.SetText("SubLabel", Words(HeroSkillTransWarningMessage, m_TargetSkillData->Name()));
    ShowSkill(view.At("SelectSkill"), m_SelectedSkillData);
    ShowSkill(view.At("TargetSkill"), m_TargetSkillData);
    const auto agree = [this]
    {
        m_IsOK = true;
        ClosePopup();
    };
    view.OnTap("OK", {this, agree});
    view.OnTap("Cancel", HANDLER(ClosePopup));
    ScalablePopupBase::InitScripts();
}

void HeroSkillTransConfirmPopup::DestroyPopup()
{
    Report(m_CloseAction, m_IsOK);
    ScalablePopupBase::DestroyPopup();
}

// ---- Transferring the skill

Ptr<ManageInfoData::SkillTransPaymentData> HeroSkillTransActionPopup::PriceOf(const HeroTransmission& transmission)
{
    return Tuning().GetSkillTransPaymentData(transmission.m_TransHeroData->m_Grade, transmission.m_TransSlotID);
}

int64_t HeroSkillTransActionPopup::Price() const
{
    return PaysGold() ? PriceOf(*this)->m_GoldCount : PriceOf(*this)->m_DiamondCount;
}

void HeroSkillTransActionPopup::ShowSkills() const
{
    ShowSkill(Contents().At("TransSkill"), SkillIn(m_TransHeroData, m_TransSlotID));
    ShowSkill(Contents().At("TargetSkill"), SkillIn(m_TargetHeroData, m_TargetSlotID));
}

void HeroSkillTransActionPopup::ResetUIData()
{
    CardTransferPopupBase::ResetUIData();
    const View view = Contents();
    ShowSkills();
    view.SetText("TitleLabel", Caption::SkillTrans);
    view.SetText("ChanceLabel", PercentText(PaysGold() ? Tuning().m_SkillTransSuccessProb : 1));
    view.SetText("MainLabel", Words(PaysGold() ? HeroSkillTransUseGoldMessage : HeroSkillTransUseDiaMessage,
                                    StringUtil::GetCountString(COUNT_MAX, Price())));
    view.SetText("ResultLabel",
                 Words(PaysGold() ? HeroSkillTransGoldMessage : HeroSkillTransDiaMessage, NameOfHero(m_TransHeroData)));
    using enum GLEnum::ReqResourceType;
    view.SetSprite("PriceIcon", SNConst::GetResourceIconSpriteName(PaysGold() ? Gold : Diamond));
    view["PriceIcon"]->SetX(-24 - view.Get<Label>("MainLabel")->PrintedSize().x / 2);
}

void HeroSkillTransActionPopup::OnOKBtnClick()
{
    if (!CheckUnlocked(m_TransHeroData))
        return;
    if (PaysGold() && CurrTerritory()->IsHeroCorpsData(m_TransHeroData->m_HiredID))
        return GL::Inst().ShowAlertPopup(CorpsHeroTitle, CorpsHeroSkillTransErrorMessage);
    ConfirmLossOfItems(PaysGold() && m_TransHeroData->HaveItem(), HANDLER(CallHeroSkillTrans));
}

void HeroSkillTransActionPopup::CallHeroSkillTrans()
{
    using Result = HeroSkillTransmissionCBData;
    const Handler<> close = HANDLER(ClosePopup);
    const Handler<> leave = HANDLER(CloseWithOpener);
    HttpNetMgr().HeroSkillTransmission(
        m_TargetHeroData->m_HiredID, m_TargetSlotID, m_TransHeroData->m_HiredID, m_TransSlotID, m_SelectedPaymentType,
        Reply(&Result::TransResCode)
            .On(Result::TRANS_SUCCESS_GREATE, {this, [this] { OnAnswer(Ending::GiverStays); }})
            .On(Result::TRANS_SUCCESS_GOOD, {this, [this] { OnAnswer(Ending::GiverLeaves); }})
            .On(Result::TRANS_SUCCESS_BAD, {this, [this] { OnAnswer(Ending::Failure); }})
            .Alert(Result::TRANS_FAIL_LORDHERO, CantUnhireLordHeroTitle, CantUnhireLordHeroMessage, close)
            .Invalid({Result::TRANS_FAIL_INVALIDHERO, Result::TRANS_FAIL_INVALIDSLOT}, leave)
            .Failed(leave)
            .Alert(Result::TRANS_FAIL_DEFAULTHERO, CantUnhireDefaultHeroTitle, CantUnhireDefaultHeroMessage, close)
            .Alert(Result::TRANS_FAIL_LOCKHERO, CantLockHeroTitle, CantLockHeroMessage, close)
            .Alert(Result::TRANS_FAIL_INVALIDSKILL, HeroSkillInvalidTransTypeTitle, HeroSkillInvalidTransTypeMessage,
                   close)
            .Alert(Result::TRANS_FAIL_LACKPAYMENT, PaysGold() ? LackResourcesTitle : LackDiamondTitle,
                   PaysGold() ? LackResourcesMessage : LackDiamondMessage, close)
            .Otherwise({this, [close] { GL::Inst().ShowNoResCodeAlertPopup(OnYes(close)); }}));
}

void HeroSkillTransActionPopup::OnAnswer(Ending ending)
{
    using enum GLEnum::QuestRewardType;
    FlyReward({PaysGold() ? Gold : Diamond, -Price()}, Contents()["PriceIcon"]->WorldPosition(), 50, {0.7f, 0.7f},
              0.5f);
    Contents().SetText("ChanceLabel", "");
    ShowEffect(ending);
}

void HeroSkillTransActionPopup::OnEnding(Ending ending)
{
    constexpr std::tuple<Caption, Message, Message> TEXTS[] = {
        {Caption::HeroSkillTransPerfect, HeroSkillTransPerfectMessage, HeroSkillTransHeroCardRemainMessage},
        {Caption::HeroSkillTransSuccess, HeroSkillTransSuccessMessage, HeroSkillTransHeroCardRemoveMessage},
        {Caption::HeroSkillTransFail, Message::None, HeroSkillTransFailMessage}};
    const auto [title, main, result] = TEXTS[int(ending)];
    const View view = Contents();
    view.SetText("TitleLabel", title);
    view.SetText("MainLabel", LocalStringMgr().TextIfAny(main));
    view.SetText("ResultLabel", result);
    view.SetSprite("PriceIcon", "");
    if (ending == Ending::GiverStays)
        ShowSkills();
}
