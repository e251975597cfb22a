#include "Project/Popup/Marches/ForceDetailPopups/ForceDetailPopups.h"

#include "Project/Data/Hero/DispatchHeroData.h"
#include "Project/Data/March/KingdomActionReqData.h"
#include "Project/Data/Territory/NeighborData.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;

void ForceDetailPopupBase::ShowForce(const Heroes& heroes, const Heroes& leaders, const std::string& userNickName)
{
    if (heroes.empty() || !heroes.front())
        return HidePopup();

    const auto units = MakePtr<ArmCorpsData>();
    for (const Hero& leader : leaders)
        for (const auto& [type, count] : leader->m_ArmCorpsData.m_ArmUnitDict)
            units->AddArmUnitCount(type, count);

    const View view = Contents();
    view.OnTap("Close", HANDLER(HidePopup));
    ShowMarchDetail(view, {heroes.begin(), heroes.end()}, units, userNickName);
    view.Get<CommonListUI>("Units")->ShowEmptyMessage(units->GetArmUnitList().empty(),
                                                      Message::KingdomActionNoArmUnitMessage);
}

void KingdomActionDetailPopup::InitScripts()
{
    const Heroes heroes = m_ActionReqData ? m_ActionReqData->HeroList() : Heroes();
    ShowForce(heroes, heroes);
    ForceDetailPopupBase::InitScripts();
}

void KingdomActionDetailPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MilitaryDetailPopup);
    SetActiveTip(false);
}

void DispatchDetailPopup::InitScripts()
{
    const Hero commander = m_DispatchHeroData->TerritoryHeroData();
    Heroes heroes = {commander};
    if (m_DispatchHeroData->IsCorps())
        for (const Hero& member :
             CurrTerritory()->GetHeroData(CurrTerritory()->GetDispatchCorpsHiredIDList(m_DispatchHeroData->m_CorpsID)))
            if (member->m_HiredID != m_DispatchHeroData->m_HiredID)
                heroes.push_back(member);
    ShowForce(heroes, {commander}, m_IsMine ? "" : m_DispatchHeroData->m_LandData->m_UserNickName);
    ForceDetailPopupBase::InitScripts();
}

void DispatchDetailPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MilitaryDetailPopup);
    m_CommonFrameUI->SetTitle(Words(m_IsMine ? Caption::MainQuick_DispatchingHero : Caption::MainQuick_DispatchedHero));
    SetActiveTip(false);
}
