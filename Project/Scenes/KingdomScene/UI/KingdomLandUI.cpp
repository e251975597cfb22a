#include "Project/Scenes/KingdomScene/UI/KingdomLandUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tweens.h"
#include "Project/Data/Kingdom/KingdomData.h"
#include "Project/Data/March/ActionData.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Lands/KingdomLandInfoPopup/KingdomLandInfoPopup.h"
#include "Project/Scenes/MapSigns.h"

using GLEnum::FeedbackType;
using GLEnum::KingdomActionType;
using GLEnum::KingdomLandType;

namespace
{
FeedbackType FeedbackOf(KingdomActionType action, const KingdomLandData& target)
{
    if (action == KingdomActionType::Scouting)
        return FeedbackType::Scout;
    if (action != KingdomActionType::Attack)
        return FeedbackType::None;
    if (target.IsCrack())
        return target.m_LandType == KingdomLandType::Crack ? FeedbackType::CrackAttack : FeedbackType::BigCrackAttack;
    return target.IsResourceVil() ? FeedbackType::VilAttack : FeedbackType::None;
}
} // namespace

void KingdomLandUI::OnCreate()
{
    const View view(Node());
    view.OnTap("", HANDLER(OnClick));
    // A tap on the guild's sign counts as a tap on the land. The sign is partly outside the land's touch area.
    view.Get<TouchArea>("GuildUI/BGSprite")->AlsoTell(view.Get<Button>());
    // The same is true of the Phantom Manor, which only a palace has.
    if (const Ref<TouchArea> manor = Node().Find<TouchArea>("HellgateSprite"))
        manor->AlsoTell(view.Get<Button>());
    UpdateLandUI();
}

void KingdomLandUI::OnUpdate()
{
    if (FactsNow() != m_Drawn)
        UpdateLandUI();
}

KingdomLandUI::Facts KingdomLandUI::FactsNow() const
{
    return {m_LandData->m_LandType, m_LandData->m_LandState, m_LandData->m_UserID, m_LandData->m_Value1};
}

void KingdomLandUI::OnClick()
{
    PopupMgr().ShowPopup<KingdomLandInfoPopup>()->m_SelectedLandData = m_LandData;
}

// ---- Drawing the land

void KingdomLandUI::UpdateLandUI()
{
    m_Drawn = FactsNow();
    const KingdomLandData& land = *m_LandData;
    const View view(Node());
    const bool isNormal = land.IsNormalState();
    const bool isRuin = land.m_LandType == KingdomLandType::AbandonTerritory;

    const Ref<Sprite> picture = view.Get<Sprite>("BuildingSprite");
    picture->SetSpriteName(SNConst::GetKingdomLandSpriteName(land.m_LandType, land.IsEmpty(), isNormal));
    picture->SetNaturalSize();
    view.Show("ShieldSprite", !isNormal && !isRuin && !land.IsCrack());
    view.Show("EffectUI", isRuin);
    view.Show("InfoUI", isRuin && land.m_Value1 > 0);
    if (isRuin)
        view.SetText("InfoUI", Words(Caption::AttackLimitCount, land.m_Value1));

    ShowLandName(view["NameUI"], land.LandNameForUI());
    ShowGuildSign(view["GuildUI"],
                  {land.m_UserGuildID, land.m_UserGuildName, land.m_UserGuildMarkID, land.IsUserGuildBankruptcy()});
    view.Get<CommonUserSymbolUI>("FlagUI")->SetData(land);
    view.Show("CrackFlagSprite", land.IsCrack() && isNormal);
    if (land.IsCrack())
        view.SetSprite("CrackFlagSprite", SNConst::GetKingdomLandFlagSpriteName(land.m_LandType, true, true));

    if (Node().Find("StatueSprite"))
        DrawShrine();
}

void KingdomLandUI::DrawShrine()
{
    const View view(Node());
    const int statueType = m_LandData->m_UserGuildBuildingType;
    ShowNotice(view["NoticeUI"], m_KingdomData->m_KingdomNotice);

    const Ref<Sprite> statue = view.Get<Sprite>("StatueSprite");
    statue->SetSpriteName(SNConst::GetKingdomShrineStatueSpriteName(statueType));
    statue->SetNaturalSize();
    view.SetText("StatueSprite", StringUtil::GetKingdomShrineStatueName(statueType));

    const int level = m_KingdomData->m_HellgateBuildingLevel;
    view.Show("HellgateSprite", !m_LandData->IsEmpty() && level > 0);
    view.SetText("HellgateSprite",
                 Format("{0}  {1}", StringUtil::GetBuildingName(GLEnum::BuildingType::HellGate),
                        StringUtil::Colored(CLConst::BNAMELABEL_LEVELTEXT_COLOR, std::to_string(level))));
}

// ---- Showing marches at the land

void KingdomLandUI::UpdateActionUI(const std::vector<Ptr<ActionData>>& marches)
{
    ShowMarchBadge(Node().Find("ActionUI"), marches);
}

void KingdomLandUI::SetActionEvent(KingdomActionType action)
{
    const FeedbackType type = FeedbackOf(action, *m_LandData);
    if (type == FeedbackType::None)
        return;
    Destroy(m_StateItemObj);
    m_StateItemObj = Node().Load("Prefabs/KingdomScene/StateItem");
    m_StateItemObj->Get<Sprite>()->SetSpriteName(SNConst::GetFeedbackSpriteName(type));
    PlaceInTheClear(*m_StateItemObj, m_StateItemObj->Position());
    // The routine belongs to the picture, so it ends when the picture of a later march replaces this one.
    ::StartRoutine(&*m_StateItemObj, ShowFeedback(m_StateItemObj));
}

Routine KingdomLandUI::ShowFeedback(Ref<SceneObject> picture)
{
    constexpr TweenTiming COMING{.duration = 0.5f}, GOING{.duration = 0.25f};
    co_await Seconds(0.5f);
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, GLEnum::GlobalSound::EFM_Action_Attack);
    AddTween<TweenAlpha>(picture, 0.f, 1.f, COMING);
    AddTween<TweenScale>(picture, Vec2{1.02f, 1.02f}, {1, 1}, COMING);
    co_await Seconds(COMING.duration + 2);
    AddTween<TweenPosition>(picture, std::nullopt, picture->Position() + Vec2{0, 10}, GOING);
    AddTween<TweenAlpha>(picture, 1.f, 0.f, GOING);
    DestroyAfter(picture, GOING.duration);
}
