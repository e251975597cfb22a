#include "Project/Popup/Common/Corps/PopupCommonCorpsProfileUI.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Hero/HeroCorpsData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Popup/Heroes/CorpsCreatePopup/CorpsCreatePopup.h"
#include "Project/Popup/Screen.h"

using namespace GLEnum;

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonCorpsProfileUI, "corps-profile");

void PopupCommonCorpsProfileUI::Read(const Attributes& attributes)
{
    m_ShowSubInfo = attributes.Flag("corps-name", m_ShowSubInfo);
    m_IsHideMode = attributes.Text("empty") == "hide";
    m_OpensCorps = attributes.Flag("tap", m_OpensCorps);
}

void PopupCommonCorpsProfileUI::FindObjects()
{
    if (m_Picture)
        return;
    const View view = Node();
    m_Picture = view.Get<Sprite>("ProfileSprite");
    m_NameLabel = view.Get<Label>("CorpsNameLabel");
    m_CommanderMark = view["CorpsCommanderUI"];
    view.OnTap("", HANDLER(OnProfileClick));
}

void PopupCommonCorpsProfileUI::SetFlag(int flagID)
{
    if (flagID < 0)
        return Show(nullptr, "", "");
    Show(GL::Inst().LoadResMgrArmUnitProfileAtlas(), SNConst::GetCorpFlagSpriteName(flagID),
         Words(Caption::CorpsName, flagID + 1));
}

void PopupCommonCorpsProfileUI::SetHero(const Ptr<TerritoryHeroData>& hero)
{
    const TerritoryData* holding = hero ? hero->m_TerritoryData.Get() : nullptr;
    const BuildingType building = holding ? holding->GetHeroLandBuildingType(hero->m_HiredID) : BuildingType::None;
    if (building != BuildingType::None)
        return Show(Atlas::Find("BuildingProfiles"), SNConst::GetBLDGProfileSpriteName(building),
                    StringUtil::GetBuildingName(building));

    const Ptr<HeroCorpsData> corps = holding ? holding->GetHeroCorpsData(hero->m_HiredID) : nullptr;
    if (!corps)
    {
        Show(nullptr, "", DisplayText(Caption::NotBelongCorps));
        if (m_IsHideMode)
            Node().SetActive(false);
        return;
    }
    SetFlag(corps->m_CorpsFlagID);
    m_HeroCorpsData = corps;
    m_CommanderMark->SetActive(corps->IsCorpsMaster(*hero));
    Node().Get<TouchArea>()->SetEnabled(m_OpensCorps);
}

void PopupCommonCorpsProfileUI::Show(std::shared_ptr<Atlas> atlas, const std::string& picture, const std::string& name)
{
    FindObjects();
    m_HeroCorpsData = nullptr;
    m_Picture->SetSprite(std::move(atlas), picture);
    m_NameLabel->SetText(name);
    View(Node()).Show("CorpsNameUI", m_ShowSubInfo && !name.empty());
    m_CommanderMark->SetActive(false);
    Node().Get<TouchArea>()->SetEnabled(false);
    if (m_IsHideMode && !picture.empty())
        Node().SetActive(true);
}

void PopupCommonCorpsProfileUI::OnProfileClick()
{
    if (m_HeroCorpsData)
        PopupMgr().ShowPopup<CorpsCreatePopup>()->m_HeroCorpsData = m_HeroCorpsData;
}
