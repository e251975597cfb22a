#include "Project/Popup/Army/MilitaryDetailPopup/MilitaryDetailPopup.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Army/ArmyFigures.h"

void MilitaryDetailPopup::InitScripts()
{
    View(m_PopupPanelObj).OnTap("ContentsUI/Close", HANDLER(HidePopup));
    if (m_ActionData && m_ActionData->m_MasterHeroData)
        SetMilitaryUIData();
    else
        HidePopup();
    MainFramePopupBase::InitScripts();
}

void MilitaryDetailPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::MilitaryDetailPopup);
    SetActiveTip(false);
}

void MilitaryDetailPopup::SetMilitaryUIData()
{
    const Ptr<TerritoryData> holding = CurrTerritory();
    std::vector<Ptr<HeroUnitData>> heroes;
    const auto units = MakePtr<ArmCorpsData>();
    for (const Ptr<TerritoryHeroData>& hero : holding->GetHeroData(m_ActionData->m_HeroHiredIDList))
    {
        heroes.push_back(hero);
        for (const auto& [type, count] : hero->m_ArmCorpsData.m_ArmUnitDict)
            units->AddArmUnitCount(type, count);
    }
    std::ranges::stable_partition(heroes, [this](const auto& hero)
                                  { return hero->m_ID == m_ActionData->m_MasterHeroData->m_ID; });
    ShowMarchDetail(Contents(), heroes, units);
}
