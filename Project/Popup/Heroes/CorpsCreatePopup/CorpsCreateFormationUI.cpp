#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreateFormationUI.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Data/Army/FormationData.h"
#include "Project/Data/Hero/CorpsDraft.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/FormationPlaces.h"
#include "Project/Popup/Heroes/CorpsFlagSelectPopup/CorpsFlagSelectPopup.h"
#include "Project/Popup/Heroes/HeroSelectPopup/HeroSelectPopup.h"
#include "Project/Popup/Screen.h"

using GLEnum::HeroFormation;
using enum Message;

namespace
{
constexpr Vec2 ICON_GAP{58, 44};
constexpr Vec2 CHOICE_STEP{114, -110};
constexpr size_t CHOICES_IN_A_LINE = 5;
constexpr TweenTiming FORMING = {.duration = 0.2f};
} // namespace

void CorpsCreateFormationUI::OnCreate()
{
    const View view = Node();
    view.OnTap("ChangeCommander", HANDLER(OnCommanderBtnClick));
    view.OnTap("ChangeFlag", HANDLER(OnFlagBtnClick));
    view.Show("ChangeCommander", !m_IsViewOnly);
    view.Show("ChangeFlag", !m_IsViewOnly && !m_Draft->IsStanding());
    view.Show("Disband", !m_IsViewOnly && m_Draft->IsStanding());
}

// ---- Drawing the commander and formations

void CorpsCreateFormationUI::Refresh()
{
    ShowCommander();
    View(Node()).Get<PopupCommonCorpsProfileUI>("Flag")->SetFlag(m_Draft->m_CorpsFlagID);
    DrawChoices();
    DrawPicture();
}

void CorpsCreateFormationUI::ShowCommander()
{
    View(Node()).Get<PopupCommonHeroProfileUI>("Commander")->SetData(m_Draft->m_CommanderHeroData);
}

void CorpsCreateFormationUI::DrawChoices()
{
    const Ptr<TerritoryHeroData> commander = m_Draft->m_CommanderHeroData;
    const std::vector<HeroFormation> order = HeroUnitData::FormationOrder();
    const auto fill = [&](View cell, size_t index)
    {
        const HeroFormation formation = order[index];
        const Ptr<FormationData> data = DM::Inst().GetFormationData(formation);
        const bool isKnown = commander->FormationDict().Get(formation);
        cell[""]->SetName(NameOf(formation));
        cell.SetSprite("Icon", data ? data->m_ProfileSpriteName : "");
        cell.Show("Lock", !isKnown);
        cell.Show("Chosen", formation == m_Draft->m_SelectFormation);
        if (isKnown && formation != m_Draft->m_SelectFormation && !m_IsViewOnly)
            cell.OnTap("", {this, [this, formation] { SelectFormation(formation); }});
    };
    View(Node()).Show("HintLabel", !commander);
    View(Node()).Repeat("Choice", commander ? order.size() : 0, CHOICE_STEP, fill, CHOICES_IN_A_LINE);
}

void CorpsCreateFormationUI::DrawPicture()
{
    const Ptr<FormationData> formation = DM::Inst().GetFormationData(m_Draft->m_SelectFormation);
    if (!formation)
        return;
    const View view = View(Node()).At("Description");
    view.SetText("NameLabel", formation->Title());
    view.SetText("DescLabel", formation->Description());
    view.SetSprite("FormationIcon", formation->m_ProfileSpriteName);

    const FormationPlaces& places = PlacesInPicture(m_Draft->m_SelectFormation);
    const Ptr<TerritoryHeroData> commander = m_Draft->m_CommanderHeroData;
    view.Show("CommanderMark", bool(commander));
    view["CommanderMark"]->SetPosition(places.front() * ICON_GAP);
    if (commander)
        view.SetSprite("CommanderMark/Section", SNConst::GetArmMarkSpriteName(commander->m_ArmSectionType));

    const auto positions = formation->PositionDataList();
    view.Repeat("Mark", std::min(positions.size(), places.size() - 1), {},
                [&](View mark, size_t index)
                {
                    mark.SetSprite("", SNConst::GetArmMarkSpriteName(positions[index]->m_ArmSection));
                    AddTween<TweenPosition>(mark[""], Vec2(), places[index + 1] * ICON_GAP, FORMING);
                    AddTween<TweenAlpha>(mark[""], 0.f, 1.f, FORMING);
                });
}

// ---- Choosing commander, flag and formation

void CorpsCreateFormationUI::ConfirmReset(Handler<> change)
{
    if (m_Draft->m_CorpsHeroDict.IsEmpty())
        change();
    else
        Confirm(CreateCorpsTitle, CreateCorpsResetConfirm, std::move(change));
}

void CorpsCreateFormationUI::OnCommanderBtnClick()
{
    if (m_Draft->m_CommanderHeroData && !m_Draft->m_CommanderHeroData->IsExistInTerritory())
        GL::Inst().ShowAlertPopup(m_Draft->IsStanding() ? Caption::EditCorps : Caption::CreateCorps,
                                  HeroAttrTransFailTerritory);
    else
        ConfirmReset(HANDLER(PickCommander));
}

void CorpsCreateFormationUI::PickCommander()
{
    const auto popup = PopupMgr().ShowPopup<HeroSelectPopup>();
    popup->m_HeroSelectionType = GLEnum::HeroSelectionType::CorpsComdHero;
    popup->m_CurSelectedHeroData = m_Draft->m_CommanderHeroData;
    popup->SelectHeroCallBack = {this, [this](Ptr<TerritoryHeroData> hero)
                                 {
                                     m_Draft->SetCommander(std::move(hero));
                                     Refresh();
                                 }};
}

void CorpsCreateFormationUI::OnFlagBtnClick()
{
    std::vector<int> flags = m_Draft->Holding().GetCorpsFlagList();
    if (flags.empty())
        return;
    const auto popup = PopupMgr().ShowPopup<CorpsFlagSelectPopup>();
    popup->m_SelectableFlagIDList = std::move(flags);
    popup->m_SelectCorpFlagCallBack = {this, [this](int flagID)
                                       {
                                           m_Draft->SetFlag(flagID);
                                           Refresh();
                                       }};
}

void CorpsCreateFormationUI::SelectFormation(HeroFormation formation)
{
    ConfirmReset({this, [this, formation]
                  {
                      m_Draft->SetFormation(formation);
                      Refresh();
                  }});
}
