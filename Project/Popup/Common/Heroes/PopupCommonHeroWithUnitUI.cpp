#include "Project/Popup/Common/Heroes/PopupCommonHeroWithUnitUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonHeroWithUnitUI, "hero-with-unit");

void PopupCommonHeroWithUnitUI::FindObjects()
{
    if (m_Profile)
        return;
    const View view = Node();
    m_Profile = view.Get<PopupCommonHeroProfileUI>("HeroProfileUI");
    m_UnitLabel = view.Get<Label>("UnitLabel");
    m_Mask = view["MaskSprite"];
    view.On(ButtonTrigger::OnClick, "", HANDLER(OnMaskClick));
}

void PopupCommonHeroWithUnitUI::SetData(Ptr<TerritoryHeroData> hero, bool isSelect)
{
    m_TerritoryHeroData = std::move(hero);
    SetSelect(isSelect);
    UpdateUI();
}

void PopupCommonHeroWithUnitUI::UpdateUI()
{
    constexpr int64_t MAX_UNIT_COUNT = 99'999;
    m_Profile->SetData(m_TerritoryHeroData);
    if (m_TerritoryHeroData)
        m_UnitLabel->SetText(StringUtil::GetCountString(MAX_UNIT_COUNT, m_TerritoryHeroData->GetAllArmUnitCount()));
    Node().SetActive(bool(m_TerritoryHeroData));
}

void PopupCommonHeroWithUnitUI::SetSelect(bool isSelect)
{
    FindObjects();
    m_IsSelect = isSelect;
    m_Mask->SetActive(!isSelect);
}

void PopupCommonHeroWithUnitUI::UpdateLevelUI(int level)
{
    FindObjects();
    m_Profile->UpdateLevelUI(level);
}

void PopupCommonHeroWithUnitUI::ShowProfilePopup(const Ptr<TerritoryData>& holding, const Ptr<HeroUnitData>& hero)
{
    PopupCommonHeroProfileUI::ShowProfilePopup(holding, hero);
}

void PopupCommonHeroWithUnitUI::OnMaskClick()
{
    if (!m_MaskClickCallBack)
        return;
    PlayButtonSound();
    SetSelect(!m_IsSelect);
    m_MaskClickCallBack.CallIfAlive(m_TerritoryHeroData, m_IsSelect);
}
