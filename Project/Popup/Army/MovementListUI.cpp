#include "Project/Popup/Army/MovementListUI.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/March/KingdomActionData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Army/MarchActions.h"
#include "Project/Popup/Army/MilitaryDetailPopup/MilitaryDetailPopup.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/LandPortraits.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

REGISTER_COMPONENT_AND_ATTRIBUTE(MovementListUI, "movement-list");

namespace
{
constexpr int64_t COUNT_MAX_DIA = 999'999;

// If `march` is an interception, returns the march against which it is sent. Otherwise returns null.
Ptr<ActionData> PartnerOf(const ActionData& march)
{
    if (march.m_ActionType != KingdomActionType::Intercept)
        return nullptr;
    return FirstWith(march.m_IsEnemyData ? AllMarches().GetActionDataList() : AllMarches().GetEnemyDataList(),
                     &ActionData::m_ActionID, march.m_SubActionID);
}

class MilitaryMovementItemUI : public RecyclerRow<ActionData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        m_Bar = view.Get<Slider>("Bar");
        m_Hero = view["Hero"];
        m_Countdown = view.Get<CountdownUI>("TimeLabel");
        m_Countdown->m_OnSecond = HANDLER(DrawFinishPrice);
        view.OnTap("Back", {this, [this] { MarchActions::Retreat(m_Data); }});
        view.OnTap("Immediate", {this, [this] { MarchActions::FinishNow(m_Data); }});
        view.OnTap("Action", {this, [this] { MarchActions::AskGuest(m_Data); }});
        view.OnTap("Intercept", {this, [this] { MarchActions::Intercept(m_Data); }});
        for (const char* button : {"Active", "Inactive"})
            view.OnTap(button, {this, [this] { MarchActions::HideOrShow(m_Data); }});
        view.OnTap("Scout", {this, [this] { MarchActions::Scout(m_Data, View(Node())["Scout"]->WorldPosition()); }});
        view.OnTap("Hero", HANDLER(OnHeroProfileClick));
        view.Get<PortraitUI>("Start")->OnTap(
            {this, [this] { MarchActions::ShowLand(m_Data->m_StartLandData, m_Data); }});
        view.Get<PortraitUI>("Target")->OnTap(HANDLER(OnTargetClick));
    }

    void SetUIData() override
    {
        const View view = Node();
        const ActionData& march = *m_Data;
        view.Get<PopupCommonLandProfileUI>("Start")->SetData(march.m_StartLandData);
        const auto target = view.Get<PopupCommonLandProfileUI>("Target");
        target->SetData(march.m_TargetLandData, march.m_ActionType);
        if (const Ptr<ActionData> partner = PartnerOf(march))
            target->SetIntercepted(partner->m_MasterHeroData, partner->m_CorpsFlagID);

        view.SetText("TitleLabel", LocalStringMgr().GetKingdomActionName(march.m_ActionType));
        view.SetSprite("Bar/Fill", march.m_IsEnemyData
                                       ? SNConst::GetKingdomActionProgressBarSpriteName(march.m_ActionType)
                                       : SNConst::GetKingdomActionProgressBarDefaultSpriteName());
        m_Bar->Node().SetAngles({0, march.IsOutgoing() ? 0.f : 180.f, 0});
        m_Hero->SetActive(bool(march.m_MasterHeroData));
        if (march.m_MasterHeroData)
            ShowHeroFace(*m_Hero->Get<Sprite>(), *march.m_MasterHeroData);
        m_Countdown->Start(march.m_StartTime, march.m_ReqTime);
        m_Reached = -1;
        DrawButtons();
    }

    void DrawButtons()
    {
        const View view = Node();
        const ActionData& march = *m_Data;
        const bool isFromHell = march.m_StartLandData->m_LandType == KingdomLandType::Hell;
        const auto comesTo = [&](KingdomActionType type) { return march.m_IsEnemyData && march.m_ActionType == type; };
        view.Show("Back", !march.m_IsEnemyData && march.IsOutgoing());
        view.Show("Immediate", !march.m_IsEnemyData && !march.IsOutgoing());
        view.SetText("Immediate/Label", march.m_ActionType == KingdomActionType::Capture
                                            ? Caption::KingdomActionImmediateEscape
                                            : Caption::KingdomActionImmediate);
        view.Show("Intercept", comesTo(KingdomActionType::Attack) && !march.AlreadyInterceptAttack() &&
                                   march.m_TargetLandData->IsCurrentTerritory() && !isFromHell);
        view.Show("Action", comesTo(KingdomActionType::Dispatch) && march.IsOutgoing());

        const int64_t price = MarchActions::ScoutPrice(march);
        view.Show("Scout", isFromHell);
        view.Show("Scout/Icon", price > 0);
        view.Show("Scout/FreeLabel", price < 1);
        view.SetText("Scout/PriceLabel", price > 0 ? StringUtil::GetCountString(COUNT_MAX_DIA, price) : "");
    }

    void DrawFinishPrice()
    {
        View(Node()).SetText("Immediate/PriceLabel",
                             StringUtil::GetCountString(COUNT_MAX_DIA, MarchActions::FinishPrice(*m_Data)));
    }

    // Moves the bar only when `reached` has changed. It is a whole number, so a long march seldom causes a redraw.
    void OnUpdate() override
    {
        const float length = m_Bar->Node().Get<Widget>()->Size().x;
        const float reached = std::round(m_Data->ProgressValue() * length);
        if (std::exchange(m_Reached, reached) == reached || length <= 0)
            return;
        m_Bar->SetValueQuietly(reached / length);
        m_Hero->SetX(m_Bar->Node().Position().x + (reached - length / 2) * (m_Data->IsOutgoing() ? 1.f : -1.f));
    }

    void OnHeroProfileClick()
    {
        if (!m_Data->m_IsEnemyData)
            PopupMgr().ShowPopup<MilitaryDetailPopup>()->m_ActionData = m_Data;
    }

    void OnTargetClick()
    {
        if (m_Data->m_TargetLandData->m_LandType != KingdomLandType::Exploration &&
            m_Data->m_ActionType != KingdomActionType::TotalExploration)
            MarchActions::ShowLand(m_Data->m_TargetLandData, m_Data);
    }

    Ref<Slider> m_Bar;
    Ref<SceneObject> m_Hero;
    Ref<CountdownUI> m_Countdown;
    float m_Reached = -1;
};
} // namespace

