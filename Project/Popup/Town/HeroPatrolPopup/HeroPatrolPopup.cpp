#include "Project/Popup/Town/HeroPatrolPopup/HeroPatrolPopup.h"

#include "Project/Popup/Common/Buildings/HeroPosts.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/FeedbackUI.h"

using namespace HeroViews;

namespace
{
constexpr int64_t COUNT_MAX_STAT = 999;

// Shows `mark` if the chosen hero isn't on patrol yet, or joined the patrol too late for the holding's next report.
void ShowReadyMark(const View& mark, const Hero& chosen)
{
    const TerritoryData& holding = *CurrTerritory();
    mark.Show("", chosen && !holding.CanPatrolReportHero(chosen->m_HiredID));
    if (chosen)
        mark.SetText("", holding.IsPatrolHero(chosen->m_HiredID) ? Caption::ReadyPatrol : Caption::PreparePatrol);
}

float BigCrackProbability(int averageLevel, int heroCount)
{
    const ManageInfoData& tuning = Tuning();
    const float odds = tuning.GetBigCrackProbIncData(averageLevel) + CurrTerritory()->BigCrackProbability() +
                       tuning.m_CreateBigCrackProb;
    return tuning.m_ExpBigCrackProb * odds * float(heroCount);
}

class HeroPatrolItemUI : public RecyclerRow<TerritoryHeroData>
{
public:
    std::function<bool(int64_t)> m_IsChosen;
    Handler<int64_t> m_SelectCallBack;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        for (const char* button : {"SelectBtn", "DeselectBtn", "CheckBox"})
            view.OnTap(button, {this, [this] { m_SelectCallBack(m_Data->m_HiredID); }});
        view.OnTap("UnableBtn", {this, TellHeroIsBusy});
        view.OnTap("BGSprite", {this, [this] { ShowUnitsOf(m_Data); }});
    }

    void SetUIData() override
    {
        const TerritoryData& holding = *CurrTerritory();
        const int64_t id = m_Data->m_HiredID;
        const View view = Node();
        ShowHeroRow(view, m_Data);
        ShowStats(view.At("Stats"), m_Data->Stats(), COUNT_MAX_STAT);

        const bool isLord = holding.IsLordHero(*m_Data);
        const bool isBlocked = !isLord && (holding.IsHeroCorpsData(id) || holding.IsHeroDeployedBuilding(id));
        const bool isFree = !isLord && !isBlocked;
        const bool isChosen = isFree && m_IsChosen(id);
        view.Show("LordMark", isLord);
        view.Show("UnableBtn", isBlocked);
        view.Show("CheckBox", isFree);
        view.Show("CheckBox/Tick", isChosen);
        view.Show("SelectBtn", isFree && !isChosen);
        view.Show("DeselectBtn", isChosen);
        ShowReadyMark(view.At("ReadyUI"), isChosen ? m_Data : nullptr);
    }
};
} // namespace

void HeroPatrolPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroPatrolPopup);
    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], Message::NoSelectableHero);
    m_List->m_KeepsPlaces = true;
    view.OnTap("SortBtn", HANDLER(OnSortBtnClick));
    view.OnTap("OKBtn", HANDLER(OnOkBtnClick));

    for (const Hero& hero : CurrTerritory()->GetHeroPatrolAllHeroDataList())
        m_OldSelectHeroList.push_back(hero->m_HiredID);
    m_SelectHeroList = m_OldSelectHeroList;
    CurrTerritory()->HeroDataUpdatedCallBack.Add(HANDLER(SetUIData));
    CurrTerritory()->HeroStatResetCallBack.Add(HANDLER(SetUIData));
    SetUIData();
}

