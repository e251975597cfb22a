#include "Project/Popup/Shrines/HellgateUserMngPopup/HellgateUserMngPopup.h"

#include "Engine/Core/Sort.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Data/Shrine/ShrineExplorationData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/List/FilledRow.h"
#include "Project/Popup/Mail/MessageListPopup/MessageListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Shrines/HellgateUserInvitePopup/HellgateUserInvitePopup.h"

using enum Message;

namespace
{
using Explorer = ShrineExplorationInfoData::ExploreHeroData;

constexpr int64_t MAX_COUNT = 99'999;
constexpr int64_t MAX_HP_COUNT = 9'999;
constexpr float COUNT_SPACE = 220;

std::string NameOf(const Explorer& explorer)
{
    return DM::GetHeroUnitName(explorer.HeroUnitData(), explorer.m_UserNickName);
}

std::string FigureOf(int value, int64_t countMax)
{
    return value == -1 ? StringUtil::GetNoInfoSimbol() : StringUtil::GetCountString(countMax, value);
}

template <int Explorer::*FIGURE>
int HighestFirst(const Explorer& a, const Explorer& b)
{
    return Compare(b.*FIGURE, a.*FIGURE);
}

// A column title, and the sort order after the first tap on it.
struct Column
{
    const char* title;
    int (*compare)(const Explorer&, const Explorer&);
};
constexpr Column COLUMNS[] = {
    {"Reset", [](const Explorer& a, const Explorer& b) { return Compare(a.m_OrderSeq, b.m_OrderSeq); }},
    {"HeroName", [](const Explorer& a, const Explorer& b) { return Text::CompareIgnoringCase(NameOf(a), NameOf(b)); }},
    {"Level", HighestFirst<&Explorer::m_Level>},
    {"UserName", [](const Explorer& a, const Explorer& b)
     { return Text::CompareIgnoringCase(a.m_UserNickName, b.m_UserNickName); }},
    {"AtkPoint", HighestFirst<&Explorer::m_AttackPoint>},
    {"DefPoint", HighestFirst<&Explorer::m_ArmorPoint>},
    {"HP", HighestFirst<&Explorer::m_HitPoint>},
};
} // namespace

HellgateUserMngPopup& HellgateUserMngPopup::Show(const Ptr<ShrineExplorationInfoData>& party)
{
    HellgateUserMngPopup& popup = *PopupMgr().ShowPopup<HellgateUserMngPopup>();
    popup.m_Party = party;
    return popup;
}

void HellgateUserMngPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HellgateUserMngPopup);
    m_CommonFrameUI->SetTipSpace(COUNT_SPACE);
    m_ExploreHeroList = m_Party->ExploreHeroList(false);
    if (IsOut())
        std::ranges::copy(m_Party->NotExploreHeroList(), std::back_inserter(m_ExploreHeroList));
    m_ChosenIDs = ChosenBefore();

    const View view = m_PopupPanelObj;
    m_List = PlainListUI::On(view["ListUI"], NoPartyMemeber);
    for (size_t column = 0; column < std::size(COLUMNS); ++column)
        view.At("Titles").On(ButtonTrigger::OnClick, COLUMNS[column].title, {this, [=, this] { SortClick(column); }});
    view.Show("SelectAll", !IsOut());
    view.Show("Invite", !IsOut());
    view.OnTap("SelectAll", HANDLER(OnSelectAllBtnClick));
    view.OnTap("Invite", HANDLER(OnInviteBtnClick));
    view.OnTap("Select", HANDLER(OnSelectBtnClick));
    ShowRows();
}

void HellgateUserMngPopup::DestroyPopup()
{
    if (m_IsExplorationDataUpdate)
        Report(m_ExplorationDataUpdateCallBack);
    MainFramePopupBase::DestroyPopup();
}

bool HellgateUserMngPopup::IsGathering() const
{
    return m_Party->m_ExplorationStatus == GLEnum::ExplorationStatus::Ready;
}

bool HellgateUserMngPopup::IsOut() const
{
    return m_Party->m_ExplorationStatus == GLEnum::ExplorationStatus::Exploring;
}

int HellgateUserMngPopup::Places() const
{
    return m_Party->ShrineExplorationData()->m_MemberMaxCount;
}

std::set<int64_t> HellgateUserMngPopup::ChosenBefore() const
{
    std::set<int64_t> ids;
    for (const Ptr<Explorer>& explorer : m_Party->JoinHeroList(false))
        ids.insert(explorer->m_HiredID);
    return ids;
}

void HellgateUserMngPopup::ShowRows()
{
    View(m_PopupPanelObj).SetText("MemberLabel", Words(Caption::ExploreMembers, m_ChosenIDs.size(), Places()));
    ShowFilledRows(*m_List, "PartyItemUI", m_ExploreHeroList, std::bind_front(&HellgateUserMngPopup::FillRow, this));
}

