#include "Project/Popup/Growth/HeroAttrTransPopup/HeroAttrTransPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Growth/GrowthViews.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace GrowthViews;
using enum Message;
using StringUtil::GetCountString;

namespace
{
constexpr int64_t COUNT_MAX = 99'999;
constexpr float EFFECT_DURATION = 1;

void Refuse(Message message)
{
    GL::Inst().ShowAlertPopup(HeroAttrTransFailTitle, message);
}

std::vector<int> OpenSlots(const Hero& hero)
{
    std::vector<int> slots;
    for (int slotID = SKILL_SLOT_COUNT; slotID < SKILL_SLOT_COUNT + PROPERTY_SLOT_COUNT; ++slotID)
        if (PropertyIn(hero, slotID))
            slots.push_back(slotID);
    return slots;
}

// The requests that prepare and carry out a transfer share these refusals.
template <class Result>
void AddRefusals(Reply<Result>& reply, const Handler<>& afterwards = {})
{
    const std::pair<typename Result::Code, Message> refusals[] = {
        {Result::TRANS_FAIL_LORD, HeroAttrTransFailLord},
        {Result::TRANS_FAIL_TERRITORY, HeroAttrTransFailTerritory},
        {Result::TRANS_FAIL_INVALIDHERO, HeroAttrTransFailInvalidHero},
        {Result::TRANS_FAIL_LOCKHERO, HeroAttrTransFailLockHero},
        {Result::TRANS_FAIL_NOTUNIQUE, HeroAttrTransFailNoUnique},
        {Result::TRANS_FAIL_INVALIDSLOT, HeroAttrTransFailInvalidSlot},
        {Result::TRANS_FAIL_SKILLTRANSTYPE, HeroAttrTransFailSkillTransType}};
    for (const auto& [code, message] : refusals)
        reply.Alert(code, HeroAttrTransFailTitle, message, afterwards);
}

class HeroAttrTransItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    Handler<Hero> m_SelectTransHeroDataCallBack;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("SelectBtn", {this, [this] { m_SelectTransHeroDataCallBack(m_Data); }});
        View(Node()).OnTap("UnableBtn", {this, [] { Refuse(HeroAttrTransUnable); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        ShowHeroRow(view, m_Data);
        ShowExperience(view.At("ExpBar"), *m_Data);
        view.Repeat("Property", PROPERTY_SLOT_COUNT, {50, 0},
                    [this](View icon, size_t index)
                    {
                        const int slotID = SKILL_SLOT_COUNT + int(index);
                        ShowProperty(icon, PropertyIn(m_Data, slotID), slotID);
                    });
        const int shown = int(OpenSlots(m_Data).size());
        view.SetText("CountLabel", Format("{0} / {1}", shown, m_Data->GetLearnedPropertyDataCount(true)));
        view.Show("SelectBtn", shown > 0);
        view.Show("UnableBtn", shown == 0);
        view.Show("LockSprite", m_Data->m_IsDeleteLock);
    }
};

void OpenPending(const HeroNews::AttrTransmission& pending)
{
    static_cast<HeroTransmission&>(*PopupMgr().EnqueuePopup<HeroAttrTransPopup>()) = {
        pending.transHero, pending.targetHero, pending.transSlotID, pending.targetSlotID};
}

const AtLaunch LISTEN([] { HeroNews::Inst().AttrTransPending.Add(OpenPending); });
} // namespace

// ---- Opening and closing the popup

HeroAttrTransPopup::HeroAttrTransPopup() : m_Scene(SceneMgr().CurrScene()) {}

void HeroAttrTransPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("ContentsUI/TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::HeroAttrTransPopup, 0));
    view.OnTap("TransBtn", HANDLER(OnTransBtnClick));
    view.OnTap("BackBtn", {this, [this] { SetContentsType(Step::SelectHero); }});
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    view.OnTap("Cancel", HANDLER(CancelTransmision));
    m_List = PlainListUI::On(view["SelectHeroUI"], NoInfoConsumableHeroMessage);
    m_List->m_KeepsPlaces = true;
    MiniFramePopupBase::InitScripts();
}

void HeroAttrTransPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroAttrTransPopup));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(ShowNewStats));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(OnHeroesRead));
    CurrTerritory()->HeroStatResetCallBack.Add(HANDLER(ShowNewStats));
    SetContentsType(m_TransSlotID < 0 || m_TargetSlotID < 0 ? Step::SelectHero : Step::TransProperty);
}

