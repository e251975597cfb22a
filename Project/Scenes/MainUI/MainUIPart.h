#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"

class TerritoryData;
struct UserInfoData;

// A piece of the main display. It has an object in Prefabs/UI/MainUIPanel, and one line in MainUIManager::OnCreate.
// The display outlives holdings, so a piece listens to them through Listen, and hears the old one no more.
class MainUIPart : public Component
{
public:
    void SetHolding(const Ptr<TerritoryData>& holding);
    // The back key while no popup is open; true when the piece has used it.
    virtual bool HandleBackKey() { return false; }

protected:
    // Another holding is shown, or the same anew: the piece listens and redraws. There may be none.
    virtual void OnHoldingChanged() {}

    // To an event of m_Holding or m_User.
    template <class... Args>
    void Listen(const Event<Args...>& event, std::type_identity_t<Handler<Args...>> handler)
    {
        event.Add(handler);
        m_Removals.push_back([&event, handler] { event.Remove(handler); });
    }

    // Both are there, or neither.
    Ptr<TerritoryData> m_Holding;
    Ptr<UserInfoData> m_User;

private:
    void OnDestroy() final;
    void StopListening();

    std::vector<std::function<void()>> m_Removals;
};
