#include "Project/Popup/Marches/MarchSetupPopup/MarchSetupPopup.h"

#include "Engine/Interface/Button.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Popup/Army/MilitaryCorpsPopup/MilitaryCorpsPopup.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/HeroHealingPopup/HeroHealingPopup.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using GLEnum::KingdomActionType;

namespace
{
constexpr int64_t COUNT_MAX = 999'999'999;
constexpr std::string_view ROW = "HeroItemUI";

// The heroes of this hero's corps who are in the holding now. Without a corps, only this hero.
std::vector<Hero> PartyOf(const TerritoryData& holding, const Hero& hero)
{
    const Ptr<HeroCorpsData> corps = holding.GetHeroCorpsData(hero->m_HiredID);
    return corps ? corps->HeroesHere(holding) : holding.GetHeroData(std::vector{hero->m_HiredID});
}

bool TakesSeveralCorps(KingdomActionType type)
{
    return type == KingdomActionType::Convoy || type == KingdomActionType::Moving ||
           type == KingdomActionType::Dispatch;
}

struct KingdomActionHeroItemUI : RecyclerRow<TerritoryHeroData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view(Node());
        for (const char* part : {"BGSprite", "Select", "Deselect"})
            view.OnTap(part, {this, [this] { m_OnChoose(m_Data); }});
        view.OnTap("ArmSetting", {this, [this] { m_OnOrganize(m_Data); }});
    }

    void SetUIData() override
    {
        const View view(Node());
        const TerritoryData& holding = *m_March->StartTerritory();
        const bool isMember = m_March->IsCorpsHero(m_Data);
        int64_t units = 0, speed = m_Data->GetCorpsMovingPoint();
        for (const Hero& hero : PartyOf(holding, m_Data))
        {
            units += hero->GetCorpsUnitCount();
            speed = std::min(speed, hero->GetCorpsMovingPoint());
        }
        view.Get<PopupCommonHeroProfileUI>("ProfileUI")->SetData(m_Data);
        view.SetText("ArmUnit/CountLabel", StringUtil::GetCountString(COUNT_MAX, units));
        view.SetText("Moving/CountLabel",
                     StringUtil::GetCountString(COUNT_MAX, isMember ? m_March->GetCorpsMovingPoint() : speed));

        const bool isLord = holding.IsLordHero(*m_Data);
        const bool isAppointed = m_Data->m_HiredID == m_March->LordHeroHiredID();
        const bool isTicked = m_ChoosesLord ? isAppointed : isMember;
        view.SetSprite("BGSprite", isTicked ? "Row_Busy" : "Row");
        view.Show("LordMarkSprite", isLord);
        view.Show("Check", !isLord);
        view.Show("Check/Tick", isTicked);
        view.Show("Select", !isLord && !isTicked);
        view.Show("Deselect", !isLord && isTicked);
        view.Show("Deselect/LockSprite", isAppointed && !m_ChoosesLord);
    }

    MutablePtr<KingdomActionReqData> m_March;
    bool m_ChoosesLord = false;
    Handler<Hero> m_OnChoose;
    Handler<Hero> m_OnOrganize;
};
} // namespace

void MarchSetupPopup::BindChooser()
{
    const View view(m_CorpsUIObj);
    m_List = PlainListUI::On(view["ListUI"], Message::NoInfoMovableHeroMessage);
    view.On(ButtonTrigger::OnClick, "OkBtn", HANDLER(OnChooserOkClick));
    view.OnTap("SortButton", {this, [this] { ChooseHeroOrder({this, [this] { SetContentsType(m_ContentsType); }}); }});
    view.Get<PopupCommonHeroProfileUI>("MasterUI")->SetProfileClickCallback(HANDLER(OnMasterHeroClick));
}

std::vector<Hero> MarchSetupPopup::Listed() const
{
    return m_ContentsType == Page::Lord ? m_ActionReqData->StartTerritory()->GetActionLordHeroDataList() : Candidates();
}

// The hero whose portrait is above the list.
Hero MarchSetupPopup::Featured() const
{
    return m_ContentsType == Page::Lord ? m_ActionReqData->LordHeroData() : m_ActionReqData->MasterHero();
}

void MarchSetupPopup::DrawChooser()
{
    const bool choosesLord = m_ContentsType == Page::Lord;
    const auto setUp = [=, this](KingdomActionHeroItemUI& row)
    {
        row.m_March = m_ActionReqData;
        row.m_ChoosesLord = choosesLord;
        row.m_OnChoose = {this, [=, this](Hero hero) { choosesLord ? ChooseLord(hero) : ChooseCorps(hero); }};
        row.m_OnOrganize = {this, [this](Hero hero) { ShowUnitsOf(hero); }};
    };
    m_List->Show<KingdomActionHeroItemUI>(ROW, Listed(), setUp);

    const KingdomActionReqData& march = *m_ActionReqData;
    const View info = View(m_CorpsUIObj).At("InfoUI");
    info.Get<PopupCommonHeroProfileUI>("MasterUI")->SetData(Featured());
    info.SetText("CommanderLabel", choosesLord ? Caption::ActionLord : Caption::Commander);
    for (const auto& [figure, count] : {std::pair{"Attack", march.GetCorpsAttackPoint()},
                                        {"Armor", march.GetCorpsArmorPoint()},
                                        {"Convoy", march.GetCorpsConvoyPoint()},
                                        {"ArmUnit", march.GetCorpsUnitCount()},
                                        {"Food", march.ActionReqFood()},
                                        {"Moving", march.GetCorpsMovingPoint()}})
        info.SetText(figure, StringUtil::GetCountString(COUNT_MAX, count));
}

