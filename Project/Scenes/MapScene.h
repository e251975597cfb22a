#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Event.h"
#include "Project/Scenes/FadableScene.h"

class TerritoryData;
enum class MapArrow : int;

namespace GLEnum
{
enum class MainButtonType : int;
} // namespace GLEnum

// What the town, the shrine, the kingdom, the world and the army bases share. It takes the main display and keeps it
// from map to map, and answers its menu; steps the holding, the marches and the guild; checks with the
// server on resuming and at the chat's signal; plays the map's music; and moves the camera with the fades. An override
// of a step calls this one first:
//
//     void KingdomScene::LoadScene()
//     {
//         MapScene::LoadScene();
//         LoadMap("Prefabs/KingdomScene/KingdomRoot", "KingdomCamera", "KingdomBG");
//         m_KingdomUI = View(m_RootObj)["KingdomUI"]->Add<KingdomUI>();
//     }
class MapScene : public FadableScene
{
public:
    void LoadScene() override;
    void LateLoadScene() override;
    void LateLoadSceneInterval() override;
    void UpdateScene() override;
    void DestroyScene() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void LaunchNextScene(GLEnum::SceneType nextSceneType, bool isReload) override;
    bool HandleBackKey() override;

    // The current scene, if it is a map.
    static Ref<MapScene> Current();
    // False once a reply has put the player elsewhere.
    bool ShowsCurrentHolding() const;

    // ---- The ways to the other maps (MapScene.Menu.cpp). Each asks the server, and a beginner is turned away.

    void GoToKingdom(int64_t kingdomID);
    // To the page that holds this address.
    void GoToWorld(int worldID, int64_t kingdomAddress);
    // The map opens on that land, if one is named.
    void GoToArmyBases(int worldID, int landID = -1);
    // At once, but for a beginner the server is asked whether he may leave by now. If he may not, he is told why.
    static void PastTheBeginnersGate(Handler<> go);
    // Only the army-base map moves to one of its lands.
    virtual void MoveFocusLandID(int /*landID*/) {}

    // After each refresh of the resource bar: once a second, and at every change.
    Event<> ResUpdateCallBack;

protected:
    // The template becomes m_RootObj and goes with the scene. The two names are those of m_Camera, whose object
    // needs a DraggableCamera with its bounds by the time of the fade-in, and of m_BGTexture.
    void LoadMap(std::string_view templatePath, std::string_view camera, std::string_view background);
    // For a scene that stays while the player changes his holding.
    void TakeCurrentHolding();
    // Opens the shop if a store has been paid for what the server hasn't handed out.
    static void OfferUndeliveredPurchase();
    // Opens the hero whom the player has followed to his holding.
    void ShowTargetHero() const;

    // A map of other lords' lands asks for them. Of what happens there nobody tells the player, and it may lie open
    // overnight.
    virtual void ReadLands() {}

    // Every other button of the menu is answered here, for each kind of map.
    virtual void OnBtnBuildingClick() {}

    // ---- The arrows. A scene shows them in its UpdateScene, through MainUIManager::ShowArrow.

    virtual void OnArrowClick(MapArrow) {}
    // How far the view reaches past the map's bounds less these margins: negative to the left and below.
    Vec2 ViewOvershoot(Vec2 leftAndBottom, Vec2 rightAndTop) const;

    // ---- The camera's path: from m_Covered to m_Open while the scene fades in, and back while it fades out

    struct Shot
    {
        Vec2 place;
        float size = CAMERA_ZOOM_DEF;
    };
    // Held inside the map; the origin without a focus. `aside` is where the focus lies from the middle of the view.
    Shot ShotOf(const Ref<SceneObject>& focus, float size, Vec2 aside = {}) const;
    Shot ShotHere(float size) const;
    // These two set the path. As they stand they suit the kingdom and the army bases: close on the focus towards a
    // holding, and wide towards the kingdom and the world.
    virtual void AimArrival(GLEnum::SceneType from);
    virtual void AimDeparture(GLEnum::SceneType to);
    virtual Ref<SceneObject> FindFocusObject() { return nullptr; }
    void UpdateEffect(float alpha) override;

    Shot m_Open;
    Shot m_Covered;
    float m_RestingSize = CAMERA_ZOOM_DEF;
    Ref<SceneObject> m_RootObj;
    // The one that was current at the load; none after DestroyScene.
    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnMainButtonClick(GLEnum::MainButtonType button);
    Handler<> ActionOf(GLEnum::MainButtonType button);
    Handler<> KingdomButtonAction();
    Handler<> WorldButtonAction();
    void KingdomActionCheck();

    DateTime m_StaleTime;
};
