#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Scene/Component.h"
#include "Project/Popup/Base/PopupBase.h"

#include <deque>

// Owns every popup. One that is shown in frame N is set up by its opener in that frame, loads in N+1, starts showing
// in N+2 and is updated from N+3. Closing takes it out of the stack at once; it is destroyed in the frame after its
// hiding ends, and what its callbacks open then loads in that same frame.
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
    // After seconds of game time.
    template <class T>
    Ref<T> ShowPopup(float delayTime)
    {
        return static_cast<T*>(ShowLater(Create(new T), delayTime));
    }
    // Queued popups show one at a time. An open `curPopup` takes the turn, if that is free.
    template <class T>
    Ref<T> EnqueuePopup(const Ref<PopupBase>& curPopup = {})
    {
        return static_cast<T*>(Enqueue(Create(new T), curPopup));
    }
    // Closes `curPopup`, and shows the new one once that is gone.
    template <class T>
    Ref<T> SwapPopup(const Ref<PopupBase>& curPopup)
    {
        return static_cast<T*>(Swap(Create(new T), curPopup));
    }

    // These know a popup from its load to its destruction. A class matches exactly.
    bool HasPopup() const { return !m_AllPopupOrderedList.empty(); }
    int GetPopupCount() const { return static_cast<int>(m_AllPopupOrderedList.size()); }
    // Of those that are open.
    Ref<PopupBase> TopPopup() const;
    bool IsExistPopup(const Ref<PopupBase>& popup) const;
    bool IsExistPopup(std::string_view className) const;
    template <class T>
    bool IsExistPopup() const
    {
        return IsExistPopup(ClassNameOf(typeid(T)));
    }

    // The back key, and a scene change. Both leave what can't be escaped.
    void CloseLastPopup();
    void CloseAllPopup();
    // Without hiding them.
    void DestroyAllPopup();

    // At every load and every closing: whether any popup is still open, and then which is on top.
    Event<bool> PopupChangeCallBack;
    Event<Ref<PopupBase>> PopupUpdatedCallBack;

    // ---- For the popups themselves

    void ClosePopup(PopupBase& popup);
    void DestroyPopup(PopupBase& popup);
    // Of the top popup, which is the one that loads. A panel's depth is minus its z.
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
    // From the load until the destruction, and until the closing.
    std::vector<Held> m_AllPopupOrderedList;
    std::vector<Stacked> m_AllPopupDepthOrderedList;
    std::deque<Held> m_PopupQueue;
    Ref<PopupBase> m_CurQueuePopup;
    bool m_IsDestroying = false;
};

PopupManager& PopupMgr();