void HeroAttrTransPopup::UpdatePopup()
{
    if (m_Scene != SceneMgr().CurrScene() && !IsPopupClosed())
        Dismiss();
    MiniFramePopupBase::UpdatePopup();
}

void HeroAttrTransPopup::HidePopup()
{
    m_CurrectContentsType == Step::TransProperty ? CancelTransmision() : ClosePopupWithDirect();
}

// ---- Showing a step of the transfer

void HeroAttrTransPopup::SetContentsType(Step step)
{
    const View view = m_PopupPanelObj;
    m_CurrectContentsType = step;
    m_Loss.Stop();
    // The tip is about choosing a property, which is over by the last step.
    view.Show("ContentsUI/TipLabel", step != Step::TransProperty);
    view.Show("SelectHeroUI", step == Step::SelectHero);
    view.Show("Columns", step != Step::SelectHero);
    view.Show("SelectPropertyUI", step == Step::SelectProperty);
    view.Show("TransPropertyUI", step == Step::TransProperty);
    m_List->Clear();
    if (step == Step::SelectHero)
        return ShowCandidates();

    if (step == Step::SelectProperty)
        m_TransSlotID = m_TargetSlotID = -1;
    ShowColumn(false);
    ShowColumn(true);
    if (step == Step::SelectProperty)
        ShowTicks();
}

// Called when heroes have changed. The step `SelectProperty` isn't redrawn: it shows no stats, and its lists would jump
// back to their tops.
void HeroAttrTransPopup::ShowNewStats()
{
    if (m_CurrectContentsType == Step::SelectHero)
        ShowCandidates();
    if (m_CurrectContentsType != Step::TransProperty)
        return;
    ShowColumn(false);
    ShowColumn(true);
}

// ---- Choosing the hero who gives the property

void HeroAttrTransPopup::ShowCandidates()
{
    m_List->Show<HeroAttrTransItemUI>(
        "HeroItemUI", CurrTerritory()->GetConsumableHeroDataList(m_TargetHeroData ? m_TargetHeroData->m_HiredID : -1),
        [this](HeroAttrTransItemUI& row) { row.m_SelectTransHeroDataCallBack = HANDLER(SelectTransHeroData); });
}

void HeroAttrTransPopup::SelectTransHeroData(const Hero& hero)
{
    if (hero->m_IsDeleteLock)
        return Refuse(HeroAttrTransFailLockHero);
    if (CurrTerritory()->IsHeroCorpsData(hero->m_HiredID))
        return Refuse(CantselectHeroInCorps);
    m_TransHeroData = hero;
    SetContentsType(Step::SelectProperty);
}

// ---- Choosing the property slots

View HeroAttrTransPopup::Column(bool isTarget) const
{
    return View(m_PopupPanelObj).At("Columns").At(isTarget ? "TargetHeroUI" : "TransHeroUI");
}

