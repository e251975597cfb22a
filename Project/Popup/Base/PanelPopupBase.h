#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Sounds.h"
#include "Project/Popup/Base/PopupBase.h"

class Panel;
class Sprite;
class View;

// A popup made of three panels:
// - The back panel dims the screen, and catches taps beside the popup.
// - The middle panel shows the popup's contents. It is the object "PopupPanel" in the popup's template. The template is
//   in Prefabs/Popup, and has the name of the popup's class.
// - The front panel swallows taps while the popup moves.
//
// Here is all the code of an example popup. Its base class, MiniFramePopupBase, derives from PanelPopupBase. The header
// includes Popup/Base/FramePopupBase.h:
//
//     class GiftPopup : public MiniFramePopupBase
//     {
//     public:
//         // Set by the caller.
//         std::string m_Message;
//
//     private:
//         void InitDefaults() override { SetPopupSize(620, 460); }
//         void InitScripts() override;
//         void SetCommonFrameUIData() override;
//     };
//
// The source includes Popup/Screen.h. (ARCHITECTURE.md shows the popup's template.)
//
//     void GiftPopup::InitScripts()
//     {
//         const View view = m_PopupPanelObj;
//         view.SetText("MessageLabel", m_Message);
//         view.OnTap("OKBtn", HANDLER(HidePopup));
//         MiniFramePopupBase::InitScripts();
//     }
//
//     void GiftPopup::SetCommonFrameUIData()
//     {
//         m_CommonFrameUI->SetTexts(GLEnum::PopupType::GiftPopup);
//     }
class PanelPopupBase : public PopupBase
{
public:
    enum class PopupState
    {
        None,
        Showing,
        Shown,
        Hiding,
        Hidden
    };

    static constexpr float DEFAULT_POPUP_BGPLANE_ALPHA = 0.01f;
    static constexpr float DEFAULT_POPUP_FGPLANE_ALPHA = 0.01f;

    void LoadPopup() override;
    void LateLoadPopup() override;
    void UpdatePopup() override;
    void ClosePopup() override { HidePopup(); }
    void Dismiss() final { PanelPopupBase::HidePopup(); }
    // A popup that returns a result overrides this function. The override calls Report with the result, and then the
    // base's function.
    void DestroyPopup() override;
    // Hides the popup. Override this function to ask the player first, or to refuse.
    virtual void HidePopup();

    void SetDestroyCallBack(Handler<> callBack) { m_DestroyCallBack = std::move(callBack); }

    bool IsPopupShowing() const { return m_PopupState == PopupState::Showing; }
    bool IsPopupShown() const { return m_PopupState == PopupState::Shown; }
    bool IsPopupHiding() const { return m_PopupState == PopupState::Hiding; }
    // True as soon as the popup has been told to hide. From then on, the popup's result doesn't change.
    bool IsPopupClosed() const { return m_CheckClosePopup || m_PopupState >= PopupState::Hiding; }

    Ref<SceneObject> m_PopupRootObj;
    Ref<SceneObject> m_PopupPanelObj;
    // The panel's drawing depth is set before FindObjects runs. Lists in the popup are drawn in front of the panel, at
    // depths that are higher by 1 or 2.
    Ref<Panel> m_PopupPanel;

protected:
    void LoadBGPanel() override;
    void DestroyObjects() final;

    // The template's path below "Prefabs/Popup/". Override it to use the template of another popup.
    virtual std::string TemplateName() const { return ClassName(); }
    // The steps of loading, in this order. Overrides of FindObjects and InitScripts also call the base's function,
    // usually at their end.
    virtual void FindObjects();
    virtual void InitScripts();
    virtual void SetPopupInitPos();

    virtual void ShowPopup();
    virtual void OnShowingEnd();
    // Called when the popup starts to hide, however it was closed. Override it to send or save what would otherwise be
    // lost.
    virtual void OnHiding() {}
    virtual void OnHidingEnd();
    virtual void OnBGClick() {}
    // Called when the state has changed to Showing or Hiding, to start the animation.
    virtual void BeginMotion() {}

    // The object "ContentsUI" of the template, which lies inside the frame.
    View Contents() const;
    template <class T, class Initialiser>
    Ref<T> AddContents(Initialiser&& initialise, std::string_view path = "ContentsUI")
    {
        return m_PopupPanelObj->Find(path)->template Add<T>(initialise);
    }
    // Calls the caller's callback, and clears it. Skips a callback whose scene is gone, since a popup can outlast a
    // scene change.
    template <class... Args, class... Values>
    static void Report(Handler<Args...>& callBack, Values&&... values)
    {
        if (const Handler<Args...> once = std::exchange(callBack, {}); !IsGoneScene(once.Owner()))
            once(std::forward<Values>(values)...);
    }
    // Takes the popup out of the PopupManager's stack now, and hides it at its next update.
    void HideAtNextUpdate();
    void PlayPopupSound() const;
    // Moves the "Offset" object of every anchor in the popup.
    void SetPopupPos(Vec2 position);
    // Sets the alpha of the popup's panel and of all panels in it.
    void SetPopupAlpha(float alpha);

    Ref<SceneObject> m_PopupBGPanelObj;
    Ref<SceneObject> m_PopupFGPanelObj;
    Ref<SceneObject> m_PopupBGPlaneObj;
    Ref<SceneObject> m_PopupFGPlaneObj;
    Ref<Sprite> m_PopupBGPlaneSprite;
    std::vector<Ref<SceneObject>> m_MovableOffsetObjs;

    GLEnum::GlobalSound m_PopupEFM = GLEnum::GlobalSound::None;
    float m_PopupBGPlaneAlpha = DEFAULT_POPUP_BGPLANE_ALPHA;
    float m_PopupFGPlaneAlpha = DEFAULT_POPUP_FGPLANE_ALPHA;
    PopupState m_PopupState = PopupState::None;
    // True once LoadPopup has finished and LateLoadPopup has started.
    bool m_LoadPopupComplete = false;

private:
    static bool IsGoneScene(const Object* owner);
    void StartHiding();

    Handler<> m_DestroyCallBack;
    bool m_CheckClosePopup = false;
    // Whether the popup opens without the player having asked for it.
    bool m_OpensByItself = false;
};
