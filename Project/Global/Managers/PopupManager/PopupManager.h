#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Project/Popup/Base/PopupBase.h"

#include <deque>

// Owns every popup. Opening a popup doesn't load it at once, so the code that opens it can set its members first. A
// popup that closes is destroyed only after it has been hidden.
class PopupManager : public Component
{
public:
    static constexpr float POPUP_ZPOS_MAX = 150;
    static constexpr float POPUP_ZPOS_ABOVE_FADE = -9100;
    static constexpr float POPUP_ZPOS_GAP = 10;
    static constexpr float POPUP_BGPANEL_ZPOS = 1;
    static constexpr float POPUP_FGPANEL_ZPOS = -8;

    template <class T>
    Ref<T> ShowPopup()
    {
        return static_cast<T*>(Show(Create(new T)));
    }
    // The delay is in seconds of game time.
    template <class T>
    Ref<T> ShowPopup(float delayTime)
    {
        return static_cast<T*>(ShowLater(Create(new T), delayTime));
    }
    // Shows the popup when all earlier popups of the queue are closed. If there are none, shows it when `curPopup` is
    // closed, or at once if `curPopup` isn't open.
    template <class T>
    Ref<T> EnqueuePopup(const Ref<PopupBase>& curPopup = {})
    {
        return static_cast<T*>(Enqueue(Create(new T), curPopup));
    }
    // Closes `curPopup`, and shows the new popup once `curPopup` is gone.
    template <class T>
    Ref<T> SwapPopup(const Ref<PopupBase>& curPopup)
    {
        return static_cast<T*>(Swap(Create(new T), curPopup));
    }

    // For these functions, a popup exists from its loading until its destruction. A class name matches only popups of
    // exactly that class, not of derived classes.
    bool HasPopup() const { return !m_AllPopupOrderedList.empty(); }
    int GetPopupCount() const { return static_cast<int>(m_AllPopupOrderedList.size()); }
    // The top popup of those that aren't closing, or null.
    Ref<PopupBase> TopPopup() const;
    bool IsExistPopup(const Ref<PopupBase>& popup) const;
    bool IsExistPopup(std::string_view className) const;
    template <class T>
    bool IsExistPopup() const
    {
        return IsExistPopup(ClassNameOf(typeid(T)));
    }

    // `CloseLastPopup` is called for the back key, `CloseAllPopup` when the scene changes. Neither closes a popup whose
    // `CanEscapePopup` is false.
    void CloseLastPopup();
    void CloseAllPopup();
    // Destroys all popups, without hiding them first.
    void DestroyAllPopup();

    // Both events are raised when a popup loads or closes. `PopupChangeCallBack` tells whether any popup is open.
    // `PopupUpdatedCallBack` tells which popup is on top, and isn't raised if none is open.
    Event<bool> PopupChangeCallBack;
    Event<Ref<PopupBase>> PopupUpdatedCallBack;

    // ---- Closing a popup
    // Called by the popups themselves.

    void ClosePopup(PopupBase& popup);
    void DestroyPopup(PopupBase& popup);

    // ---- Z position of the top popup

    // The z position of the top popup, which may still be loading. A popup with a lower z is in front.
    float CurrPopupZPos() const;
    float CurrPopupBGPanelZPos() const { return CurrPopupZPos() + POPUP_BGPANEL_ZPOS; }
    float CurrPopupFGPanelZPos() const { return CurrPopupZPos() + POPUP_FGPANEL_ZPOS; }

private:
    using Held = std::shared_ptr<PopupBase>;
    struct Created
    {
        Held popup;
        int64_t loadFrame;
    };
    struct Stacked
    {
        PopupBase* popup;
        float z;
    };

    static Held Create(PopupBase* fresh);
    PopupBase* Show(const Held& popup);
    PopupBase* ShowLater(const Held& popup, float delayTime);
    PopupBase* Enqueue(const Held& popup, const Ref<PopupBase>& curPopup);
    PopupBase* Swap(const Held& popup, const Ref<PopupBase>& curPopup);
    Routine PopupDelayer(Held popup, float delayTime);
    void AddCreated(Held popup);
    void ShowQueuePopup();
    bool IsOpen(const Ref<PopupBase>& popup) const;
    void CurrectPopup();

    void OnUpdate() override;
    void OnGUI() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void OnDestroy() override;

    void DestroyPopupInternal();
    void LoadPopup();
    void ForEachAged(int from, int to, std::string_view what, const std::function<void(PopupBase&)>& call);

    std::vector<Created> m_PopupCreatedList;
    std::vector<Held> m_PopupDestroyList;
    // All popups that are loaded and not destroyed yet.
    std::vector<Held> m_AllPopupOrderedList;
    // All loaded popups, except those that are closing. The top popup is the last.
    std::vector<Stacked> m_AllPopupDepthOrderedList;
    std::deque<Held> m_PopupQueue;
    Ref<PopupBase> m_CurQueuePopup;
    bool m_IsDestroying = false;
};

PopupManager& PopupMgr();