// Lists all properties of the hero, so that the player can choose one. Once the server has prepared the transfer, lists
// only the property that takes part in the transfer.
void HeroAttrTransPopup::ShowColumn(bool isTarget)
{
    const View column = Column(isTarget);
    const Hero& hero = isTarget ? m_TargetHeroData : m_TransHeroData;
    column.Show("", bool(hero));
    if (!hero)
        return;
    const bool isFixed = m_CurrectContentsType == Step::TransProperty;
    ShowHeroRow(column, hero);
    ShowExperience(column.At("ExpBar"), *hero, COUNT_MAX);
    column.SetText("AttackLabel", isFixed ? Titled(Caption::HeroAtk, hero->AttackPoint(), COUNT_MAX) : "");
    column.SetText("ArmorLabel", isFixed ? Titled(Caption::HeroArmor, hero->ArmorPoint(), COUNT_MAX) : "");
    column.SetText("InfoLabel", "");

    std::vector<int> slots = OpenSlots(hero);
    if (isFixed)
        std::erase_if(slots, [&](int slotID) { return slotID != (isTarget ? m_TargetSlotID : m_TransSlotID); });
    column.Repeat("Property", slots.size(), {},
                  [&](View row, size_t index)
                  {
                      const int slotID = slots[index];
                      const Ptr<HeroSkillData> property = PropertyIn(hero, slotID);
                      ShowProperty(row.At("IconSprite"), property, slotID);
                      row.SetText("TitleLabel", property->Name());
                      row.SetText("ContentsLabel", property->Description());
                      row.OnTap("CheckBox", {this, [this, isTarget, slotID] { Tick(isTarget, slotID); }});
                  });
    column.Get<StackUI>("Properties")->Arrange();
    column.Get<ScrollView>("ItemPanel")->ResetPosition();
}

void HeroAttrTransPopup::Tick(bool isTarget, int slotID)
{
    int& ticked = isTarget ? m_TargetSlotID : m_TransSlotID;
    ticked = ticked == slotID ? -1 : slotID;
    ShowTicks();
}

// Whether the player can't choose this slot, because the target would then have two properties of one kind, or get one
// that he has already.
bool HeroAttrTransPopup::IsLocked(bool isTarget, int slotID) const
{
    const Ptr<HeroSkillData> given = PropertyIn(m_TransHeroData, isTarget ? m_TransSlotID : slotID);
    if (!given || !m_TargetHeroData || slotID == (isTarget ? m_TargetSlotID : m_TransSlotID))
        return false;
    const int replacedSlotID = isTarget ? slotID : m_TargetSlotID;
    return m_TargetHeroData->HasLearnedPropertyData(given->m_SkillTransType, replacedSlotID, false) ||
           IsNoBetter(*given, PropertyIn(m_TargetHeroData, replacedSlotID));
}

GLEnum::HeroAttrTransType HeroAttrTransPopup::TransType() const
{
    return GLEnum::HeroAttrTransType((m_TransSlotID >= 0) + (m_TargetSlotID >= 0));
}

void HeroAttrTransPopup::ShowTicks()
{
    for (const bool isTarget : {false, true})
        for (int index = 0; const int slotID : OpenSlots(isTarget ? m_TargetHeroData : m_TransHeroData))
        {
            const View row = Column(isTarget).At(Format("Property{0}", index++));
            row.Show("CheckBox", !IsLocked(isTarget, slotID));
            row.Show("LockSprite", IsLocked(isTarget, slotID));
            row.Show("Tick", slotID == (isTarget ? m_TargetSlotID : m_TransSlotID));
        }

    const bool hasSource = m_TransSlotID >= 0, hasTarget = m_TargetSlotID >= 0;
    Column(false).SetText("InfoLabel", hasSource ? HeroAttrTransSelect : HeroAttrTransRandom);
    Column(true).SetText("InfoLabel", hasTarget ? HeroAttrTargetSelect : HeroAttrTargetRandom);
    const View view = View(m_PopupPanelObj).At("SelectPropertyUI");
    view.SetText("SummaryLabel", hasSource ? (hasTarget ? HeroAttrSelectSelect : HeroAttrSelectRandom)
                                           : (hasTarget ? HeroAttrRandomSelect : HeroAttrRandomRandom));
    view.SetText("PriceLabel", GetCountString(COUNT_MAX, Tuning().GetAttributeTransDiaCount(TransType())));
}

