#include "Project/Popup/Common/Heroes/PopupCommonHeroCollectionUI.h"

#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Network/Http/Protocol/Temple.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/Screen.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonHeroCollectionUI, "hero-collection");

namespace
{
// The grade on the first page. The last page has grade 1.
constexpr int HIGHEST_GRADE = 8;
constexpr Vec2 CELL{270, 204};

// A copy of the hero from the table, with the highest level that the player has reached with this hero.
Ptr<HeroUnitData> AsCollected(const HeroUnitData& hero)
{
    const auto copy = MakePtr<HeroUnitData>(hero);
    copy->m_Level = DM::Inst().GetCollectedHeroLevel(hero.m_ID);
    return copy;
}
} // namespace

void PopupCommonHeroCollectionUI::OnStart()
{
    View(Node()).Get<PagerUI>("Pager")->m_Ask = HANDLER(ShowPage);
    View(Node()).OnTap("RewardBtn", HANDLER(OnRewardClick));
    const int best = DM::Inst().CollectedMaxHeroGrade();
    ShowPage(best >= 1 && best <= HIGHEST_GRADE ? HIGHEST_GRADE - best : 0);
}

void PopupCommonHeroCollectionUI::UpdateUIData()
{
    if (m_CurrentPage)
        ShowPage(*m_CurrentPage);
}

int PopupCommonHeroCollectionUI::Grade() const
{
    return HIGHEST_GRADE - int(m_CurrentPage.value_or(0));
}

void PopupCommonHeroCollectionUI::OnRewardClick()
{
    const auto celebrate = [this, grade = Grade()]
    {
        UpdateUIData();
        DM::Inst().FacebookShare(GLEnum::FacebookShareType::CollectHero, {}, grade);
    };
    ClaimReward(Grade(), WHOLE_GRADE, {this, celebrate});
}

void PopupCommonHeroCollectionUI::ClaimReward(int type, int step, Handler<> onReceived)
{
    using enum Message;
    using Result = RewardHeroGradeCollectCBData;
    HttpNetMgr().RewardHeroGradeCollect(
        type, step,
        Reply(&Result::ReceiveResCode)
            .Then(std::move(onReceived))
            .Alert(Result::RECEIVE_FAIL_INCOMPLETE, HeroCollectTitle, HeroCollectRewardFailIncomplete)
            .Alert(Result::RECEIVE_FAIL_ALREADY, HeroCollectTitle, HeroCollectRewardFailAlready));
}

void PopupCommonHeroCollectionUI::ShowPage(int64_t page)
{
    const View view = Node();
    m_CurrentPage = page;
    view.Get<PagerUI>("Pager")->Arrived(page, HIGHEST_GRADE, 1);

    const int grade = Grade();
    int total = 0;
    const std::vector<Ptr<HeroUnitData>> collected = DM::Inst().GetCollectedGradeHeroList(grade, total);
    view.SetText("GradeHeading", Words(Caption::GradeCollectTitle, grade));
    view.SetText("CountLabel", Words(Caption::HeroCollectionCounter, collected.size(), total));

    const Rect window = view.Get<Widget>("HeroListUI")->LocalRect();
    const Ref<SceneObject> panel = view.Get<CommonListUI>("HeroListUI")->ItemPanel();
    panel->Get<Panel>()->SetClip(window.Center(), window.Size());
    const int columns = std::max(int(window.Size().x / CELL.x), 1);
    view["HeroProfile"]->SetX(window.Center().x - CELL.x * float(columns - 1) / 2);
    const auto fill = [&](View cell, size_t index)
    {
        if (index < collected.size())
            cell.Get<PopupCommonHeroProfileUI>()->SetData(AsCollected(*collected[index]));
    };
    view.Repeat("HeroProfile", size_t(total), {CELL.x, -CELL.y}, fill, size_t(columns));
    panel->Get<ScrollView>()->ResetPosition();
}
