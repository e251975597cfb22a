#pragma once

#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Sounds.h"
#include "Project/Popup/Base/PopupBase.h"

class Panel;
class Sprite;
class View;

// A popup of three panels: the plane behind it, which dims and catches the taps beside it; its own template, which is
// "Prefabs/Popup/" and the name of its class, with a child "PopupPanel"; and the plane in front, which swallows taps
// while it moves. The template is loaded when FindObjects runs. A whole popup is a header, which includes
// Popup/Base/FramePopupBase.h,
//
//     class GiftPopup : public MiniFramePopupBase
//     {
//     public:
//         // From the opener.
//         std::string m_Message;
//
//     private:
//         void InitDefaults() override { SetPopupSize(620, 460); }
//         void InitScripts() override;
//         void SetCommonFrameUIData() override;
//     };
//
// and a source, which includes Popup/Screen.h. ARCHITECTURE.md shows its template.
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
    // An override first reports its own result, through Report.
    void DestroyPopup() override;
    // Asked before the popup has started showing, it hides at its first update. A popup that asks first, or refuses,
    // overrides it.
    virtual void HidePopup();

    void SetDestroyCallBack(Handler<> callBack) { m_DestroyCallBack = std::move(callBack); }

    bool IsPopupShowing() const { return m_PopupState == PopupState::Showing; }
    bool IsPopupShown() const { return m_PopupState == PopupState::Shown; }
    bool IsPopupHiding() const { return m_PopupState == PopupState::Hiding; }
    // From the first request to hide: its answer is fixed then.
    bool IsPopupClosed() const { return m_CheckClosePopup || m_PopupState >= PopupState::Hiding; }

    Ref<SceneObject> m_PopupRootObj;
    Ref<SceneObject> m_PopupPanelObj;
    // Its depth is set before FindObjects; lists lie 1 to 5 above it.
    Ref<Panel> m_PopupPanel;

protected:
    void LoadBGPanel() override;
    void DestroyObjects() final;

    // Below "Prefabs/Popup/", for a popup that shares the template of another.
    virtual std::string TemplateName() const { return ClassName(); }
    // The steps of loading. An override of the first two calls this one at its end.
    virtual void FindObjects();
    virtual void InitScripts();
    virtual void SetPopupInitPos();

    virtual void ShowPopup();
    virtual void OnShowingEnd();
    // Once, however it is closed: for what it must still send or save.
    virtual void OnHiding() {}
    virtual void OnHidingEnd();
    virtual void OnBGClick() {}
    // What follows when the state has become Showing or Hiding.
    virtual void BeginMotion() {}

    // What the template has in its frame: the object "ContentsUI".
    View Contents() const;
    // Adds a component to an object below the popup's panel.
    template <class T, class Initialiser>
    Ref<T> AddContents(Initialiser&& initialise, std::string_view path = "ContentsUI")
    {
        return m_PopupPanelObj->Find(path)->template Add<T>(initialise);
    }
    // Calls the opener back and forgets it. A popup can outlast a scene change: a scene that is gone hears nothing.
    template <class... Args, class... Values>
    static void Report(Handler<Args...>& callBack, Values&&... values)
    {
        if (const Handler<Args...> once = std::exchange(callBack, {}); !IsGoneScene(once.Owner()))
            once(std::forward<Values>(values)...);
    }
    // Takes the popup out of the stack now, and hides it at its next update.
    void HideAtNextUpdate();
    void PlayPopupSound() const;
    // Moves the "Offset" of each anchor.
    void SetPopupPos(Vec2 position);
    // Of every panel at and below the popup's.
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
    // From the start of the late load.
    bool m_LoadPopupComplete = false;

private:
    static bool IsGoneScene(const Object* owner);
    void StartHiding();

    Handler<> m_DestroyCallBack;
    bool m_CheckClosePopup = false;
};
