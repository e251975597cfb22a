#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TerritoryData;
struct UserInfoData;

// A part of the main display. It has an object in Prefabs/UI/MainUIPanel, and one line in MainUIManager::OnCreate.
// Subscribe to a holding's events through Listen. When the player switches to another holding, these subscriptions end.
class MainUIPart : public Component
{
public:
    void SetHolding(const Ptr<TerritoryData>& holding);
    // Called for the back key while no popup is open. Returns true if the part has used the key.
    virtual bool HandleBackKey() { return false; }

protected:
    // Called when another holding is shown, or the same one again. Subscribe and redraw here. There may be no holding.
    virtual void OnHoldingChanged() {}

    // Subscribes to an event of m_Holding or m_User.
    template <class... Args>
    void Listen(const Event<Args...>& event, std::type_identity_t<Handler<Args...>> handler)
    {
        event.Add(handler);
        m_Removals.push_back([&event, handler] { event.Remove(handler); });
    }

    // Either both are set, or both are null.
    Ptr<TerritoryData> m_Holding;
    Ptr<UserInfoData> m_User;

private:
    void OnDestroy() final;
    void StopListening();

    std::vector<std::function<void()>> m_Removals;
};
