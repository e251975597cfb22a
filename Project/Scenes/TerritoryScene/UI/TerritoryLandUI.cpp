#include "Project/Scenes/TerritoryScene/UI/TerritoryLandUI.h"

#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/Tween.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Building/BuildingData.h"
#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/Tasks.h"
#include "Project/Global/CLConst.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/TerritoryScene/UI/UnderConstructionUI.h"

#include <cmath>
#include <numbers>

using GLEnum::BuildingStatus;
using GLEnum::BuildingType;

namespace
{
constexpr float DESTROY_EFFECT_TIME = 2;
constexpr float PREVIEW_BUILDING_ALPHA_MIN = 0.2f;
constexpr float PREVIEW_BUILDING_ALPHA_MAX = 0.7f;
constexpr float PREVIEW_BLINK_DURATION = 2;

// The x-coordinate of the flag beside the castle. The castle has three sizes, which depend on its level.
float FlagX(int level)
{
    return level < 5 ? 138 : level < 13 ? 182 : 222;
}
} // namespace

void TerritoryLandUI::OnCreate()
{
    const View view = Node();
    m_LandDecoSprite = view.Get<Sprite>("DecoSprite");
    m_BuildingParentObj = view["Building"];
    m_BuildingSprite = view.Get<Sprite>("Building/BuildingSprite");
    for (const Event<>* event :
         {&m_TerritoryData->TerritoryBuildingStatusChangedCallBack, &m_TerritoryData->ResearchCompleteCallBack,
          &m_TerritoryData->ArmUnitCountUpdatedCallBack, &m_TerritoryData->HeroItemDataUpdatedCallBack})
        event->Add(HANDLER(DrawMarks));
    OnUpdate();
}

void TerritoryLandUI::OnUpdate()
{
    // A refresh of the holding replaces all its records.
    if (const Ptr<TerritoryLandData> land = m_TerritoryData->m_LandDataDict.Get(m_LandData->m_LandIndex))
        m_LandData = land;
    const TerritoryLandData& land = *m_LandData;

    const Look look{land.m_BuildingData.Get(), land.m_BuildingLevel, land.m_BuildingData && land.IsRunning()};
    if (std::exchange(m_Drawn, look) != look)
        DrawBuilding();
    if (m_UnderConstUI)
        m_UnderConstUI->ShowProgress(land);
    if (land.m_Status == BuildingStatus::Destroy && !std::exchange(land.m_IsRuinShown, true))
        DestroyAfter(Node().Load("Prefabs/TerritoryScene/DestroyBuildUI"), DESTROY_EFFECT_TIME);
}

void TerritoryLandUI::DrawBuilding()
{
    const TerritoryLandData& land = *m_LandData;
    m_LandDecoSprite->SetSpriteName(
        SNConst::GetLandDecoSpriteNameLV(land.m_LandIndex, land.m_BuildingData ? land.m_BuildingLevel : 0));
    m_BuildingParentObj->SetActive(bool(land.m_BuildingData));
    if (!land.m_BuildingData)
        return RemoveScaffold();

    const View view = m_BuildingParentObj;
    m_BuildingSprite->SetSpriteName(
        SNConst::GetBLDGSpriteNameLV(land.m_BuildingData->m_BuildingType, land.m_BuildingLevel));
    view.SetText("NameLabel", Format("{0}  {1}", land.m_BuildingData->Name(),
                                     StringUtil::Colored(CLConst::BNAMELABEL_LEVELTEXT_COLOR,
                                                         std::to_string(land.m_BuildingLevel))));
    view["FlagUI"]->SetX(FlagX(land.m_BuildingLevel));
    DrawMarks();

    if (land.IsRunning())
        RaiseScaffold();
    else if (m_UnderConstUI)
        std::exchange(m_UnderConstUI, nullptr)->FadeOut({this, [this] { ShowBuildingEffects(!m_UnderConstUI); }});
    else
    {
        m_BuildingSprite->SetAlpha(1);
        ShowBuildingEffects(true);
    }
}

