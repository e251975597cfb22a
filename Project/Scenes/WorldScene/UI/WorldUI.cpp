#include "Project/Scenes/WorldScene/UI/WorldUI.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Marks.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/ArmyBases/ArmyBaseSummaryPopup/ArmyBaseSummaryPopup.h"
#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"
#include "Project/Scenes/MapScene.h"
#include "Project/Scenes/MapSigns.h"

namespace
{
constexpr int FACE_DEPTH = 31;
constexpr float HALF_PAGE_WIDTH = 1700;
constexpr float HALF_PLAQUE = 50;

// The positions of the kingdoms: the clearings in the background picture. A page shows this picture twice, side by
// side, so there are two kingdoms for each position.
// clang-format off
constexpr Vec2 PLACES[] = {
    {-640, 440}, {-660, 140}, {-620, -170}, {-650, -470}, {-215, 480}, {-235, 180}, {-190, -130}, {-220, -430},
    {215, 440}, {190, 140}, {235, -170}, {205, -470}, {640, 480}, {620, 180}, {660, -130}, {630, -430}};
// clang-format on
} // namespace

void WorldUI::OnCreate()
{
    const Ref<SceneObject> lands = Node().Find("LandUI");
    for (const float middle : {-HALF_PAGE_WIDTH / 2, HALF_PAGE_WIDTH / 2})
        for (const Vec2 place : PLACES)
        {
            const Ref<SceneObject> object = lands->Load("Prefabs/WorldScene/WorldLandUI", false);
            object->SetName(Format("Land{0:00}", int(m_Tiles.size())));
            object->SetPosition(place + Vec2{middle, 0});
            m_Tiles.push_back({object, nullptr});
            m_Plaques.push_back(object->Find("Plaque"));
        }
    m_Plaques.push_back(Node().Find("BaseUI"));
    View(Node()).On(ButtonTrigger::OnClick, "BaseUI/InfoBtn",
                    {this, [this] { PopupMgr().ShowPopup<ArmyBaseSummaryPopup>()->m_WorldData = m_WorldData; }});
    m_CapitalTouch = Node().Find("BaseUI/InfoBtn")->GetOrAdd<TouchArea>();
    User().UserInfoDataUpdatedCallBack.Add(HANDLER(UpdateLandUI));
}

void WorldUI::OnUpdate()
{
    const Rect clear = OnMap(MainUIManager::Inst().BetweenVeils());
    for (const Ref<SceneObject>& plaque : m_Plaques)
    {
        const float y = plaque->WorldPosition().y;
        plaque->SetAlpha(Clamp01(1 + std::min(y - clear.min.y, clear.max.y - y) / HALF_PLAQUE));
    }
    m_CapitalTouch->SetEnabled(m_Plaques.back()->Alpha() > 0);
}

void WorldUI::ResetLandUI(const Ptr<WorldData>& world, int64_t firstAddress, bool showsCapital)
{
    m_WorldData = world;
    for (Tile& tile : m_Tiles)
        tile.kingdom = world->GetKingdomData(firstAddress++);
    UpdateLandUI();
    Node().Find("BaseUI")->SetActive(showsCapital);
}

void WorldUI::UpdateLandUI()
{
    for (const Tile& tile : m_Tiles)
    {
        if (tile.kingdom)
            InitLandUI(tile);
        tile.object->SetActive(bool(tile.kingdom));
    }
    if (m_WorldData->m_BaseInfo)
        SetBaseUIData();
}

Ref<SceneObject> WorldUI::GetLandObject(int64_t kingdomID) const
{
    for (const Tile& tile : m_Tiles)
        if (tile.kingdom && tile.kingdom->m_KingdomID == kingdomID)
            return tile.object;
    return nullptr;
}

Ref<SceneObject> WorldUI::GetCapitalObject() const
{
    const Ref<SceneObject> capital = Node().Find("BaseUI");
    return capital->IsActiveSelf() ? capital : nullptr;
}

void WorldUI::InitLandUI(const Tile& tile) const
{
    const WorldKingdomData& kingdom = *tile.kingdom;
    const View view(tile.object);
    view.OnTap("", [id = kingdom.m_KingdomID] { MapScene::Current()->GoToKingdom(id); });
    view.SetSprite("BuildingSprite", Format("Land_Kingdom_{0:00}", int(kingdom.m_KingdomType)));
    ShowNotice(view["NoticeUI"], kingdom.m_KingdomNotice);
    view.SetText("BigCrackLabel", std::to_string(kingdom.m_BigCrackCount));
    view.SetText("CrackLabel", std::to_string(kingdom.m_CrackCount));
    view.SetText("AbandonLabel", std::to_string(kingdom.m_AbanTerrCount));

    const bool isHeld = !kingdom.m_ShrineNickName.empty();
    view.Show("NameUI", isHeld);
    view.Show("EmptyNameUI", !isHeld);
    view.SetText(isHeld ? "NameUI/AddressLabel" : "EmptyNameUI/AddressLabel",
                 StringUtil::GetWorldKingdomLandAddressString(m_WorldData->m_WorldAddress, kingdom.m_KingdomAddress));
    view.SetText("NameLabel", Literal(kingdom.m_ShrineNickName));
    ShowGuildSign(view["GuildUI"], {kingdom.m_ShrineGuildID, kingdom.m_ShrineGuildName, kingdom.m_ShrineGuildMarkID,
                                    kingdom.IsBankruptcy()});

    const Ptr<HeroUnitData> lord =
        kingdom.m_ShrineLordHeroID > 0 ? DM::Inst().GetHeroUnitData(kingdom.m_ShrineLordHeroID) : nullptr;
    ShowMapFace(*view.Get<Sprite>("ProfileSprite"), lord, FACE_DEPTH);
    view.Show("EmptySprite", !lord);
    view.Show("FlagUI", bool(lord));
    view.Get<CommonUserSymbolUI>("FlagUI")->SetData(kingdom.m_ShrineMarkID, kingdom.m_ShrineMarkColorID,
                                                    kingdom.m_ShrineFlagID, kingdom.m_ShrineFlagColorID);
}

void WorldUI::SetBaseUIData() const
{
    const WorldData& world = *m_WorldData;
    const View view(Node().Find("BaseUI"));
    view.SetText("NameLabel", Literal(world.CapitalName()));
    ShowMapFace(*view.Get<Sprite>("ProfileSprite"), world.LordUserHeroData(), FACE_DEPTH);
    view.Get<CommonUserSymbolUI>("FlagUI")->SetData(world.m_LordMarkID, world.m_LordMarkColorID, world.m_LordFlagID,
                                                    world.m_LordFlagColorID);
    ShowGuildSign(view["GuildUI"], {world.m_GuildID, world.m_GuildName, world.m_GuildMarkID});
}
