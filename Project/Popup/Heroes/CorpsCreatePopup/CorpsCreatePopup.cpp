#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"

#include "Project/Data/Hero/CorpsDraft.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Items.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreateFormationUI.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreateHeroUI.h"
#include "Project/Popup/Screen.h"

using Tab = GLEnum::CorpsCreatePopupType;
using enum Message;

namespace
{
using Result = HeroCorpsAssignCBData;

constexpr std::pair<Result::Code, Message> REFUSALS[] = {
    {Result::CORPS_FAIL_NOTEXISTCORPS, HeroCorpsErrorNotExistCorps},
    {Result::CORPS_FAIL_LORD, HeroCorpsErrorLord},
    {Result::CORPS_FAIL_INVALIDHERO, HeroCorpsErrorInvalidHero},
    {Result::CORPS_FAIL_ALREADYOTHERCORPS, HeroCorpsErrorAlreadyCorpHero},
    {Result::CORPS_FAIL_INVALIDFLAG, HeroCorpsErrorInvalidFlag},
    {Result::CORPS_FAIL_INVALIDFORMATION, HeroCorsErrorInvalidFormation},
    {Result::CORPS_FAIL_INVALIDPOSITIONHERO, HeroCorsErrorInvalidPositionHero},
    {Result::CORPS_FAIL_EXCEEDCORPS, HeroCorpsErrorExceedCorps},
    {Result::CORPS_FAIL_INVALIDCOOLTIME, HeroCorpsErrorCooltime},
    {Result::CORPS_FAIL_NOTCHANGED, HeroCorpsErrorNotChanged}};

std::string WithWaitingTime(Message question)
{
    const TimeSpan wait = TimeManager::GetTimeSpan(Tuning().m_HeroCorpsAssignInterval);
    return Words(question, StringUtil::TimeInWords(wait));
}
} // namespace

void CorpsCreatePopup::InitScripts()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    if (m_EditMode == Mode::None)
        m_EditMode = holding->IsArmyBase() ? Mode::ViewOnly : Mode::Normal;
    m_Draft = MakePtr<CorpsDraft>(holding, m_HeroCorpsData, m_CorpsMasterHeroUnitData);

    const View view = Contents();
    const auto setUp = [this](auto& tab)
    {
        tab.m_Draft = m_Draft;
        tab.m_IsViewOnly = m_EditMode == Mode::ViewOnly;
    };
    m_FormationUI = view["CorpTab"]->Add<CorpsCreateFormationUI>(setUp);
    m_HeroUI = view["HeroTab"]->Add<CorpsCreateHeroUI>(setUp);
    view.OnTap("Arrange", {this, [this] { SetActiveTab(int(Tab::Hero)); }});
    view.OnTap("Disband", HANDLER(OnRemoveBtnClick));
    view.OnTap("Create", HANDLER(OnCreateBtnClick));
    view.OnTap("Change", {this, [this] { GL::Inst().ShowAlertPopup(Title(), HeroCorpsErrorCooltime); }});
    m_Roster = holding->m_HeroDataDict.Keys();
    holding->HeroCountUpdatedCallBack.Add(HANDLER(OnRosterChanged));
    holding->HeroDataUpdatedCallBack.Add(HANDLER(ShowNewStats));
    holding->HeroStatResetCallBack.Add(HANDLER(ShowNewStats));
    TabbedFramePopupBase::InitScripts();
}

void CorpsCreatePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::CorpsCreatePopup, int(Tab::Count));
    if (m_EditMode == Mode::ViewOnly)
        m_CommonFrameUI->SetTitle(DisplayText(Caption::CorpsInfoView));
    else if (m_Draft->m_HeroCorpsData)
        m_CommonFrameUI->SetTitle(Title());
    SetActiveTip(false);
}

