#include "Project/Scenes/ArmyBaseScene/UI/ArmyBaseLandUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/ArmyBase/ArmyBaseData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Popup/ArmyBases/ArmyBaseLandInfoPopup/ArmyBaseLandInfoPopup.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MapSigns.h"

using GLEnum::ArmyBaseLandHoldingType;
using GLEnum::KingdomActionType;

namespace
{
constexpr int LORD_DEPTH = 8;
constexpr float RING_FADE_OUT = 0.3f;

bool HasBadge(const ActionData& march)
{
    const bool isHelp =
        march.m_ActionType == KingdomActionType::BaseConvoy || march.m_ActionType == KingdomActionType::BaseMoving;
    return !march.m_IsEnemyData || (isHelp && march.RemainingSeconds() >= 1);
}
} // namespace

void ArmyBaseLandUI::OnCreate()
{
    View(Node()).OnTap("", HANDLER(OnClick));
}

void ArmyBaseLandUI::OnClick()
{
    PopupMgr().ShowPopup<ArmyBaseLandInfoPopup>()->m_ArmyBaseLandData = m_ArmyBaseLandData;
}

void ArmyBaseLandUI::SetData(const Ptr<ArmyBaseLandData>& land, const std::string& notice)
{
    m_ArmyBaseLandData = land;
    if (land->m_LandType == GLEnum::KingdomLandType::ArmyBaseCapital)
        ShowNotice(View(Node())["NoticeUI"], Text::Trim(notice));
    UpdateLandUIData();
}

void ArmyBaseLandUI::UpdateLandUIData()
{
    const ArmyBaseLandData& land = *m_ArmyBaseLandData;
    const View view(Node());
    ShowLandName(view["NameUI"], land.LandNameForUI());
    ShowMapFace(*view.Get<Sprite>("LordProfileSprite"), land.m_LordHeroData, LORD_DEPTH);
    view.Get<CommonUserSymbolUI>("FlagUI")->SetData(land.m_LordMarkID, land.m_LordMarkColorID, land.m_LordFlagID,
                                                    land.m_LordFlagColorID);
    ShowGuildSign(view["GuildUI"], {land.m_GuildID, land.m_GuildName, land.m_GuildMarkID});

    const ArmyBaseLandHoldingType type =
        IsWithinReach() ? land.ArmyBaseLandHoldingType() : ArmyBaseLandHoldingType::None;
    SetRing(type);
    view.Show("ArrowUI", type != ArmyBaseLandHoldingType::None);
    view.SetSprite("ArrowSprite", SNConst::ArmyBaseArrowSpriteName(type));
    view["ArrowUI"]->SetY(view[land.m_LordHeroData ? "AboveLord" : "LordProfileSprite"]->Position().y);
}

// From a town or shrine, the player can act at every army base. From an army base, the player can act only there, at
// bases that a route connects with it, and at bases with the player's heroes.
bool ArmyBaseLandUI::IsWithinReach() const
{
    const ArmyBaseLandData& land = *m_ArmyBaseLandData;
    const Ptr<TerritoryData> here = CurrTerritory();
    return !here || !here->IsArmyBase() || land.IsCurrBase() || land.m_HeroInBaseFlag || land.HasRouteFrom(*here);
}

void ArmyBaseLandUI::SetRing(ArmyBaseLandHoldingType type)
{
    if (std::exchange(m_CurrArmyBaseLandHoldingType, type) == type)
        return;
    if (const Ref<SceneObject> old = std::exchange(m_RingObj, nullptr))
    {
        old->SetName("FadingRing");
        AddTween<TweenAlpha>(old, 1.f, 0.f, {.duration = RING_FADE_OUT});
        DestroyAfter(old, RING_FADE_OUT);
    }
    if (type == ArmyBaseLandHoldingType::None)
        return;
    m_RingObj = View(Node())["SelectionSprite"]->Copy();
    m_RingObj->SetName("Ring");
    m_RingObj->Get<Sprite>()->SetSpriteName(SNConst::ArmyBaseSelectionSpriteName(type));
    m_RingObj->SetActive(true);
}

void ArmyBaseLandUI::UpdateActionUIData(const std::vector<Ptr<ActionData>>& marches)
{
    std::vector<Ptr<ActionData>> coming;
    for (const Ptr<ActionData>& march : marches)
        if (march->m_TargetLandData->m_LandIndex == m_ArmyBaseLandData->m_LandIndex && HasBadge(*march))
            coming.push_back(march);
    ShowMarchBadge(Node().Find("ActionUI"), coming);
}
