#include "Project/Popup/Equipment/HeroItemEnchantPopup/HeroItemEnchantPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Effect/CommonRewardEffect.h"
#include "Project/Popup/Common/CostRowUI.h"
#include "Project/Popup/Common/FlourishUI.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Equipment/ItemActions.h"
#include "Project/Popup/Screen.h"

#include <cmath>

using enum Message;
using Essence = GLEnum::ItemEnchantResourceType;

namespace
{
constexpr int64_t MAX_RES_COUNT = 999'999'999;
constexpr float DURATION = 0.5f, ITEM_DELAY = 0.2f, REDRAW_DELAY = 0.3f;

// Converts to the value of the same name in another enumeration.
template <class Kind>
Kind As(Essence essence)
{
    return ValueOf<Kind>(NameOf(essence)).value_or(Kind::None);
}

Costs CostsOf(const std::vector<std::pair<Essence, int>>& price)
{
    Costs costs;
    for (const auto& [essence, count] : price)
        costs.push_back(Cost::Of(As<GLEnum::ReqResourceType>(essence), count));
    return costs;
}
} // namespace

void HeroItemEnchantPopup::Show(const OwnedItem& item)
{
    static_cast<OwnedItem&>(*PopupMgr().ShowPopup<HeroItemEnchantPopup>()) = item;
}

void HeroItemEnchantPopup::InitScripts()
{
    const View view = m_PopupPanelObj;
    view.OnTap("NormalBtn", {this, [this] { EnchantConfirm(EnchantType::Normal); }});
    view.OnTap("SpecialBtn", {this, [this] { EnchantConfirm(EnchantType::Special); }});
    view.SetText("ContentsUI/TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::HeroItemEnchantPopup, 0));
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(OnHeroesRead));
    UpdateItemUIData();
    MiniFramePopupBase::InitScripts();
}

void HeroItemEnchantPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroItemEnchantPopup));
}

// ---- Prices and odds of enchanting

HeroItemEnchantPopup::Price HeroItemEnchantPopup::PriceOf(EnchantType type) const
{
    const int essence = m_ItemEnchantData->m_ReqEssence;
    const int extra = type == EnchantType::Special ? m_ItemEnchantData->m_PlusReqDiamond : 0;
    if (m_HeroItemData->m_ItemAttribute == GLEnum::ItemAttribute::NoAttribute)
        return {{Essence::Diamond, int(std::ceil(float(essence) * Tuning().m_ItemEnchantReqDiaRate)) + extra}};
    Price price = {{m_HeroItemData->ItemEnchantResourceType(), essence}};
    if (extra > 0)
        price.emplace_back(Essence::Diamond, extra);
    return price;
}

float HeroItemEnchantPopup::OddsOf(EnchantType type) const
{
    const float odds = m_ItemEnchantData->m_Probability + float(CurrTerritory()->GetHeroItemEnchantIncRate());
    return std::min(odds + (type == EnchantType::Special ? m_ItemEnchantData->m_PlusProbability : 0), 1.f);
}

bool HeroItemEnchantPopup::IsOffered(EnchantType type) const
{
    return m_ItemEnchantData && (type == EnchantType::Normal || OddsOf(EnchantType::Normal) < 1);
}

// ---- Showing item, resources and buttons

// Called when the heroes or their items have changed. The item may then have a new level and a new price.
void HeroItemEnchantPopup::OnHeroesRead()
{
    if (!m_Effect.IsRunning())
        UpdateItemUIData();
}

void HeroItemEnchantPopup::UpdateItemUIData()
{
    m_ItemEnchantData = DM::Inst().GetItemEnchantData(EnchantValue() + 1, m_HeroItemData->m_ItemGrade);
    SetItemData();
    SetResouceUIData();
    SetButtonUIData(EnchantType::Normal);
    SetButtonUIData(EnchantType::Special);
}

void HeroItemEnchantPopup::SetItemData()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonItemProfileUI>("Item")->SetOwned(m_TerritoryHeroItemData);
    view.SetText("NameLabel", EnchantedName());
    const int level = EnchantValue();
    view.Repeat("Effect", m_HeroItemData->m_EffectList.size(), {},
                [&](View row, size_t index)
                {
                    const HeroItemData::EffectData& effect = *m_HeroItemData->m_EffectList[index];
                    const std::string now = effect.EnchantDescription(level);
                    const bool grows = m_ItemEnchantData && effect.m_EffectValue != 0;
                    ItemActions::ShowEffectIcon(row, effect);
                    row.SetText("NowLabel",
                                m_ItemEnchantData && !grows ? Words(ItemBreakNextNotChangeFormat, now) : now);
                    row.SetText("NextLabel", Words(ItemBreakNextInfoFormat, effect.EnchantDescription(level + 1)));
                    row.Show("NextLabel", grows);
                });
    view.Get<StackUI>("Effects")->Arrange();
    view.Get<ScrollView>("ItemPanel")->KeepInBounds();
}

void HeroItemEnchantPopup::SetResouceUIData()
{
    View(m_PopupPanelObj)
        .Repeat("Stock", size_t(Essence::Count), {138, 0},
                [](View cell, size_t index)
                {
                    const int64_t count = CurrTerritory()->GetResCount(As<GLEnum::ReqResourceType>(Essence(index)));
                    cell.SetSprite("", SNConst::GetItemEnchantIconSpriteName(Essence(index)));
                    cell.SetText("CountLabel", StringUtil::GetCountString(MAX_RES_COUNT, count));
                });
}

