#pragma once

#include "Project/Data/GLEnum/Application.h"
#include "Project/Scenes/MainUI/MainUIPart.h"

class Widget;

namespace GLEnum
{
enum class MainButtonType : int;
} // namespace GLEnum

enum class MapArrow : int
{
    Left,
    Right,
    Top,
    Bottom
};

// The main display, which lies over every map. MapScene creates it, keeps it from map to map and destroys it. Code that
// may run while no map is open must check IsInit() first, since Inst() would create the display.
class MainUIManager : public Component
{
public:
    static MainUIManager& Inst();
    static bool IsInit();
    static void Destroy();

    // Returns the part of the main display that has this class, for example `Part<MainTitleUI>()`.
    template <std::derived_from<MainUIPart> T>
    Ref<T> Part() const
    {
        for (const Ref<MainUIPart>& part : m_Parts)
            if (T* found = dynamic_cast<T*>(&*part))
                return found;
        return nullptr;
    }

    // Builds the scene's menu and hides the arrows.
    void SetSceneType(GLEnum::SceneType sceneType);
    const Ptr<TerritoryData>& CurrTerritoryData() const { return m_TerritoryData; }
    // Shows this holding, and asks the server for chat messages and for the numbers of mails and quests.
    void SetCurrTerritoryData(const Ptr<TerritoryData>& holding);

    // Called when the player has saved or reset the order of a menu's buttons.
    void SetButtonUIUpdate();
    void ShowArrow(MapArrow arrow, bool isShown);
    // Hides the hint for the first quest. Called when the player has received a quest's reward.
    void TutorialComplete();
    bool HandleBackKey();

    // Both functions use interface coordinates. `BetweenVeils` returns the area between the bands of mist. `FreeArea`
    // returns the area that no panel or menu covers, but quick buttons may cover a part of it.
    Rect BetweenVeils() const;
    Rect FreeArea() const;

    // Set by the current scene.
    Handler<GLEnum::MainButtonType> m_OnMainButton;
    Handler<MapArrow> m_OnArrow;

private:
    void OnCreate() override;
    template <class T>
    void Attach(std::string_view name);
    void TutorialSetting();

    std::vector<Ref<MainUIPart>> m_Parts;
    std::vector<Ref<SceneObject>> m_Arrows;
    Ref<Widget> m_UpperVeil;
    Ref<Widget> m_LowerVeil;
    Ref<Widget> m_FreeArea;
    Ptr<TerritoryData> m_TerritoryData;
    GLEnum::SceneType m_SceneType = GLEnum::SceneType::None;
};
