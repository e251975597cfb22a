#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransPopup.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/HeroSkillTransActionPopup.h"
#include "Project/Popup/Growth/HeroSkillTransPopup/SkillComparison.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;
using GLEnum::SkillTransPayType;

void HeroSkillTransPopup::InitScripts()
{
    const View base = View(m_PopupPanelObj).At("BaseUI"), advance = View(m_PopupPanelObj).At("AdvanceUI");
    base.On(ButtonTrigger::OnClick, "OK", HANDLER(OnOKBtnClick));
    base.OnTap("Cancel", HANDLER(ClosePopup));
    advance.OnTap("Gold", {this, [this] { ShowHeroSkillActionPopup(SkillTransPayType::Gold); }});
    advance.OnTap("Diamond", {this, [this] { ShowHeroSkillActionPopup(SkillTransPayType::Diamond); }});
    advance.OnTap("Cancel", HANDLER(ShowBasePanel));
    CurrTerritory()->HeroCountUpdatedCallBack.Add(HANDLER(OnRosterChanged));
    ShowBasePanel();
    MiniFramePopupBase::InitScripts();
}

void HeroSkillTransPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroSkillTransPopup));
}

// Closes this popup if one of the two heroes is gone. But while the popup `m_Action` is open, `m_Action` closes both
// popups.
void HeroSkillTransPopup::OnRosterChanged()
{
    if (!m_Action && (HasLeft(m_TransHeroData) || HasLeft(m_TargetHeroData)))
        ClosePopup();
}

// ---- Choosing the skill slots

void HeroSkillTransPopup::ShowBasePanel()
{
    const View view = m_PopupPanelObj;
    view.Show("AdvanceUI", false);
    view.Show("BaseUI", true);
    ShowPicker(view.At("TransHeroUI"), m_TransHeroData, m_TransSlotID, HeroSkillTransSelectMessage);
    ShowPicker(view.At("TargetHeroUI"), m_TargetHeroData, m_TargetSlotID, HeroSkillTargetSelectMessage);
}

void HeroSkillTransPopup::ShowPicker(View column, const Hero& hero, int& slotID, Message prompt)
{
    const auto pick = [column, hero, &slotID](int picked)
    {
        PlayButtonSound();
        slotID = picked;
        column.SetText("SkillLabel", SkillIn(hero, picked)->Name());
        column.SetText("DescLabel", SkillIn(hero, picked)->Description());
        column["SlotSelected"]->SetWorldPosition(column[Format("Slot{0:00}", picked)]->WorldPosition());
        column.Show("SlotSelected", true);
    };
    slotID = -1;
    ShowPortrait(column, "Portrait", hero);
    ShowSkillSlots(column.At("Skills"), hero, {this, pick});
    column.Show("SlotSelected", false);
    column.SetText("SkillLabel", "");
    column.SetText("DescLabel", prompt);
}

void HeroSkillTransPopup::OnOKBtnClick()
{
    GL& gl = GL::Inst();
    const Ptr<HeroSkillData> given = SkillIn(m_TransHeroData, m_TransSlotID);
    const Ptr<HeroSkillData> replaced = SkillIn(m_TargetHeroData, m_TargetSlotID);
    if (!given || !replaced)
        return gl.ShowAlertPopup(HeroSkillSelectTitle,
                                 given ? HeroSkillTargetSelectMessage : HeroSkillTransSelectMessage);
    if (!IsRealSkill(given))
        return gl.ShowAlertPopup(HeroSkillInvalidEmptyTitle, HeroSkillInvalidEmptyMessage);
    if (m_TargetHeroData->HasLearnedSkillData(given->m_SkillTransType, m_TargetSlotID, false) ||
        IsNoBetter(*given, replaced))
        return gl.ShowAlertPopup(HeroSkillInvalidTransTypeTitle, HeroSkillInvalidTransTypeMessage);
    if (!HeroSkillTransActionPopup::PriceOf(*this))
        return TellInvalidTarget();

    const Ref<HeroSkillTransConfirmPopup> question = PopupMgr().ShowPopup<HeroSkillTransConfirmPopup>();
    question->m_SelectedSkillData = given;
    question->m_TargetSkillData = replaced;
    question->m_CloseAction = OnYes(HANDLER(ShowAdvancePanel));
}

// ---- Comparing the skills, and paying for the transfer

void HeroSkillTransPopup::ShowAdvancePanel()
{
    View(m_PopupPanelObj).Show("BaseUI", false);
    const View view = View(m_PopupPanelObj).At("AdvanceUI");
    view.Show("", true);
    const Ptr<HeroSkillData> given = SkillIn(m_TransHeroData, m_TransSlotID);
    ShowPortrait(view, "TransProfileUI", m_TransHeroData);
    ShowPortrait(view, "TargetProfileUI", m_TargetHeroData);
    ShowSkill(view.At("TransSkill"), given);
    ShowSkill(view.At("TargetSkill"), SkillIn(m_TargetHeroData, m_TargetSlotID));
    view.SetText("SkillLabel", given->Name());
    view.SetText("DescLabel", given->Description());
    ShowSkillComparison(view.At("Comparison"), *this);
    view.Get<ScrollView>("ItemPanel")->ResetPosition();

    const auto price = HeroSkillTransActionPopup::PriceOf(*this);
    for (const auto& [button, count, chance] :
         {std::tuple("Gold", price->m_GoldCount, Tuning().m_SkillTransSuccessProb),
          {"Diamond", price->m_DiamondCount, 1.f}})
    {
        view.At(button).SetText("PriceLabel", StringUtil::GetCountString(HeroSkillTransActionPopup::COUNT_MAX, count));
        view.At(button).SetText("ChanceLabel", Titled(Caption::HeroSkillTransSuccessProb, PercentText(chance)));
    }
    view.Show("Gold/LockSprite",
              m_TransHeroData->IsNPCorUniqueHero() || CurrTerritory()->IsHeroCorpsData(m_TransHeroData->m_HiredID));
}

void HeroSkillTransPopup::ShowHeroSkillActionPopup(SkillTransPayType payType)
{
    GL& gl = GL::Inst();
    const Hero& giver = m_TransHeroData;
    const auto price = HeroSkillTransActionPopup::PriceOf(*this);
    if (!CheckUnlocked(giver))
        return;
    if (payType == SkillTransPayType::Diamond)
    {
        if (!CheckDiamonds(price->m_DiamondCount))
            return;
    }
    else if (giver->IsNPCHero())
        return gl.ShowAlertPopup(CantUnhireDefaultHeroTitle, TradeSkillOnlyDiaHeroMessage);
    else if (giver->IsUniqueHero())
        return gl.ShowAlertPopup(CantUnhireUniqueHeroTitle, TradeSkillOnlyDiaUniqueHeroMessage);
    else if (CurrTerritory()->Count(Stock::Gold) < double(price->m_GoldCount))
        return gl.ShowAlertPopup(LackResourcesTitle, LackResourcesMessage);
    else if (CurrTerritory()->IsHeroCorpsData(giver->m_HiredID))
        return gl.ShowAlertPopup(CorpsHeroTitle, CorpsHeroSkillTransErrorMessage);

    HeroSkillTransActionPopup& action = *PopupMgr().ShowPopup<HeroSkillTransActionPopup>();
    static_cast<HeroTransmission&>(action) = *this;
    action.m_SelectedPaymentType = payType;
    action.m_CloseAction = HANDLER(ClosePopup);
    m_Action = &action;
}