void HeroItemEnchantPopup::SetButtonUIData(EnchantType type)
{
    const View button = View(m_PopupPanelObj).At(type == EnchantType::Normal ? "NormalBtn" : "SpecialBtn");
    button.Show("LockSprite", !IsOffered(type));
    button.SetText("OddsLabel",
                   Titled(Caption::ItemEnchantRate,
                          StringUtil::GetPercentString(m_ItemEnchantData ? OddsOf(type) : 0, 0, false, false)));
    if (m_ItemEnchantData)
        button.Get<CostRowUI>("Costs")->SetData(CostsOf(PriceOf(type)));
}

// ---- Enchanting the item

void HeroItemEnchantPopup::EnchantConfirm(EnchantType type)
{
    if (m_Effect.IsRunning() || !IsOffered(type))
        return;
    if (!CanPay(CostsOf(PriceOf(type))))
        return GL::Inst().ShowAlertPopup(ItemEnchantTitle, ItemEnchantFailLackRes);
    Confirm(ItemEnchantTitle, Words(ItemEnchantConfirmMessage, EnchantedName()),
            {this, [this, type] { Enchant(type); }});
}

void HeroItemEnchantPopup::Enchant(EnchantType type)
{
    View(m_PopupPanelObj).Get<FlourishUI>("EffectUI")->Clear();
    const auto show = [this, type, paid = PriceOf(type)](bool isSuccess)
    { return [=, this] { m_Effect = StartRoutine(this, ShowEffect(type, paid, isSuccess)); }; };

    using Result = HeroItemEnchantCBData;
    const Handler<> close = HANDLER(ClosePopup);
    HttpNetMgr().HeroItemEnchant(
        HiredID(), int(type), m_TerritoryHeroItemData->m_ItemGainedID,
        Reply(&Result::EnchantResCode)
            .Then({this, show(true)})
            .On(Result::ENCHANT_FAIL, {this, show(false)})
            .Alert(Result::ENCHANT_FAIL_LORD, ItemEnchantTitle, ItemEnchantFailLord, close)
            .Alert(Result::ENCHANT_FAIL_INVALIDHERO, ItemEnchantTitle, ItemEnchantFailInvalidHero, close)
            .Alert(Result::ENCHANT_FAIL_INVALIDITEM, ItemEnchantTitle, ItemEnchantFailInvalidItem, close)
            .Alert(Result::ENCHANT_FAIL_ONLYEQUIPITEM, ItemEnchantTitle, ItemEnchantFailNotEquipItem, close)
            .Alert(Result::ENCHANT_FAIL_LACKRES, ItemEnchantTitle, ItemEnchantFailLackRes, close)
            .Behind(Cover::Quiet));
}

// What was paid appears beside the item and flies into it. Then the item shows the result. The diamonds of a special
// enchant always appear on the right, even if nothing else was paid.
Routine HeroItemEnchantPopup::ShowEffect(EnchantType type, Price paid, bool isSuccess)
{
    const View view = m_PopupPanelObj;
    const Ref<SceneObject> item = view["Item"];
    const Ref<FlourishUI> flourish = view.Get<FlourishUI>("EffectUI");
    RemoveTweens(item);
    const bool isMirrored = type == EnchantType::Special && paid.front().first == Essence::Diamond;
    view.Repeat("Token", paid.size(), {-2 * view["Token"]->Position().x, 0},
                [&](View token, size_t index)
                {
                    if (isMirrored)
                        token[""]->SetPosition(token[""]->Position() * Vec2{-1, 1});
                    token.SetSprite("", SNConst::GetItemEnchantIconSpriteName(paid[index].first));
                    token.SetText("CountLabel", StringUtil::GetCountString(MAX_RES_COUNT, paid[index].second));
                    const TweenTiming flight{.duration = DURATION, .delay = DURATION};
                    AddTween<TweenRotation>(token[""], Vec3{}, {0, 450, 0}, flight);
                    AddTween<TweenPosition>(token[""], std::nullopt, {}, flight);
                });
    co_await Seconds(DURATION);

    SetResouceUIData();
    for (float delay = 0; const auto& [essence, count] : paid)
    {
        const Vec2 stock = view["Stock" + std::to_string(int(essence))]->WorldPosition();
        FlyReward({As<GLEnum::QuestRewardType>(essence), -count}, stock + Vec2{0, 25}, 50, {0.7f, 0.7f}, DURATION,
                  std::exchange(delay, ITEM_DELAY));
    }
    flourish->Play(Flourish::ElectricityBall);
    AddTween<TweenRotation>(item, Vec3{0, 360, 0}, {}, {.duration = ITEM_DELAY + DURATION});
    co_await Seconds(DURATION);

    view.Repeat("Token", 0, {}, {});
    flourish->ShowOutcome(isSuccess, DURATION);
    if (isSuccess)
    {
        const Vec2 swollen{1.2f, 1.2f};
        AddTween<TweenScale>(item, Vec2{1, 1}, swollen, {DURATION / 4, ITEM_DELAY, Ease::In});
        AddTween<TweenScale>(item, swollen, {1, 1}, {DURATION * 3 / 4, ITEM_DELAY + DURATION / 4, Ease::Out});
    }
    co_await Seconds(REDRAW_DELAY);
    UpdateItemUIData();
}
