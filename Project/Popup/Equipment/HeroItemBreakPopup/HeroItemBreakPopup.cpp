#include "Project/Popup/Equipment/HeroItemBreakPopup/HeroItemBreakPopup.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/FlourishUI.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using enum Message;

namespace
{
std::string CountText(int count)
{
    constexpr int64_t MAX_RES_COUNT = 99'999;
    return StringUtil::GetCountString(MAX_RES_COUNT, count);
}
} // namespace

HeroItemBreakPopup& HeroItemBreakPopup::Show(const OwnedItem& first, std::vector<int64_t> gainedIDs)
{
    HeroItemBreakPopup& popup = *PopupMgr().ShowPopup<HeroItemBreakPopup>();
    static_cast<OwnedItem&>(popup) = first;
    popup.m_ItemGainedList = std::move(gainedIDs);
    return popup;
}

void HeroItemBreakPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.SetText("TitleLabel", LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroItemBreakPopup));
    view.Get<PopupCommonItemProfileUI>("Item")->SetOwned(m_TerritoryHeroItemData);
    view.Show("Pile", m_ItemGainedList.size() > 1);
    view.SetText("NameLabel", Sentence(ItemBreakMessage, ItemBreak2Message));
    view.OnTap("OK", HANDLER(OnOKBtnClick));
    view.OnTap("Cancel", HANDLER(ClosePopup));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(OnHeroesRead));
    SetExpectedItemUI();
    ScalablePopupBase::InitScripts();
}

std::string HeroItemBreakPopup::Sentence(Message ofOne, Message ofSeveral) const
{
    const int others = int(m_ItemGainedList.size()) - 1;
    return Words(others > 0 ? ofSeveral : ofOne, m_HeroItemData->Name(), others);
}

void HeroItemBreakPopup::SetExpectedItemUI()
{
    const ManageInfoData& tuning = Tuning();
    std::map<Essence, std::pair<int, int>> ranges;
    for (const int64_t gainedID : m_ItemGainedList)
    {
        const Ptr<ItemGainedData> record = CurrTerritory()->GetItemGainedData(gainedID);
        if (!record || !record->m_HeroItemData)
            continue;
        const HeroItemData& item = *record->m_HeroItemData;
        m_IsIncludeRareItem |= item.m_ItemGrade >= GLEnum::ItemGrade::Unique;
        const auto step = DM::Inst().GetItemEnchantData(record->m_EnchantValue, item.m_ItemGrade);
        if (!step)
            continue;
        const Essence essence = item.ItemEnchantResourceType();
        const float rate = essence == Essence::Diamond ? tuning.m_ItemEnchantReqDiaRate : 1;
        const float share = tuning.m_ItemBreakReturnRate * std::floor(float(step->m_ReqEssence) * rate);
        ranges[essence].first += int(share * tuning.m_ItemBreakReturnRateMin);
        ranges[essence].second += int(share * tuning.m_ItemBreakReturnRateMax);
    }

    std::map<Essence, std::string> texts;
    for (const auto& [essence, range] : ranges)
        if (essence != Essence::None && range != std::pair(0, 0))
            texts[essence] = Words(ItemBreakResFormat, StringUtil::GetHeroItemResourceString(essence),
                                   CountText(range.first), CountText(range.second));
    ShowMaterials(texts, ItemBreakNoResMessage);
}

void HeroItemBreakPopup::ShowMaterials(const std::map<Essence, std::string>& texts, Message ifNone)
{
    const View view = m_PopupPanelObj;
    view.SetText("NoneLabel", texts.empty() ? DisplayText(ifNone) : "");
    const auto fill = [&](View row, size_t index)
    {
        const auto& [essence, text] = *std::next(texts.begin(), long(index));
        row.SetSprite("", SNConst::GetItemEnchantIconSpriteName(essence));
        row.SetText("Label", text);
    };
    view.Repeat("Material", texts.size(), {280, -40}, fill, 2);
}