void HeroAttrTransPopup::OnTransBtnClick()
{
    const int price = Tuning().GetAttributeTransDiaCount(TransType());
    if (OpenSlots(m_TransHeroData).empty())
        return Refuse(HeroAttrTransUnable);
    if (!CheckDiamonds(price))
        return;
    if (m_TransHeroData->IsNPCorUniqueHero())
        return Refuse(HeroAttrTransFailInvalidHero);
    if (m_TransHeroData->m_IsDeleteLock)
        return Refuse(HeroAttrTransFailLockHero);
    if (!m_TargetHeroData || !m_TargetHeroData->IsUniqueHero())
        return Refuse(HeroAttrTransFailNoUnique);

    constexpr auto DIAMOND = GLEnum::GuildResourceType::Diamond;
    GL::Inst().ShowResourceReqConfirmPopup(
        HeroAttrTransConfirmTitle,
        Words(HeroAttrTransConfirm, StringUtil::GuildResourceGetCountString(DIAMOND, COUNT_MAX, price)),
        SpriteMessageData(SNConst::GetGuildResourceIconSpriteName(DIAMOND), 0.5f, ""), OnYes(HANDLER(Prepare)));
}

void HeroAttrTransPopup::Prepare()
{
    using Result = HeroAttributeTransInfoCBData;
    const auto onFixed = [this](const Result& result)
    {
        m_TargetSlotID = result.TargetSlotID;
        m_TransSlotID = result.TransSlotID;
        SetContentsType(Step::TransProperty);
    };
    Reply reply(&Result::InfoResCode);
    reply.Then({this, onFixed})
        .Alert(Result::TRANS_FAIL_ALREADY, HeroAttrTransFailTitle, HeroAttrTransFailAlearyProperty)
        .Alert(Result::TRANS_FAIL_DIACOUNT, HeroAttrTransFailTitle, HeroAttrTransFailLackDia);
    AddRefusals(reply);
    HttpNetMgr().HeroAttributeTransInfo(m_TargetHeroData->m_HiredID, m_TargetSlotID, m_TransHeroData->m_HiredID,
                                        m_TransSlotID, TransType(), reply);
}

// ---- Updating the popup when heroes have changed

// Called when the heroes of the holding have changed. If the hero who gives the property has left, or if the server has
// already prepared a transfer, shows another step or closes the popup.
void HeroAttrTransPopup::OnHeroesRead()
{
    const TerritoryData& holding = *CurrTerritory();
    const bool hasLeft = m_TransHeroData && HasLeft(m_TransHeroData);
    if (m_CurrectContentsType == Step::SelectProperty && hasLeft)
        return SetContentsType(Step::SelectHero);
    // While the popup `m_Action` is open, this popup stays open too.
    const bool isOnShow = m_Action && !m_Action->IsPopupClosed();
    if (m_CurrectContentsType == Step::TransProperty && !isOnShow && hasLeft)
        return ClosePopupWithDirect();
    if (m_CurrectContentsType != Step::SelectProperty || holding.m_AttrTransSlotID < 0)
        return;
    static_cast<HeroTransmission&>(*this) = {holding.GetHeroData(holding.m_AttrTransHiredID),
                                             holding.GetHeroData(holding.m_AttrTargetHiredID),
                                             holding.m_AttrTransSlotID, holding.m_AttrTargetSlotID};
    SetContentsType(Step::TransProperty);
}

// ---- Confirming and cancelling the transfer

void HeroAttrTransPopup::OnOKBtnClick()
{
    if (!m_TransHeroData || !m_TargetHeroData)
        return Refuse(HeroAttrTransFailTerritory);
    HeroAttrTransActionPopup& action = *PopupMgr().ShowPopup<HeroAttrTransActionPopup>();
    static_cast<HeroTransmission&>(action) = *this;
    action.m_CloseAction = HANDLER(ClosePopupWithDirect);
    m_Action = &action;
}