void MarchSetupPopup::OnMasterHeroClick()
{
    const std::vector<Hero> heroes = Listed();
    if (const auto row = std::ranges::find(heroes, Featured()); row != heroes.end())
        m_List->ScrollTo(ROW, size_t(row - heroes.begin()));
}

void MarchSetupPopup::ShowUnitsOf(const Hero& hero)
{
    const Ref<MilitaryCorpsPopup> editor = PopupMgr().ShowPopup<MilitaryCorpsPopup>();
    editor->m_SelectedHeroData = hero;
    if (m_ContentsType == Page::Corps && m_ActionReqData->IsCorpsHero(hero))
        editor->m_CommnaderHeroHiredID = m_ActionReqData->MasterHero()->m_HiredID;
}

void MarchSetupPopup::OnChooserOkClick()
{
    const Hero lord = m_ActionReqData->LordHeroData();
    if (m_ContentsType == Page::Lord && lord && lord->GetAllArmUnitCount() > 0)
        return GL::Inst().ShowAlertPopup(Message::ActionLordHeroTitle, Message::ActionLordHeroNoArmUnitMessage);
    PlayButtonSound();
    if (m_ActionReqData->HeroCount() < 1)
        GL::Inst().ShowAlertPopup(Message::CantActionNoHeroTitle, Message::CantActionNoHeroMessage);
    else
        SetContentsType(Page::Resource);
}

// ---- Choosing the heroes

void MarchSetupPopup::ChooseCorps(const Hero& hero)
{
    KingdomActionReqData& march = *m_ActionReqData;
    const TerritoryData& holding = *march.StartTerritory();
    if (holding.IsLordHero(*hero))
        return GL::Inst().ShowAlertPopup(Message::CantActionLordHeroTitle, Message::CantActionLordHeroMessage);
    if (hero->m_HiredID == march.LordHeroHiredID())
        return;
    march.CancelLordHero();
    const bool joins = !march.IsCorpsHero(hero);
    if (joins && !TakesSeveralCorps(march.m_ActionType))
        march.UnregisterCorpsAllHero();

    const Ptr<HeroCorpsData> corps = holding.GetHeroCorpsData(hero->m_HiredID);
    if (corps && !holding.CanHeroKingdomAction(*corps))
        Confirm(Message::CorpsMemberIsHurtTitle, Message::CorpsMemberIsHurtMessage,
                [] { PopupMgr().ShowPopup<HeroHealingPopup>(); });
    else
        for (const Hero& member : PartyOf(holding, hero))
            if (march.IsCorpsHero(member) != joins)
                march.RegisterCorpsHero(member);
    Redraw();
}

// Called when the heroes of the holding have changed. Heroes who can no longer go are removed from the march. If one
// member of a corps is in the holding but can't go, the whole corps is removed.
void MarchSetupPopup::RefreshHeroListData()
{
    if (IsPopupClosed())
        return;
    KingdomActionReqData& march = *m_ActionReqData;
    const TerritoryData& holding = *march.StartTerritory();
    const std::vector<Hero> free = holding.GetMovableHeroDataList(true);
    const auto mayGo = [&](const Hero& hero) { return std::ranges::count(free, hero) > 0; };
    const std::vector<Hero> chosen = march.HeroList();
    for (const Hero& hero : chosen)
        march.RegisterCorpsHero(hero);
    for (const Hero& hero : chosen)
        if (const std::vector<Hero> party = PartyOf(holding, hero); std::ranges::all_of(party, mayGo))
            for (const Hero& member : party)
                if (!march.IsCorpsHero(member))
                    march.RegisterCorpsHero(member);
    // If the chosen governor is no longer in the march, forget that choice. If only the governor is left, empty the
    // march.
    if (!march.LordHeroData())
        march.CancelLordHero();
    else if (march.HeroCount() == 1)
        march.UnregisterCorpsAllHero();
    Redraw();
}

// ---- Choosing the new holding's governor

void MarchSetupPopup::ChooseLord(const Hero& hero)
{
    if (hero->m_HiredID == m_ActionReqData->LordHeroHiredID() || hero->GetAllArmUnitCount() <= 0)
        return SelectActionLordHero(hero->m_HiredID);
    Confirm(Message::HeroSelectTitle, Message::HeroSelectRequireNoArmUnit, {this, [this, hero] { UnSetArm(hero); }});
}

void MarchSetupPopup::UnSetArm(const Hero& hero)
{
    Disarm(hero, {this, [this, hiredID = hero->m_HiredID] { SelectActionLordHero(hiredID); }});
}

void MarchSetupPopup::SelectActionLordHero(int64_t hiredID)
{
    if (const Hero hero = m_ActionReqData->StartTerritory()->GetHeroData(hiredID))
        m_ActionReqData->RegisterLordHero(hero);
    Redraw();
}
