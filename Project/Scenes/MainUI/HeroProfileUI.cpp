#include "Project/Scenes/MainUI/HeroProfileUI.h"

#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Global/Managers/Scene/CurrSceneType.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapScene.h"

void HeroProfileUI::OnCreate()
{
    View(Node()).OnTap("LandProfileUI", HANDLER(OnArmyBaseProfileClick));
}

void HeroProfileUI::OnHoldingChanged()
{
    if (!m_Holding)
        return;
    Listen(m_User->UserInfoDataUpdatedCallBack, HANDLER(UpdateProfileUI));
    Listen(m_Holding->LordHeroUpdatedCallBack, HANDLER(UpdateProfileUI));
    Listen(m_Holding->HeroDataUpdatedCallBack, HANDLER(UpdateProfileUI));
    UpdateProfileUI();
}

void HeroProfileUI::UpdateProfileUI()
{
    const View view(Node());
    const bool isArmyBase = m_Holding->IsArmyBase();
    view.Show("Lord", !isArmyBase);
    view.Show("LandProfileUI", isArmyBase);
    if (isArmyBase)
    {
        view.SetSprite("LandProfileUI/ProfileSprite",
                       SNConst::GetKingdomLandProfileSpriteName(m_Holding->m_KingdomLandType, false, false));
        return view.SetText("NameLabel", Literal(m_Holding->Name()));
    }
    const Ptr<TerritoryHeroData> lord = m_Holding->GetLordHero();
    view.Get<PopupCommonHeroProfileUI>("Lord")->SetData(lord, m_Holding);
    view.SetText("NameLabel", Literal(DM::GetHeroUnitName(lord, m_User->m_NickName)));
}

void HeroProfileUI::OnArmyBaseProfileClick()
{
    const Ref<MapScene> scene = MapScene::Current();
    if (!scene)
        return;
    const ArmyBaseData& bases = *m_User->m_ArmyBaseData;
    if (CurrSceneType() != GLEnum::SceneType::ArmyBaseScene || bases.KingdomID() != m_Holding->m_KingdomID)
        return scene->GoToArmyBases(m_Holding->m_WorldID);
    if (const Ptr<ArmyBaseLandData> land = bases.GetArmyBaseData(m_Holding->m_TerritoryID))
        scene->MoveFocusLandID(land->LandID());
}
