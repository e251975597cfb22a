#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryInfoPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Technology/TechnologyData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/RecyclerView.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Town/LaboratoryInfoPopup/LaboratoryTechItemUI.h"

using GLEnum::TechCategory;

namespace
{
// The tip bar keeps this width free for the buttons that choose the view.
constexpr float TIP_SPACE = 400;
} // namespace

// The technologies of one tab: those that can be studied, those that the player has hidden, or the completed ones.
class LaboratoryInfoPopupContentsUI : public RecyclerView
{
public:
    // When a tab opens, it lists the technologies that can be studied.
    void SetActiveTab(int tabIndex)
    {
        m_Category = TechCategory(tabIndex);
        Node().SetActive(tabIndex != LaboratoryInfoPopup::STATE_TAB);
        ShowView(false, false);
    }

private:
    using Techs = std::vector<Ptr<TechnologyData>>;

    void OnCreate() override
    {
        m_TerritoryData = CurrTerritory();
        const View view = Node();
        m_List = view.Get<CommonListUI>("ListUI");
        view.On(ButtonTrigger::OnClick, "CompletedBtn", {this, [this] { ShowView(true, m_InactiveFlag); }});
        view.On(ButtonTrigger::OnClick, "ReturnBtn", {this, [this] { ShowView(false, m_InactiveFlag); }});
        view.On(ButtonTrigger::OnClick, "HideBtn", {this, [this] { ShowView(false, true); }});
        view.On(ButtonTrigger::OnClick, "ShowBtn", {this, [this] { ShowView(false, false); }});
        m_TerritoryData->ResearchCompleteCallBack.Add(HANDLER(UpdateTechData));
        m_TerritoryData->ResCountUpdatedCallBack.Add(HANDLER(UpdateItemUIStates));
        DM::Inst().TechInactiveChangedCallBack.Add(HANDLER(UpdateTechData));
    }

    void ShowView(bool completed, bool hidden)
    {
        if (!Node().IsActive())
            return ClearViewItem();
        m_CompleteFlag = completed;
        m_InactiveFlag = hidden;
        DrawButtons();
        SetRecyclerView<LaboratoryTechItemUI>(
            m_List->ItemPanel(), m_List->ItemPanel()->Find("TechItemUI"), Listed(completed, hidden),
            [this](LaboratoryTechItemUI& row) { row.m_TerritoryData = m_TerritoryData; });
    }

    // The list stays where the player has scrolled it to.
    void UpdateTechData()
    {
        if (!Node().IsActive() || !IsListLoaded())
            return;
        DrawButtons();
        ReplaceRecyclerView(Listed(m_CompleteFlag, m_InactiveFlag));
        UpdateItemUIStates();
    }

    void UpdateItemUIStates()
    {
        for (const Ref<LaboratoryTechItemUI>& row : ViewItemUIDataList<LaboratoryTechItemUI>())
            row->UpdateItemUI(row->m_Data);
    }

    Techs OfTheTab() const
    {
        Techs techs = DM::Inst().GetTechList(m_Category);
        if (m_Category == TechCategory::BasicTech)
            std::ranges::copy(DM::Inst().GetTechList(TechCategory::QuestTech), std::back_inserter(techs));
        return Sorted(std::move(techs));
    }

    Techs Listed(bool completed, bool hidden) const
    {
        const TerritoryData& holding = *m_TerritoryData;
        const auto belongs = [&](const TechnologyData& tech)
        {
            if (completed)
                return holding.CheckViewTechCondition(tech.m_ViewTechDict) &&
                       holding.CheckHideTechCondition(tech.m_HideTechDict);
            const Ptr<TechResearchData> research = holding.GetResearchData(tech.m_TechnologyType);
            return DM::Inst().GetTechnologyInactvie(tech.m_TechnologyType) == hidden &&
                   (holding.IsTechShown(tech) || (research && research->IsRunning()));
        };
        Techs techs = OfTheTab();
        std::erase_if(techs, [&](const Ptr<TechnologyData>& tech) { return !belongs(*tech); });
        return techs;
    }

    void DrawButtons()
    {
        using enum Caption;
        const View view = Node();
        view.Show("ButtonUI", !OfTheTab().empty());
        view.Show("CompletedBtn", !m_CompleteFlag);
        view.Show("ReturnBtn", m_CompleteFlag);
        view.Show("HideBtn", !m_CompleteFlag && !m_InactiveFlag);
        view.Show("ShowBtn", !m_CompleteFlag && m_InactiveFlag);
        view.SetText("CompletedBtn", Words(CompletedResearchItem, Listed(true, false).size()));
        view.SetText("HideBtn", Words(ResearchShowInactive, Listed(false, true).size()));
    }

    void ShowEmptyMessageUI(bool isEmpty) override
    {
        using enum Message;
        m_List->ShowEmptyMessage(isEmpty, m_CompleteFlag   ? NoInfoCompTechnologyMessage
                                          : m_InactiveFlag ? NoInfoInactiveTechnologyMessage
                                                           : NoInfoTechnologyMessage);
    }

    Ptr<TerritoryData> m_TerritoryData;
    Ref<CommonListUI> m_List;
    TechCategory m_Category = TechCategory::None;
    bool m_CompleteFlag = false;
    bool m_InactiveFlag = false;
};

void LaboratoryInfoPopup::InitScripts()
{
    m_ContentsUI = Contents()[""]->Add<LaboratoryInfoPopupContentsUI>();
    BuildingInfoPopupBase::InitScripts();
}

void LaboratoryInfoPopup::OnTabShown(int tabIndex)
{
    BuildingInfoPopupBase::OnTabShown(tabIndex);
    m_CommonFrameUI->SetTipSpace(tabIndex == STATE_TAB ? 0 : TIP_SPACE);
    m_ContentsUI->SetActiveTab(tabIndex);
}
