#include "Project/Popup/ArmyBases/ArmyBaseLordSelectPopup/ArmyBaseLordSelectPopup.h"

#include "Project/Data/ArmyBase/ArmyBaseHeroData.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Network/Http/Protocol/ArmyBases.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;
using enum Message;

namespace
{
using Candidate = Ptr<ArmyBaseOtherUserData>;

constexpr int64_t COUNT_MAX_PROP = 9'999'999;

Candidate CandidateOf(const Hero& hero, bool isLord)
{
    const Ptr<HeroCorpsData> corps = CurrTerritory()->GetHeroCorpsData(hero->m_HiredID);
    return MakePtr<ArmyBaseOtherUserData>(ArmyBaseOtherUserData{.m_HeroData = hero,
                                                                .m_HeroID = hero->m_ID,
                                                                .m_HeroLevel = hero->m_Level,
                                                                .m_UserNickName = User().m_NickName,
                                                                .m_IsLord = isLord,
                                                                .m_HeroHiredID = hero->m_HiredID,
                                                                .m_CorpsID = corps ? corps->m_CorpsID : -1,
                                                                .m_CorpsFlagID = corps ? corps->m_CorpsFlagID : -1,
                                                                .m_ArmUnitCount = hero->GetAllArmUnitCount()});
}

struct ArmyBaseLordSelectItemUI : RecyclerRow<ArmyBaseOtherUserData>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("SelectBtn", {this, [this] { m_OnHire(m_Data->m_HeroHiredID); }});
    }

    void SetUIData() override
    {
        const View view(Node());
        view.SetSprite("BGSprite", m_Data->m_IsLord ? "Row_Busy" : "Row");
        view.Get<PopupCommonHeroProfileUI>("ProfileUI")->SetForeign(m_Data->m_HeroData, m_Data->m_UserNickName);
        view.Show("CorpsProfileSprite", m_Data->m_CorpsFlagID != -1);
        view.SetSprite("CorpsProfileSprite", SNConst::GetCorpFlagSpriteName(m_Data->m_CorpsFlagID));
        view.SetText("UserLabel", Titled(Caption::RankUser, Literal(m_Data->m_UserNickName)));
        view.SetText("DeployLabel", Titled(Caption::ArmUnitCount, m_Data->m_ArmUnitCount, COUNT_MAX_PROP));
        UpdateTimeData();
    }

    void UpdateTimeData()
    {
        const View view(Node());
        const bool waits = CurrTerritory()->LordHeroRemainingSeconds() > 0;
        view.Show("LordMark", m_Data->m_IsLord);
        view.Show("SelectBtn", !m_Data->m_IsLord && !waits);
        view.Show("WaitingBtn", !m_Data->m_IsLord && waits);
        if (waits)
            view.Get<CountdownUI>("TimeLabel")->Until(CurrTerritory()->m_LordHeroUpdateTime, HANDLER(UpdateTimeData));
    }

    Handler<int64_t> m_OnHire;
};
} // namespace

void ArmyBaseLordSelectPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ArmyBaseLordSelectPopup, 1);
    m_List = PlainListUI::On(View(m_PopupPanelObj)["ListUI"], NoSelectableHero);
}

void ArmyBaseLordSelectPopup::OnTabShown(int)
{
    // If the list can't be loaded, no tab is active, so that a tap on the tab requests the list again.
    const Handler<> failed{this, [this] { m_CommonFrameUI->SetActiveTab(-1); }};
    m_List->Clear();
    HttpNetMgr().ArmyBaseOtherUser(
        Reply(&ArmyBaseOtherUserCBData::BaseOtherUserResCode).Then(HANDLER(SetHeroListItem)).Failed(failed));
}

void ArmyBaseLordSelectPopup::SetHeroListItem(const ArmyBaseOtherUserCBData& others)
{
    const TerritoryData& base = *CurrTerritory();
    std::vector<Candidate> candidates;
    if (const Hero lord = base.GetLordHero())
        candidates.push_back(CandidateOf(lord, true));
    for (const Hero& hero : base.GetMovableHeroDataListWithCorpsMaster(base.m_TerritoryID))
        candidates.push_back(CandidateOf(hero, hero->m_HiredID == others.LordHeroHiredID));
    std::ranges::copy_if(others.UserList, std::back_inserter(candidates),
                         [](const Candidate& other) { return !other->m_IsActionFlag; });
    m_List->Show<ArmyBaseLordSelectItemUI>("HeroItemUI", candidates,
                                           [this](ArmyBaseLordSelectItemUI& row) { row.m_OnHire = HANDLER(Hire); });
}

void ArmyBaseLordSelectPopup::Hire(int64_t hiredID)
{
    using Result = ArmyBaseHireLordHeroCBData;
    const auto refused = [](const Result& result)
    {
        GL::Inst().ShowAlertPopup(InvalidTargetTitle, InvalidTargetMessage, result.BaseChangeHeroResCode,
                                  HoldingSwitch::RequestArmyBaseInfo);
    };
    HttpNetMgr().ArmyBaseHireLordHero(hiredID, Reply(&Result::BaseChangeHeroResCode)
                                                   .Then(HANDLER(ClosePopup))
                                                   .Failed(HANDLER(ClosePopup))
                                                   .Invalid({Result::HIRELORD_FAIL_NOTMINE}, HoldingSwitch::GoToPrimary)
                                                   .Otherwise(refused));
}