// After a lost reply, the heroes' new data shows whether the items have been broken down.
void HeroItemBreakPopup::OnHeroesRead()
{
    if (m_CloseParent)
        return;
    FindAgain();
    if (!m_TerritoryHeroItemData)
        CloseAsDone();
}

void HeroItemBreakPopup::OnOKBtnClick()
{
    if (m_CloseParent)
        return ClosePopup();
    const auto askAgain = [this]
    { ConfirmIf(m_IsIncludeRareItem, ItemBreakTitle, ItemBreakConfirmHighGradeMessage, HANDLER(Break)); };
    Confirm(ItemBreakTitle, ItemBreakConfirmMessage, {this, askAgain});
}

void HeroItemBreakPopup::Break()
{
    using Result = HeroItemBreakCBData;
    const auto onBroken = [this](const Result& result)
    {
        m_CloseParent = true;
        StartRoutine(this, ShowEffect(result.TakenResDict));
    };
    const Handler<> close = HANDLER(CloseAsDone);
    HttpNetMgr().HeroItemBreak(
        HiredID(), int(m_TerritoryHeroItemData->m_ItemStoreType), m_ItemGainedList,
        Reply(&Result::BreakResCode)
            .Then({this, onBroken})
            .Alert(Result::BREAK_FAIL_LORD, ItemBreakTitle, ItemBreakFailLord, close)
            .Alert(Result::BREAK_FAIL_INVALIDHERO, ItemBreakTitle, ItemBreakFailInvalidHero, close)
            .Alert(Result::BREAK_FAIL_INVALIDITEM, ItemBreakTitle, ItemBreakFailInvalidItem, close)
            .Alert(Result::BREAK_FAIL_ONLYEQUIPITEM, ItemBreakTitle, ItemBreakFailNotEquipItem, close)
            .Otherwise({this, [close] { GL::Inst().ShowNoResCodeAlertPopup(OnYes(close)); }})
            .Behind(Cover::Quiet));
}

void HeroItemBreakPopup::CloseAsDone()
{
    m_CloseParent = true;
    ClosePopup();
}

Routine HeroItemBreakPopup::ShowEffect(OrderedMap<Essence, int> taken)
{
    const View view = m_PopupPanelObj;
    view.Show("Cancel", false);
    view["OK"]->SetX(0);
    view.Get<FlourishUI>("EffectUI")->Play(Flourish::Smoke);
    AddTween<TweenScale>(view["ProfileUI"], Vec2{1, 1}, {}, {.duration = 0.4f, .delay = 0.1f});
    co_await Seconds(0.6f);

    // The text "... has been broken down" replaces the text "... will be broken down".
    const TweenTiming change{.duration = 0.4f};
    const Ref<SceneObject> before = view["NameLabel"], after = view["ResultLabel"];
    AddTween<TweenPosition>(before, std::nullopt, before->Position() + Vec2{0, 25}, change);
    AddTween<TweenAlpha>(before, 1.f, 0.f, change, {this, [before] { before->SetActive(false); }});
    view.SetText("ResultLabel", taken.IsEmpty()
                                    ? Sentence(ItemBreakCompleteNoResMessage, ItemBreakCompleteNoRes2Message)
                                    : Sentence(ItemBreakCompleteMessage, ItemBreakComplete2Message));
    AddTween<TweenPosition>(after, after->Position() - Vec2{0, 25}, after->Position(), change);
    AddTween<TweenAlpha>(after, 0.f, 1.f, change);

    std::map<Essence, std::string> texts;
    for (const auto& [essence, count] : taken)
        texts[essence] =
            Words(ItemBreakResResultFormat, StringUtil::GetHeroItemResourceString(essence), CountText(count));
    ShowMaterials(texts, ItemBreakNoResResult);
    view.SetText("InfoLabel", ItemBreakResultMessage);
    view.SetText("MessageLabel", ItemBreakEndMessage);
}

void HeroItemBreakPopup::DestroyPopup()
{
    if (m_CloseParent)
        Report(ClosePopupCallBack);
    ScalablePopupBase::DestroyPopup();
}