void MovementListUI::OnStart()
{
    User().ActionDataUpdatedCallBack.Add(HANDLER(Refresh));
    User().ActionDataItemUpdatedCallBack.Add(HANDLER(Refresh));
}

std::vector<Ptr<ActionData>> MovementListUI::Marches(const Filter& filter)
{
    std::vector<Ptr<ActionData>> marches = Sorted(AllMarches().GetEnemyDataList());
    std::ranges::copy(Sorted(AllMarches().GetActionDataList()), std::back_inserter(marches));
    std::erase_if(marches, [&](const Ptr<ActionData>& march) { return filter && !filter(*march); });
    return marches;
}

void MovementListUI::Show(Filter filter)
{
    m_Filter = std::move(filter);
    const Ref<SceneObject> panel = Node().Find("ItemPanel");
    SetRecyclerView<MilitaryMovementItemUI>(panel, panel->Find("MilitaryMovementItemUI"), Marches(m_Filter));
}

void MovementListUI::Refresh()
{
    if (!IsListLoaded())
        return;
    const std::vector<Ptr<ActionData>> marches = Marches(m_Filter);
    UpdateRecyclerView(marches, true);
    for (const auto& row : ViewItemUIDataList<MilitaryMovementItemUI>())
        if (const Ptr<ActionData> march = FirstWith(marches, &ActionData::m_ActionID, row->m_Data->m_ActionID))
            row->UpdateItemUI(march);
}

void MovementListUI::ShowMarchOf(int64_t hiredID)
{
    const std::vector<Ptr<ActionData>> marches = Marches(m_Filter);
    const auto found = std::ranges::find_if(marches, [&](const auto& march) { return march->HasHero(hiredID); });
    if (found != marches.end())
        Node()
            .Find<ScrollView>("ItemPanel")
            ->ShowRow(int(found - marches.begin()),
                      Node().Find<TouchArea>("ItemPanel/MilitaryMovementItemUI/BGSprite")->Size().y);
}

void MovementListUI::ShowEmptyMessageUI(bool isEmpty)
{
    Node().Get<CommonListUI>()->ShowEmptyMessage(isEmpty, Message::NoInfoMovingCorpsMessage);
}
