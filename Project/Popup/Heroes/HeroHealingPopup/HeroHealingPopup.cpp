#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Network/Http/Protocol/Heroes.h"
#include "Project/Popup/Common/ConfirmPrice.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/TimedTaskUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;
using Result = StartHeroHealingCBData;

namespace
{
constexpr int64_t COUNT_MAX_PROP = 99'999'999'999;
constexpr int64_t COUNT_MAX_HP = 9'999'999;

const AtLaunch LISTEN(
    []
    {
        HeroNews::Inst().ShowHealing.Add([](int64_t hiredID)
                                         { PopupMgr().ShowPopup<HeroHealingPopup>()->m_TargetHiredID = hiredID; });
    });

// A row of the list: either an injured hero (`waiting`), or a countdown until a busy healing line is free again
// (`line`). The other field is null.
struct Patient
{
    bool Equals(const Patient& other) const { return waiting == other.waiting && line == other.line; }
    int64_t GetHashCode() const { return waiting ? waiting->m_HiredID : line->m_HealingID; }

    Hero waiting;
    Ptr<HeroHealingData> line;
};

class TempleHealingItemUI : public RecyclerRow<Patient>
{
public:
    Handler<Hero> m_OnHeal;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        view.On(ButtonTrigger::OnClick, "HealingBtn", {this, [this] { m_OnHeal(m_Data->waiting); }});
        view.On(ButtonTrigger::OnClick, "BGSprite", HANDLER(OnBGClick));
    }

    void SetUIData() override
    {
        const View view = Node();
        const Hero& hero = m_Data->waiting;
        ShowHeroRow(view, hero);
        for (const char* part : {"Portrait", "Figures", "HealingBtn"})
            view.Show(part, bool(hero));
        view.Show("Cure", !hero);
        view.Get<TimedTaskUI>("Task")->SetData(m_Data->line);
        if (hero)
            ShowCorpsFigures(view.At("Figures"), *hero, COUNT_MAX_PROP, COUNT_MAX_HP);
    }

    void OnBGClick()
    {
        if (!m_Data->waiting)
            return;
        PlayButtonSound();
        ShowUnitsOf(m_Data->waiting);
    }
};

void HealAll()
{
    HttpNetMgr().StartHeroHealing(
        -1, Result::ALL_HEROES,
        Reply(&Result::HealingResCode)
            .Alert(Result::HEALING_FAIL_LIMITCOUNT, ExceedHealingLineTitle, ExceedHealingLineMessage)
            .Alert(Result::HEALING_FAIL_LACKDIA, LackDiamondTitle, LackDiamondMessage)
            .Invalid({Result::HEALING_FAIL_INVALIDHERO}));
}
} // namespace

void HeroHealingPopup::SetCommonFrameUIData()
{
    if (!m_TerritoryData)
        m_TerritoryData = CurrTerritory();
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroHealingPopup, 1);
    m_CommonFrameUI->SetActiveTipContents(false);
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoInfoHealingHeroMessage);
    View(m_PopupPanelObj).OnTap("AllHealBtn", HANDLER(OnAllHealBtnClick));

    const TerritoryData& holding = *m_TerritoryData;
    for (const Event<>* change : {&holding.HeroDataUpdatedCallBack, &holding.HeroHealingDataUpdatedCallBack,
                                  &holding.ArmUnitCountUpdatedCallBack})
        change->Add(HANDLER(ResetHealingListItem));
    holding.HeroStatResetCallBack.Add(HANDLER(ResetHealingListItem));
    ResetHealingListItem();
}

void HeroHealingPopup::ResetHealingListItem()
{
    const TerritoryData& holding = *m_TerritoryData;
    View(m_PopupPanelObj)
        .SetText("LinesLabel",
                 Words(Caption::HealingCount, holding.GetUnderHeroHealingCount(), holding.HealingHeroCount()));
    View(m_PopupPanelObj).Show("LinesLabel", KnowsLines());

    std::vector<Ptr<Patient>> patients;
    for (const Hero& hero : holding.GetHealingHeroDataList())
        patients.push_back(MakePtr<Patient>(hero, nullptr));
    for (const Ptr<HeroHealingData>& line : holding.GetHeroHealingDataList())
        patients.push_back(MakePtr<Patient>(nullptr, line));
    m_List->Show<TempleHealingItemUI>("HealingItemUI", patients, [this](auto& row) { row.m_OnHeal = HANDLER(Heal); });

    const int64_t target = std::exchange(m_TargetHiredID, -1);
    for (size_t index = 0; index < patients.size(); ++index)
        if (patients[index]->waiting && patients[index]->waiting->m_HiredID == target)
            m_List->ScrollTo("HealingItemUI", index);
}

bool HeroHealingPopup::KnowsLines() const
{
    return !m_TerritoryData->IsArmyBase();
}

void HeroHealingPopup::Heal(const Hero& hero)
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_HealHero);
    if (KnowsLines() && m_TerritoryData->HealingHeroCount() == 0)
        return GL::Inst().ShowAlertPopup(InjuredHeroCantHealTitle, InjuredHeroCantHealMessage);
    if (KnowsLines() && !m_TerritoryData->CheckHeroHealingLineCount())
        return GL::Inst().ShowAlertPopup(ExceedHealingLineTitle, ExceedHealingLineMessage);

    // HEALING_FAIL_LIMITCOUNT has two meanings: the temple can't treat more heroes at once, or there is no temple.
    const bool isBusy = m_TerritoryData->GetUnderHeroHealingCount() > 0;
    HttpNetMgr().StartHeroHealing(hero->m_HiredID, Result::ONE_HERO,
                                  Reply(&Result::HealingResCode)
                                      .Alert(Result::HEALING_FAIL_LIMITCOUNT,
                                             isBusy ? ExceedHealingLineTitle : InjuredHeroCantHealTitle,
                                             isBusy ? ExceedHealingLineMessage : InjuredHeroCantHealMessage)
                                      .Invalid({Result::HEALING_FAIL_INVALIDHERO}, HoldingSwitch::LeaveLostShrine));
}

void HeroHealingPopup::OnAllHealBtnClick()
{
    const int price = Tuning().m_AllHeroHealingDiaCount;
    if (m_TerritoryData->GetHealingHeroDataList().empty())
        GL::Inst().ShowAlertPopup(InjuredHeroCantHealTitle, NoNeedHealHeros);
    else if (CheckDiamonds(price))
        Confirm(AllHeroHealTitle, Words(AllHeroHealConfirm, StringUtil::GetCountString(price)), {this, HealAll});
}