void TerritoryLandUI::DrawMarks()
{
    const TerritoryLandData& land = *m_LandData;
    if (!land.m_BuildingData)
        return;
    const View view = m_BuildingParentObj;
    view.Show("PopInfoUI", m_TerritoryData->IsShowBuildingPopInfo(land.m_BuildingData->m_BuildingType));

    const Ptr<TerritoryHeroData> hero = m_TerritoryData->GetHeroData(land.m_HiredID);
    view.Show("HeroProfileSprite", bool(hero));
    view.Show("EmptySprite", !hero);
    if (hero)
        view.Get<Sprite>("HeroProfileSprite")
            ->SetSprite(GL::Inst().LoadResMgrHeroProfileAtlas(hero->m_ProfileSpriteName), hero->m_ProfileSpriteName);

    // SetData returns false if the player has no symbol.
    const bool hasFlag = land.Holds(BuildingType::Castle) && !land.IsRunning() &&
                         view.Get<CommonUserSymbolUI>("Symbol")->SetData(User());
    view.Show("FlagUI", hasFlag);
    if (hasFlag)
        view.SetText("UserNameLabel", Literal(User().m_NickName));
}

void TerritoryLandUI::RaiseScaffold()
{
    if (m_UnderConstUI)
        return;
    RemoveScaffold();
    ShowBuildingEffects(false);
    // Unlike other buildings, the castle stays visible during its construction.
    const bool isCastle = m_LandData->Holds(BuildingType::Castle);
    m_UnderConstUI =
        Node()
            .Load(isCastle ? "Prefabs/TerritoryScene/UnderConstCastleUI" : "Prefabs/TerritoryScene/UnderConstructionUI")
            ->Add<UnderConstructionUI>([&](UnderConstructionUI& ui)
                                       { ui.m_BuildingSprite = isCastle ? nullptr : m_BuildingSprite; });
}

// Also removes a scaffold that is already fading out.
void TerritoryLandUI::RemoveScaffold()
{
    if (const Ref<UnderConstructionUI> scaffold = Node().InChildren<UnderConstructionUI>())
        Destroy(Ref<SceneObject>(scaffold->Node()));
}

void TerritoryLandUI::ShowBuildingEffects(bool isShown)
{
    const std::string name =
        isShown && m_LandData->m_BuildingData ? NameOf(m_LandData->m_BuildingData->m_BuildingType) : "";
    for (const Ref<SceneObject>& effect : m_BuildingParentObj->Find("EffectUI")->Children())
        effect->SetActive(effect->Name() == name);
}

void TerritoryLandUI::Bounce()
{
    const Ref<Tween> bounce = m_BuildingSprite->Node().Get<Tween>();
    bounce->Rewind();
    bounce->PlayForward();
}

// ---- Preview of a new building

void TerritoryLandUI::SetSelectedBuilding(const Ptr<BuildingData>& building)
{
    const bool fits = building && !m_LandData->m_BuildingData && m_LandData->m_LandType == building->m_LandType;
    m_SelectedBuilding = fits ? building : nullptr;
    m_Blinking.Stop();
    m_LandDecoSprite->SetAlpha(1);
    Node().Find("BuildingPreviewUI")->SetActive(fits);
    if (fits)
        m_Blinking = StartRoutine(BlinkPreview());
}

Routine TerritoryLandUI::BlinkPreview()
{
    const Ref<Sprite> preview = Node().Find<Sprite>("BuildingPreviewUI/PreviewSprite");
    preview->SetSpriteName(SNConst::GetBLDGSpriteNameLV(m_SelectedBuilding->m_BuildingType, 1));
    for (float seconds = 0;; seconds += App().Time().Delta())
    {
        const float swell = std::abs(std::sin(std::numbers::pi_v<float> * seconds / PREVIEW_BLINK_DURATION));
        const float alpha = std::lerp(PREVIEW_BUILDING_ALPHA_MIN, PREVIEW_BUILDING_ALPHA_MAX, swell);
        preview->SetAlpha(alpha);
        m_LandDecoSprite->SetAlpha(0.8f - alpha);
        co_await NextFrame();
    }
}
