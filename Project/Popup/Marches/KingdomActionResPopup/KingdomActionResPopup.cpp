#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResInputUI.h"

#include <cmath>
#include <numeric>

using Load = KingdomActionResPopup::Load;

namespace
{
struct Cargo
{
    const char* row;
    Stock stock;
    double KingdomActionReqData::*count;
};

constexpr Cargo CARGO[] = {{"GoldInputUI", Stock::Gold, &KingdomActionReqData::m_GoldCount},
                           {"FoodInputUI", Stock::Food, &KingdomActionReqData::m_FoodCount},
                           {"WoodInputUI", Stock::Wood, &KingdomActionReqData::m_WoodCount},
                           {"IronInputUI", Stock::Iron, &KingdomActionReqData::m_IronCount}};
} // namespace

// ---- Limiting the resources to the carrying capacity

Load KingdomActionResPopup::Reduced(Load load, std::optional<size_t> changed, int64_t capacity)
{
    int64_t excess = std::reduce(load.begin(), load.end()) - capacity;
    std::vector<int64_t*> others;
    for (size_t i = 0; i < load.size(); ++i)
        if (i != changed)
            others.push_back(&load[i]);
    std::ranges::stable_sort(others, std::greater(), [](const int64_t* count) { return *count; });

    // Reduce the largest count to the second largest, then both of them to the third, and so on, until the load fits.
    const int64_t last = std::ssize(others);
    for (int64_t level = 1; level <= last && excess > 0; ++level)
    {
        const int64_t taken = std::min(excess, level * (*others[0] - (level < last ? *others[size_t(level)] : 0)));
        for (int64_t i = 0; i < level; ++i)
            *others[size_t(i)] -= taken / level + (i < taken % level);
        excess -= taken;
    }
    return load;
}

Load KingdomActionResPopup::Shared(const Load& stocks, int64_t capacity)
{
    Load ascending = stocks;
    std::ranges::sort(ascending);
    int64_t share = 0;
    for (int64_t left = std::ssize(stocks); const int64_t stock : ascending)
    {
        share = capacity / left--;
        if (stock >= share)
            break;
        capacity -= stock;
    }
    Load load = stocks;
    for (int64_t& count : load)
        count = std::min(count, share);
    return load;
}

// ---- Choosing the resources to carry

void KingdomActionResPopup::InitScripts()
{
    const View view = Contents();
    for (size_t i = 0; i < m_InputUIList.size(); ++i)
        m_InputUIList[i] = view[CARGO[i].row]->Add<KingdomActionResInputUI>(
            [&](KingdomActionResInputUI& row) {
                row.m_CountChangedCallBack = {this, [this, i] { Show(Reduced(Chosen(), i, m_Capacity), i); }};
            });
    TakeLimits();
    for (size_t i = 0; i < m_InputUIList.size(); ++i)
        m_InputUIList[i]->SetCount(int64_t(std::ceil((*m_ActionReqData).*CARGO[i].count)));
    // The load may have been chosen for an army that could carry more.
    Show(Reduced(Chosen(), {}, m_Capacity));
    // MarchSetupPopup also listens to these events, and updates the march before `TakeLimits` reads it.
    const TerritoryData& holding = *m_ActionReqData->StartTerritory();
    for (const Event<>* change :
         {&holding.HeroCorpsDataUpdateCallBack, &holding.HeroDataUpdatedCallBack, &holding.ArmUnitCountUpdatedCallBack})
        change->Add(HANDLER(TakeLimits));
    view.On(ButtonTrigger::OnClick, "ResMaxBtn", {this, [this] { Show(Shared(Stocks(), m_Capacity)); }});
    view.OnTap("Cancel", HANDLER(ClosePopup));
    view.OnTap("OK", HANDLER(OnOKClick));
    MiniFramePopupBase::InitScripts();
}

void KingdomActionResPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::KingdomActionResPopup);
}

void KingdomActionResPopup::TakeLimits()
{
    const Load stocks = Stocks();
    const int64_t ownFood = m_ActionReqData->ActionReqFood();
    m_Capacity = std::max<int64_t>(m_ActionReqData->GetCorpsConvoyPoint() - ownFood, 0);
    for (size_t i = 0; i < m_InputUIList.size(); ++i)
    {
        const int64_t spare = stocks[i] - (CARGO[i].stock == Stock::Food ? ownFood : 0);
        m_InputUIList[i]->SetCountMax(std::clamp<int64_t>(spare, 0, m_Capacity));
    }
    Show(Reduced(Chosen(), {}, m_Capacity));
}

Load KingdomActionResPopup::Stocks() const
{
    Load stocks;
    std::ranges::transform(CARGO, stocks.begin(),
                           [&](const Cargo& cargo) { return m_ActionReqData->StartTerritory()->UICount(cargo.stock); });
    return stocks;
}

Load KingdomActionResPopup::Chosen() const
{
    Load load;
    std::ranges::transform(m_InputUIList, load.begin(), [](const auto& row) { return row->Count(); });
    return load;
}

void KingdomActionResPopup::Show(const Load& load, std::optional<size_t> except)
{
    for (size_t i = 0; i < load.size(); ++i)
        if (i != except)
            m_InputUIList[i]->SetCount(load[i]);
}

void KingdomActionResPopup::OnOKClick()
{
    for (size_t i = 0; i < m_InputUIList.size(); ++i)
        (*m_ActionReqData).*CARGO[i].count = double(m_InputUIList[i]->Count());
    ClosePopup();
}