void HeroPatrolPopup::SetUIData()
{
    // The player may have dismissed a chosen hero through the hero's card.
    std::erase_if(m_SelectHeroList, [](int64_t hiredID) { return !CurrTerritory()->GetHeroData(hiredID); });
    SetInfoUIData();
    std::vector<Hero> heroes = CurrTerritory()->GetMovablePatrolableHeroDataList(true);
    SortCandidates(heroes, *CurrTerritory());
    m_List->Show<HeroPatrolItemUI>("HeroItemUI", heroes,
                                   [this](HeroPatrolItemUI& row)
                                   {
                                       row.m_IsChosen = [this](int64_t id)
                                       { return std::ranges::count(m_SelectHeroList, id) > 0; };
                                       row.m_SelectCallBack = HANDLER(ItemSelectCallBack);
                                   });
}

void HeroPatrolPopup::SetInfoUIData() const
{
    const std::vector<Hero> chosen = CurrTerritory()->GetHeroData(m_SelectHeroList);
    const Hero master = chosen.empty() ? nullptr : chosen.front();
    const int count = int(chosen.size());
    int levels = 0;
    for (const Hero& hero : chosen)
        levels += hero->m_Level;
    const int average = levels / std::max(count, 1);

    const View view = View(m_PopupPanelObj).At("InfoUI");
    view.Get<PopupCommonHeroProfileUI>("Master")->SetData(master);
    view.SetText("MasterLabel", master ? NameOfHero(master) : "");
    ShowReadyMark(view.At("ReadyUI"), master);
    view.SetText("CountLabel",
                 Titled(Caption::AllExploreHeroCnt, Format("{0}/{1}", count, Tuning().m_PatrolHeroMaxCount)));
    view.SetText("LevelLabel", Titled(Caption::AllExploreHeroLevelAvg, std::to_string(average)));
    view.SetText("OddsLabel", OddsText(BigCrackProbability(average, count)));
}

void HeroPatrolPopup::ItemSelectCallBack(int64_t hiredID)
{
    if (const int most = Tuning().m_PatrolHeroMaxCount; std::erase(m_SelectHeroList, hiredID) == 0)
    {
        if (std::ssize(m_SelectHeroList) >= most)
            return GL::Inst().ShowAlertPopup(Message::HeroSelectTitle, Words(Message::HeroPatrolMax, most));
        m_SelectHeroList.push_back(hiredID);
    }
    SetUIData();
}

void HeroPatrolPopup::OnSortBtnClick()
{
    ChooseHeroOrder({this, [this]
                     {
                         m_List->Clear();
                         SetUIData();
                     }});
}

void HeroPatrolPopup::OnOkBtnClick()
{
    // The first hero is the leader. The order of the others makes no difference.
    const bool isSame = std::ranges::is_permutation(m_SelectHeroList, m_OldSelectHeroList) &&
                        (m_SelectHeroList.empty() || m_SelectHeroList.front() == m_OldSelectHeroList.front());
    if (CurrTerritory()->IsShrine() || isSame)
        return;
    const Hero master = m_SelectHeroList.empty() ? nullptr : CurrTerritory()->GetHeroData(m_SelectHeroList.front());
    ConfirmIf(master && master->IsInventoryFull(), Message::ItemWarningTitle, Message::ItemHeroInventoryFull,
              HANDLER(CheckHeroArmUnit));
}

void HeroPatrolPopup::CheckHeroArmUnit()
{
    // The current patrol may have more heroes than are allowed now.
    if (const int most = Tuning().m_PatrolHeroMaxCount; std::ssize(m_SelectHeroList) > most)
        return GL::Inst().ShowAlertPopup(Message::InvalidTargetTitle, Words(Message::HeroPatrolMax, most));
    const bool leadUnits = std::ranges::any_of(CurrTerritory()->GetHeroData(m_SelectHeroList),
                                               [](const Hero& hero) { return hero->GetAllArmUnitCount() > 0; });
    ConfirmIf(leadUnits, Message::HeroSelectTitle, Message::HeroDeployPatrolNoArmUnit, HANDLER(Send));
}

void HeroPatrolPopup::Send()
{
    const auto onSent = [this]
    {
        if (!m_SelectHeroList.empty())
            FeedbackMgr().ShowFeedbackPatrolUI();
        ClosePopup();
    };
    HeroPosts::DeployPatrol(m_SelectHeroList, {this, onSent}, HANDLER(ClosePopup));
}
