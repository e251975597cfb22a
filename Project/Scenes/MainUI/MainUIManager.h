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

// The display that lies over every map. MapScene makes it, keeps it from map to map and ends it; whoever else wants
// something of it asks IsInit first.
class MainUIManager : public Component
{
public:
    static MainUIManager& Inst();
    static bool IsInit();
    static void Destroy();

    // MainUIManager::Inst().Part<MainTitleUI>()->ShowTitle(name)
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
    // It also asks for the counts of mail and quests, and for the chat.
    void SetCurrTerritoryData(const Ptr<TerritoryData>& holding);

    // After the player has saved or reset an order of the menu.
    void SetButtonUIUpdate();
    void ShowArrow(MapArrow arrow, bool isShown);
    // The first quest is under way: its hint goes.
    void TutorialComplete();
    bool HandleBackKey();

    // Both in the interface: what lies between the bands of mist, and what no plate or menu covers. Only the quick
    // buttons, which come and go, reach into the latter.
    Rect BetweenVeils() const;
    Rect FreeArea() const;

    // The scene's.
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
