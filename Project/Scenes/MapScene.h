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

// The base of all maps: the town, the shrine, the kingdom, the world and the army bases. An override of `DestroyScene`
// must call the base function. An override of `LoadScene`, `LateLoadScene` or `UpdateScene` must call it first:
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
    // The holding that this map shows. A reply may already have moved the player to another one.
    const Ptr<TerritoryData>& Holding() const { return m_TerritoryData; }
    // How often in a row `HoldingSwitch` has tried to read the current holding while this map was open.
    int m_HoldingTries = 0;

    // ---- Going to other maps (MapScene.Menu.cpp)
    // The `GoTo` functions ask the server, and turn beginners away.

    void GoToKingdom(int64_t kingdomID);
    // Opens the page of the world map that contains the kingdom with this address.
    void GoToWorld(int worldID, int64_t kingdomAddress);
    // If `landID` is given, the map opens on that land.
    void GoToArmyBases(int worldID, int landID = -1);
    // Calls `go` if the player may leave the beginners' kingdom. Otherwise shows the player why not.
    static void PastTheBeginnersGate(Handler<> go);
    // Moves the camera to a land of the army-base map. The other maps do nothing.
    virtual void MoveFocusLandID(int /*landID*/) {}

    // ---- Event for the resource bar

    // Raised each time the resource bar has updated its numbers, usually once a second.
    Event<> ResUpdateCallBack;

protected:
    // ---- Functions for the derived scenes

    // Loads the template as `m_RootObj`. `camera` and `background` are the names of two objects in the template. The
    // camera's object must have a DraggableCamera with bounds.
    void LoadMap(std::string_view templatePath, std::string_view camera, std::string_view background);
    // Makes this scene use the player's current holding. Call this when the player has moved to another holding and the
    // scene stays open.
    void TakeCurrentHolding();
    // Opens the shop if the player has paid for an item in a store and not received it yet.
    static void OfferUndeliveredPurchase();
    // Shows the hero whom GL::SetTargetHeroHiredID has set, if any.
    void ShowTargetHero() const;

    // Called from time to time. A map of other players' lands requests them again here: the server doesn't report their
    // changes, and the map may stay open overnight.
    virtual void ReadLands() {}

    // The handler of the menu's Building button, which only the town has. MapScene itself handles the other buttons.
    virtual void OnBtnBuildingClick() {}

    // ---- Arrows to neighbouring maps
    // A scene shows them in its UpdateScene, through MainUIManager::ShowArrow.

    virtual void OnArrowClick(MapArrow) {}
    // Returns how far the camera's view reaches into the margins just inside the map's edges. The parameters are the
    // widths of these margins. The result is negative at the left and at the bottom edge.
    Vec2 ViewOvershoot(Vec2 leftAndBottom, Vec2 rightAndTop) const;

    // ---- Camera movement while the scene fades in or out
    // The camera moves from m_Covered to m_Open while the scene fades in, and back while it fades out.

    struct Shot
    {
        Vec2 place;
        float size = CAMERA_ZOOM_DEF;
    };
    // The camera shot with `focus` in the middle of the view, or at the offset `aside` from the middle, as far as the
    // map's edges allow. If `focus` is null, the camera is at (0, 0).
    Shot ShotOf(const Ref<SceneObject>& focus, float size, Vec2 aside = {}) const;
    Shot ShotHere(float size) const;
    // AimArrival sets the camera's path when this scene opens, and AimDeparture when the player leaves it.
    virtual void AimArrival(GLEnum::SceneType from);
    virtual void AimDeparture(GLEnum::SceneType to);
    virtual Ref<SceneObject> FindFocusObject() { return nullptr; }
    void UpdateEffect(float alpha) override;

    Shot m_Open;
    Shot m_Covered;
    float m_RestingSize = CAMERA_ZOOM_DEF;

    // ---- The map's objects and its holding

    Ref<SceneObject> m_RootObj;
    // The holding that this map shows (`Holding`). Null after DestroyScene.
    Ptr<TerritoryData> m_TerritoryData;

private:
    void OnMainButtonClick(GLEnum::MainButtonType button);
    Handler<> ActionOf(GLEnum::MainButtonType button);
    Handler<> KingdomButtonAction();
    Handler<> WorldButtonAction();
    void KingdomActionCheck();

    DateTime m_StaleTime;
};
