#include "Project/Popup/Quests/CollectionPopup/CollectionPopup.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroCollectionUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Quests/CollectionPopup/CollectionResultPopup.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

namespace
{
constexpr float HERO_STEP = 140;
constexpr float STRIP_HEIGHT = 146;
constexpr float BUTTON_ROOM = 250;

class CollectionItemUI : public RecyclerRow<HeroCollectionData>
{
public:
    Handler<Ptr<HeroCollectionData>> m_OnClaim;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view(Node());
        view.OnTap("Reward", {this, [this] { m_OnClaim(m_Data); }});
        const float width = m_StretchXWidth - BUTTON_ROOM;
        view.Get<Panel>("Strip")->SetClip({width / 2, 0}, {width, STRIP_HEIGHT});
    }

    void OnStart() override { View(Node()).Get<Panel>("Strip")->SetDepth(Panel::DepthAt(Node()) + 1); }

    void SetUIData() override
    {
        const View view(Node());
        const std::vector<Ptr<HeroUnitData>> heroes = DM::Inst().GetCollectionHeroUnitList(m_Data->m_CollectionType);
        size_t reached = 0;
        view.Repeat("Hero", heroes.size(), {HERO_STEP, 0},
                    [&](View cell, size_t index)
                    {
                        const bool isReady =
                            DM::Inst().GetCollectionHeroLevel(heroes[index]->m_ID) >= m_Data->m_LevelLimit;
                        reached += isReady;
                        cell.Get<PopupCommonHeroProfileUI>()->SetData(heroes[index]);
                        cell.Get<PopupCommonHeroProfileUI>()->UpdateLevelUI(m_Data->m_LevelLimit);
                        cell.Show("ReadyUI", !isReady);
                    });
        // If the row is only redrawn, the heroes stay where the player has scrolled them.
        if (std::exchange(m_Shown, m_Data) != m_Data)
            view.Get<ScrollView>("Strip")->ResetPosition();

        const LocalStringManager& texts = LocalStringMgr();
        const bool isAllReached = !heroes.empty() && reached == heroes.size();
        view.SetText("TitleLabel", m_Data->Title());
        view.SetText("InfoLabel", texts.GetButtonString(Caption::HeroCollectPoint,
                                                        StringUtil::GetCountString(m_Data->m_CollectPoint)));
        view.SetText("CountLabel", texts.GetButtonString(Caption::HeroCollectState, int(reached), int(heroes.size())));
        view.Show("Complete", m_Data->m_Complete);
        view.Show("Reward", !m_Data->m_Complete && isAllReached);
        view.Show("Incomplete", !m_Data->m_Complete && !isAllReached);
    }

    Ptr<HeroCollectionData> m_Shown;
};
} // namespace

void CollectionPopup::InitScripts()
{
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ContentsUI/ListUI"], Message::NoHeroCollectMessage);
    TabbedFramePopupBase::InitScripts();
}

void CollectionPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::CollectionPopup, 2);
    LordNews::Inst().Seen.Raise(LordNews::Novelty::Collection);
    const auto redraw = [this]
    {
        if (CollectionType(ActiveTab()) == CollectionType::Collect)
            ShowSets();
    };
    User().UserInfoDataUpdatedCallBack.Add({this, redraw});
}

void CollectionPopup::OnTabShown(int tabIndex)
{
    const std::string tip = LocalStringMgr().GetPopupTipString(PopupType::CollectionPopup, tabIndex);
    m_CommonFrameUI->SetTip(tip);
    SetActiveTip(!tip.empty());
    m_List->Clear();
    View(m_PopupPanelObj).Show("HeroCollectionUI", CollectionType(tabIndex) == CollectionType::HeroLevel);
    if (CollectionType(tabIndex) == CollectionType::Collect)
        ShowSets();
    else
        View(m_PopupPanelObj).Get<PopupCommonHeroCollectionUI>("HeroCollectionUI")->UpdateUIData();
}

void CollectionPopup::ShowSets()
{
    m_List->Show<CollectionItemUI>("CollectionItemUI", DM::Inst().ManageData()->GetHeroCollectionDataList(),
                                   [this](CollectionItemUI& row) { row.m_OnClaim = HANDLER(Claim); });
}

void CollectionPopup::Claim(Ptr<HeroCollectionData> step)
{
    const auto celebrate = [this, step]
    {
        PopupMgr().ShowPopup<CollectionResultPopup>()->m_HeroCollectionData = step;
        ShowSets();
    };
    PopupCommonHeroCollectionUI::ClaimReward(step->m_CollectionType, step->m_CollectionStep, {this, celebrate});
}