void CorpsCreatePopup::OnTabShown(int tabIndex)
{
    const bool showsHeroes = Tab(tabIndex) == Tab::Hero;
    if (showsHeroes && !m_Draft->m_CommanderHeroData)
    {
        GL::Inst().ShowAlertPopup(CreateCorpsTitle, CreateCorpsNotCommander);
        return SetActiveTab(int(Tab::Corp));
    }
    m_FormationUI->Node().SetActive(!showsHeroes);
    m_HeroUI->Node().SetActive(showsHeroes);
    if (showsHeroes)
        m_HeroUI->Refresh();
    else
        m_FormationUI->Refresh();
}

// If the commander has been dismissed, opens the first tab, where the player chooses another one. If the heroes are the
// same as before, redraws nothing, since the player may be dragging a hero.
void CorpsCreatePopup::OnRosterChanged()
{
    const std::vector<int64_t> roster = m_Draft->Holding().m_HeroDataDict.Keys();
    if (std::exchange(m_Roster, roster) == roster)
        return;
    const Ptr<TerritoryHeroData> commander = m_Draft->m_CommanderHeroData;
    const bool hasLeft = commander && !m_Draft->Holding().GetHeroData(commander->m_HiredID);
    if (hasLeft)
        m_Draft->SetCommander(nullptr);
    SetActiveTab(hasLeft ? int(Tab::Corp) : ActiveTab());
}

// Called when heroes have changed, for instance their levels.
void CorpsCreatePopup::ShowNewStats()
{
    if (m_HeroUI->Node().IsActive())
        m_HeroUI->ShowNewStats();
    else
        m_FormationUI->ShowCommander();
}

// ---- Saving the corps

std::string CorpsCreatePopup::Title() const
{
    return DisplayText(m_Draft->m_HeroCorpsData ? Caption::EditCorps : Caption::CreateCorps);
}

void CorpsCreatePopup::OnCreateBtnClick()
{
    if (m_EditMode == Mode::ViewOnly)
        return HidePopup();
    if (!m_Draft->m_CommanderHeroData->IsExistInTerritory())
        return GL::Inst().ShowAlertPopup(Title(), HeroAttrTransFailTerritory);
    m_HeroUI->Refresh();
    if (m_Draft->IsUnchanged())
        GL::Inst().ShowAlertPopup(Title(), HeroCorpsErrorNotChanged);
    else if (std::ranges::any_of(m_Draft->Members(), [](const auto& hero) { return hero->GetCorpsUnitCount() > 0; }))
        Confirm(Title(), HeroCorpsArmunitMoveToCommander, HANDLER(ConfirmAssignment));
    else
        ConfirmAssignment();
}

void CorpsCreatePopup::ConfirmAssignment()
{
    const auto send = [this]
    {
        // The commander may have left while the question was open.
        if (const Ptr<TerritoryHeroData> commander = m_Draft->m_CommanderHeroData)
            Send(Title(), commander->m_HiredID, m_Draft->m_CorpsHeroDict);
    };
    Confirm(Title(), WithWaitingTime(HeroCorpsConfirm), {this, send});
}

void CorpsCreatePopup::OnRemoveBtnClick()
{
    const DisplayText title = Caption::RemoveCorps;
    Confirm(title, WithWaitingTime(HeroCorpsRemoveConfirm), {this, [this, title] { Send(title, -1, {}); }});
}

// After a refusal the popup closes, since the holding has changed and the draft no longer fits it.
void CorpsCreatePopup::Send(const std::string& title, int64_t masterHiredID, const OrderedMap<int, int64_t>& positions)
{
    auto reply = Reply(&Result::AssignResCode).Then(HANDLER(HidePopup));
    for (const auto& [code, message] : REFUSALS)
        reply.Alert(code, title, message, HANDLER(HidePopup));
    HttpNetMgr().HeroCorpsAssign(m_Draft->CorpsID(), masterHiredID, m_Draft->m_CorpsFlagID,
                                 int(m_Draft->m_SelectFormation), positions, reply);
}
