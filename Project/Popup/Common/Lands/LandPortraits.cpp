#include "Project/Popup/Common/Lands/LandPortraits.h"

#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"
#include "Project/Popup/Common/Heroes/HeroStarsUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonLandProfileUI, "land-portrait");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonArmyBaseProfileUI, "army-base-portrait");

namespace
{
constexpr std::string_view LAND_ATLAS = "LandProfiles";

std::string PictureOf(const KingdomLandData& land, GLEnum::KingdomActionType action)
{
    using enum GLEnum::KingdomActionType;
    switch (action)
    {
    case Capture: return SNConst::GetCaptureLandProfileSpriteName();
    case TotalExploration: return SNConst::GetTotalExplorationLandProfileSpriteName();
    case LostBase: return SNConst::GetLandLoserProfileSpriteName();
    default: return SNConst::GetKingdomLandProfileSpriteName(land.m_LandType, land.IsEmpty(), land.IsNormalState());
    }
}

void ShowFlag(Sprite& flag, const std::string& spriteName)
{
    flag.SetSprite(GL::Inst().LoadResMgrArmUnitProfileAtlas(), spriteName);
    flag.Node().SetActive(true);
}
} // namespace

// ---- Pictures of a kingdom's lands

void PopupCommonLandProfileUI::FindObjects()
{
    m_CorpsFlagSprite = Node().Find<Sprite>("CorpsFlagSprite");
    m_LordProfileSprite = Node().Find<Sprite>("LordProfileSprite");
}

void PopupCommonLandProfileUI::SetData(const Ptr<KingdomLandData>& land, GLEnum::KingdomActionType action)
{
    m_LandData = land;
    if (!ShowIf(bool(land)))
        return;
    SetPicture(Atlas::Find(LAND_ATLAS), PictureOf(*land, action));
    SetName(action == GLEnum::KingdomActionType::Capture ? DisplayText(Message::HeroCaptureField)
                                                         : Literal(land->LandNameForUI()));
    m_CorpsFlagSprite->Node().SetActive(false);
    SetLord(land->m_LordHeroData);
}

void PopupCommonLandProfileUI::SetLord(const Ptr<HeroUnitData>& lord)
{
    if (!m_LordProfileSprite)
        return;
    m_LordProfileSprite->Node().SetActive(bool(lord));
    if (lord)
        ShowHeroFace(*m_LordProfileSprite, *lord);
}

void PopupCommonLandProfileUI::SetIntercepted(const Ptr<HeroUnitData>& hero, int corpsFlagID)
{
    if (!m_LandData || !hero)
        return;
    ShowHeroFace(*m_ProfileSprite, *hero);
    SetName(hero->Name());
    if (corpsFlagID != -1)
        ShowFlag(*m_CorpsFlagSprite, SNConst::GetCorpFlagSpriteName(corpsFlagID));
}

void PopupCommonLandProfileUI::ShowProfilePopup()
{
    PopupMgr().ShowPopup<KingdomLandInfoPopup>()->m_SelectedLandData = m_LandData;
}

// ---- Pictures of army bases

void PopupCommonArmyBaseProfileUI::FindObjects()
{
    m_CorpsFlagSprite = Node().Find<Sprite>("CorpsFlagSprite");
    m_Stars = Node().Find<HeroStarsUI>("Stars");
}

void PopupCommonArmyBaseProfileUI::SetData(const Ptr<ArmyBaseLandData>& land, bool showCorpsFlag)
{
    m_LandData = land;
    if (!ShowIf(bool(land)))
        return;
    const Ptr<HeroUnitData> lord = land->IsGuild() ? land->m_LordHeroData : nullptr;
    m_Stars->SetGrade(lord ? lord->m_Grade : 0);
    m_CorpsFlagSprite->Node().SetActive(false);
    if (lord)
    {
        ShowHeroFace(*m_ProfileSprite, *lord);
        return SetName(Literal(DM::GetHeroUnitName(lord, land->m_UserNickName)));
    }
    SetPicture(Atlas::Find(LAND_ATLAS), SNConst::GetKingdomLandProfileSpriteName(land->m_LandType, false, false));
    SetName(Literal(land->LandName()));
    if (showCorpsFlag && land->m_LordCorpsFlagID != -1)
        ShowFlag(*m_CorpsFlagSprite, SNConst::GetCorpFlagIconSpriteName(land->m_LordCorpsFlagID));
}

void PopupCommonArmyBaseProfileUI::ShowProfilePopup()
{
    PopupMgr().ShowPopup<ArmyBaseLandInfoPopup>()->m_ArmyBaseLandData = m_LandData;
}