void HellgateUserMngPopup::FillRow(View row, const Ptr<Explorer>& explorer)
{
    row.Show("CheckBox", IsGathering());
    row.Show("Tick", m_ChosenIDs.contains(explorer->m_HiredID));
    row.Show("AbsenceIconSprite", !explorer->m_IsExplore);
    row.Get<PopupCommonHeroProfileUI>("Portrait")->SetForeign(explorer->HeroUnitData(), explorer->m_UserNickName);
    row.SetText("HeroName", Literal(NameOf(*explorer)));
    row.SetText("Level", FigureOf(explorer->m_Level, MAX_COUNT));
    row.SetText("UserName", Literal(explorer->m_UserNickName));
    row.SetText("AtkPoint", FigureOf(explorer->m_AttackPoint, MAX_COUNT));
    row.SetText("DefPoint", FigureOf(explorer->m_ArmorPoint, MAX_COUNT));
    row.SetText("HP", FigureOf(explorer->m_HitPoint, MAX_HP_COUNT));
    row.OnTap("CheckBox", {this, [=, this] { Toggle(explorer->m_HiredID); }});
    row.OnTap("Mail", {this, [=] { MessageListPopup::WriteTo(explorer->m_UserNickName); }});
}

void HellgateUserMngPopup::SortClick(size_t column)
{
    m_IsDesc = std::exchange(m_SortColumn, column) == column && !m_IsDesc;
    const auto compare = COLUMNS[column].compare;
    StableSort(m_ExploreHeroList,
               [&](const auto& a, const auto& b) { return m_IsDesc ? compare(*b, *a) : compare(*a, *b); });
    m_List->Clear();
    ShowRows();
}

void HellgateUserMngPopup::Toggle(int64_t hiredID)
{
    if (!m_ChosenIDs.erase(hiredID))
        m_ChosenIDs.insert(hiredID);
    ShowRows();
}

void HellgateUserMngPopup::OnSelectAllBtnClick()
{
    if (m_ChosenIDs.size() == m_ExploreHeroList.size())
        m_ChosenIDs.clear();
    else
        for (const Ptr<Explorer>& explorer : m_ExploreHeroList)
            m_ChosenIDs.insert(explorer->m_HiredID);
    ShowRows();
}

void HellgateUserMngPopup::OnInviteBtnClick()
{
    // `m_Party` may be outdated, so take the time of the last invitation from the holding's current record.
    const Ptr<ShrineExplorationInfoData> listed =
        CurrTerritory()->GetShrineExplorationInfoData(m_Party->m_ExplorationID);
    const DateTime next =
        (listed ? listed : m_Party)->m_InviteTime.AddSeconds(double(Tuning().m_ShrineExpInviteInterval));
    if (TimeMgr().ServerTime() < next)
        GL::Inst().ShowAlertPopup(HeroInviteTitle,
                                  Words(HeroInviteCoolTime, StringUtil::TimeInWords(TimeMgr().GetRemainTime(next))));
    else
        PopupMgr().ShowPopup<HellgateUserInvitePopup>()->m_ShrineExplorationInfoData = m_Party;
}

void HellgateUserMngPopup::OnSelectBtnClick()
{
    if (m_ChosenIDs == ChosenBefore())
        return ClosePopup();
    if (const int surplus = int(m_ChosenIDs.size()) - Places(); surplus > 0)
        return GL::Inst().ShowAlertPopup(HeroSelectTitle, Words(ExploreOverSelectHero, Places(), surplus));

    std::vector<int64_t> hiredIDs;
    for (const Ptr<Explorer>& explorer : m_Party->ExploreHeroList(false))
        if (m_ChosenIDs.contains(explorer->m_HiredID))
            hiredIDs.push_back(explorer->m_HiredID);
    const Handler<> closeChanged = {this, [this]
                                    {
                                        m_IsExplorationDataUpdate = true;
                                        ClosePopup();
                                    }};
    using Result = ShrineExpMemberChoiceCBData;
    HttpNetMgr().ShrineExpMemberChoice(
        m_Party->m_ExplorationID, hiredIDs,
        Reply(&Result::ChoiceResCode)
            .Behind(Cover::Quiet)
            .Then(closeChanged)
            .Invalid({Result::CHOICE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Invalid({Result::CHOICE_FAIL_INVALIDEXPLORATION, Result::CHOICE_FAIL_ALREADYEXPLORATION,
                      Result::CHOICE_FAIL_INVALIDMEMBER},
                     closeChanged)
            .Failed(closeChanged));
}