void HeroAttrTransPopup::CancelTransmision()
{
    const auto cancel = [this]
    {
        using Result = HeroAttributeTransCancelCBData;
        const Handler<> close = HANDLER(ClosePopupWithDirect);
        HttpNetMgr().HeroAttributeTransCancel(
            Reply(&Result::CancelResCode)
                .Then({this, [this](const Result& result) { OnCancelled(result.LostExpPoint); }})
                .Alert(Result::CANCEL_FAIL_INVALIDPROPERTY, HeroAttrTransFailTitle, HeroAttrTransFailInvalidProperty,
                       close)
                .Alert(Result::CANCEL_FAIL_LORD, HeroAttrTransFailTitle, HeroAttrTransFailLord, close)
                .Alert(Result::CANCEL_FAIL_TERRITORY, HeroAttrTransFailTitle, HeroAttrTransFailTerritory, close));
    };
    Confirm(HeroAttrTransCancelTitle, Words(HeroAttrTransCancel, PercentText(Tuning().m_HeroAttrTransExpPointRedRate)),
            {this, cancel});
}

void HeroAttrTransPopup::OnCancelled(int64_t loss)
{
    if (!m_TransHeroData)
        return SetContentsType(Step::SelectHero);
    SetContentsType(Step::SelectProperty);
    m_Loss = StartRoutine(this, ShowLoss(m_TransHeroData->m_Level, m_TransHeroData->m_ExpPoint, loss));
}

// Animates the loss of experience, down to the given level and experience.
Routine HeroAttrTransPopup::ShowLoss(int level, int64_t expPoint, int64_t loss)
{
    const View bar = Column(false).At("ExpBar"), portrait = Column(false).At("Portrait");
    for (float left = EFFECT_DURATION; left > 0; left -= App().Time().Delta())
    {
        ShowGrowth(bar, portrait,
                   m_TransHeroData->NextInfoAppendExp(level, expPoint, int64_t(float(loss) * left / EFFECT_DURATION)),
                   COUNT_MAX);
        co_await NextFrame();
    }
    ShowGrowth(bar, portrait, m_TransHeroData->NextInfoAppendExp(level, expPoint, 0), COUNT_MAX);
}

// ---- Carrying out the transfer

void HeroAttrTransActionPopup::ResetUIData()
{
    CardTransferPopupBase::ResetUIData();
    const Ptr<HeroSkillData> given = PropertyIn(m_TransHeroData, m_TransSlotID);
    const Ptr<HeroSkillData> replaced = PropertyIn(m_TargetHeroData, m_TargetSlotID);
    const View view = Contents();
    ShowProperty(view.At("TransSkill"), given, m_TransSlotID);
    ShowProperty(view.At("TargetSkill"), replaced, m_TargetSlotID);
    view.SetText("MainLabel", Words(HeroAttrTransProcessConfirm, StringUtil::NameOrNothing(replaced),
                                    StringUtil::NameOrNothing(given)));
}

void HeroAttrTransActionPopup::OnOKBtnClick()
{
    if (CheckUnlocked(m_TransHeroData))
        ConfirmLossOfItems(m_TransHeroData->HaveItem(), HANDLER(CallHeroAttrTrans));
}

void HeroAttrTransActionPopup::CallHeroAttrTrans()
{
    using Result = HeroAttributeTransmissionCBData;
    const Handler<> close = HANDLER(ClosePopup);
    Reply reply(&Result::TransResCode);
    reply.Then({this, [this] { ShowEffect(Ending::GiverLeaves); }})
        .Alert(Result::TRANS_FAIL_INVALIDPROPERTY, HeroAttrTransFailTitle, HeroAttrTransFailInvalidProperty, close)
        .Failed(close);
    AddRefusals(reply, close);
    HttpNetMgr().HeroAttributeTransmission(m_TargetHeroData->m_HiredID, m_TargetSlotID, m_TransHeroData->m_HiredID,
                                           m_TransSlotID, reply);
}

void HeroAttrTransActionPopup::OnEnding(Ending)
{
    Contents().SetText("MainLabel", HeroAttrTransProcessComplete);
}
