#include "Project/Popup/Army/ArmHealingPopup/ArmHealingPopup.h"

#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Army/ArmUnitData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/Tasks.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Army/CountChoiceUI.h"
#include "Project/Popup/Common/Portraits/SmallPortraits.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
// Stands in `m_Counts` until the player has chosen a number.
constexpr int64_t ALL = std::numeric_limits<int64_t>::max();

class ArmHealingItemUI : public RecyclerRow<ArmUnitData>
{
public:
    Ptr<TerritoryData> m_TerritoryData;
    std::map<int, int64_t>* m_Counts = nullptr;
    Handler<const Ptr<ArmUnitData>&, int64_t> m_OnHeal;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        m_Portrait = view.Get<PopupCommonArmUnitProfileUI>("Portrait");
        m_Portrait->m_ArmUnitDeleteType = GLEnum::ArmUnitDeleteType::InjuredUnit;
        m_Portrait->OpenProfileOnTap();
        m_Costs = view.Get<CostRowUI>("Costs");
        m_Count = view.Get<CountChoiceUI>("Count");
        m_Count->m_OnChange = {this, [this](int64_t count)
                               {
                                   (*m_Counts)[m_Data->m_UnitType] = count;
                                   m_Costs->SetData(CostsOf(HealingPrice(*m_Data), count));
                               }};
        view.OnTap("Heal", {this, [this] { m_OnHeal(m_Data, m_Count->Count()); }});
    }

    // Proposes how many units to heal: as many as the player has chosen before, or all wounded units if there is no
    // choice yet, but never more than the player can pay for.
    void SetUIData() override
    {
        m_Portrait->SetData(m_Data, m_TerritoryData->m_ArmUnitInjuredData);
        const int64_t injured = m_TerritoryData->GetArmUnitInjuredCount(m_Data->m_UnitType);
        int64_t payable = injured;
        for (const auto& [type, cost] : HealingPrice(*m_Data))
            payable = std::min(payable, m_TerritoryData->GetResCount(type) / cost);
        const int64_t chosen = m_Counts->try_emplace(m_Data->m_UnitType, ALL).first->second;
        m_Count->SetRange(0, injured, std::min(chosen, payable));
        // SetRange calls `m_OnChange`, which stores the proposed number as the player's choice. Restore the real
        // choice.
        (*m_Counts)[m_Data->m_UnitType] = chosen;
    }

    Ref<PopupCommonArmUnitProfileUI> m_Portrait;
    Ref<CostRowUI> m_Costs;
    Ref<CountChoiceUI> m_Count;
};

// Returns the part of the price that is paid in elements. Elements are rare, so the player must confirm this part.
GL::Lines SpecialCosts(const UnitPrice& price, int64_t count)
{
    GL::Lines lines;
    for (const auto& [type, cost] : price)
        if (type >= GLEnum::ReqResourceType::Water)
            lines.emplace_back(SNConst::GetResourceIconSpriteName(type), 0.5f,
                               StringUtil::GetCountString(cost * count));
    return lines;
}

void StartArmUnitHealing(const Ptr<ArmUnitData>& unit, int64_t count)
{
    using Result = StartArmUnitHealingCBData;
    const auto tell = [unit](const Result& result)
    { GL::Inst().ShowInstantMessage(Words(ArmHealingSucceedMessage, unit->Name(), result.HealingCount)); };
    HttpNetMgr().StartArmUnitHealing(unit->m_UnitType, count,
                                     Reply(&Result::HealingResCode)
                                         .Then(tell)
                                         .Alert(Result::HEAL_FAIL_RESCOUNT, LackResourcesTitle, LackResourcesMessage)
                                         .Invalid({Result::HEAL_FAIL_INVALIDCOUNT})
                                         .Invalid({Result::HEAL_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine));
}

void OfferHealing(const Ptr<ArmUnitData>& unit, int64_t count)
{
    if (count == 0)
        return;
    const UnitPrice price = HealingPrice(*unit);
    if (!CanPay(CostsOf(price, count)))
        return GL::Inst().ShowAlertPopup(LackResourcesTitle, LackResourcesMessage);
    const GL::Lines special = SpecialCosts(price, count);
    if (special.empty())
        return StartArmUnitHealing(unit, count);
    GL::Inst().ShowDetailConfirmPopup(ArmUnitHealingTitle, ArmUnitHealingConfirmMessage, special,
                                      OnYes([unit, count] { StartArmUnitHealing(unit, count); }));
}
} // namespace

void ArmHealingPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ArmHealingPopup, 1);
    m_TerritoryData = CurrTerritory();
    m_TerritoryData->ArmUnitCountUpdatedCallBack.Add(HANDLER(SetArmHealingListItem));
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoInfoArmHealingMessage);
    m_List->m_KeepsPlaces = true;
    SetArmHealingListItem();
}

void ArmHealingPopup::SetArmHealingListItem()
{
    std::vector<Ptr<ArmUnitData>> wounded;
    for (const int type : m_TerritoryData->m_ArmUnitInjuredData->GetArmUnitTypeList())
        wounded.push_back(DM::Inst().GetArmUnitData(type));
    // Forget the choice for a type that has no more wounded units, so that it doesn't apply to units wounded later.
    std::erase_if(m_Counts,
                  [this](const auto& entry) { return m_TerritoryData->GetArmUnitInjuredCount(entry.first) == 0; });
    m_List->Show<ArmHealingItemUI>("ArmHealingItemUI", wounded,
                                   [this](ArmHealingItemUI& row)
                                   {
                                       row.m_TerritoryData = m_TerritoryData;
                                       row.m_Counts = &m_Counts;
                                       row.m_OnHeal = OfferHealing;
                                   });
}
