#include "Project/Global/Managers/PopupManager/PopupManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Device/Analytics.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/Managers/Manager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Scenes/FadableScene.h"

#include <climits>
#include <ranges>

namespace
{
// The age of a popup, in frames, when it receives its first `LateLoadPopup`, `UpdatePopup` and `UpdateGUI`.
constexpr int LATE_LOADED = 1;
constexpr int LIVE = 2;
constexpr int IN_GUI = 3;
} // namespace

PopupManager::Held PopupManager::Create(PopupBase* fresh)
{
    const Held popup(fresh);
    popup->InitVariables();
    popup->LoadBGPanel();
    popup->InitDefaults();
    return popup;
}

PopupBase* PopupManager::Show(const Held& popup)
{
    AddCreated(popup);
    App().Single<Input>().SkipPresses();
    if (popup->IsScreen())
        App().Single<Analytics>().SetCurrentScreen(NameOf(SceneMgr().CurrSceneType()), popup->ClassName());
    return popup.get();
}

PopupBase* PopupManager::ShowLater(const Held& popup, float delayTime)
{
    StartRoutine(PopupDelayer(popup, delayTime));
    return popup.get();
}

Routine PopupManager::PopupDelayer(Held popup, float delayTime)
{
    co_await Seconds(delayTime);
    AddCreated(popup);
}

PopupBase* PopupManager::Enqueue(const Held& popup, const Ref<PopupBase>& curPopup)
{
    if (!m_CurQueuePopup && IsOpen(curPopup))
        m_CurQueuePopup = curPopup;
    m_PopupQueue.push_back(popup);
    ShowQueuePopup();
    return popup.get();
}

PopupBase* PopupManager::Swap(const Held& popup, const Ref<PopupBase>& curPopup)
{
    if (!IsOpen(curPopup))
        return Enqueue(popup, nullptr);
    m_CurQueuePopup = curPopup;
    m_PopupQueue.push_back(popup);
    curPopup->ClosePopup();
    return popup.get();
}

void PopupManager::AddCreated(Held popup)
{
    m_PopupCreatedList.push_back({std::move(popup), App().Time().Frame() + (m_IsDestroying ? 0 : 1)});
}

void PopupManager::ShowQueuePopup()
{
    if (m_CurQueuePopup || m_PopupQueue.empty())
        return;
    m_CurQueuePopup = m_PopupQueue.front();
    AddCreated(m_PopupQueue.front());
    m_PopupQueue.pop_front();
}

// Whether the popup is loaded, or will be by the next frame. The queue must not wait for any other popup: if it waited
// for one that is still in the queue, it would wait forever.
bool PopupManager::IsOpen(const Ref<PopupBase>& popup) const
{
    return IsExistPopup(popup) ||
           std::ranges::any_of(m_PopupCreatedList, [&](const Created& c) { return c.popup.get() == popup.Get(); });
}

Ref<PopupBase> PopupManager::TopPopup() const
{
    return m_AllPopupDepthOrderedList.empty() ? nullptr : m_AllPopupDepthOrderedList.back().popup;
}

bool PopupManager::IsExistPopup(const Ref<PopupBase>& popup) const
{
    return std::ranges::any_of(m_AllPopupOrderedList, [&](const Held& held) { return held.get() == popup.Get(); });
}

bool PopupManager::IsExistPopup(std::string_view className) const
{
    return std::ranges::any_of(m_AllPopupOrderedList, [&](const Held& held) { return held->ClassName() == className; });
}

void PopupManager::CloseLastPopup()
{
    for (const Held& popup : m_AllPopupOrderedList | std::views::reverse)
    {
        if (popup->CanEscapePopup())
            return popup->ClosePopup();
        // A popup that the back key can't close, such as a loading cover, blocks the key until the popup begins to
        // close.
        if (std::ranges::count(m_AllPopupDepthOrderedList, popup.get(), &Stacked::popup) > 0)
            return;
    }
}

void PopupManager::CloseAllPopup()
{
    ForEachAged(0, INT_MAX, "ClosePopup",
                [](PopupBase& popup)
                {
                    if (popup.CanEscapePopup())
                        popup.Dismiss();
                });
}

void PopupManager::DestroyAllPopup()
{
    m_PopupDestroyList = m_AllPopupOrderedList;
}

void PopupManager::ClosePopup(PopupBase& popup)
{
    std::erase_if(m_AllPopupDepthOrderedList, [&](const Stacked& stacked) { return stacked.popup == &popup; });
    CurrectPopup();
}

void PopupManager::DestroyPopup(PopupBase& popup)
{
    if (IsExistPopup(popup))
        m_PopupDestroyList.push_back(std::static_pointer_cast<PopupBase>(popup.shared_from_this()));
    else
        Log::Warning("PopupManager::DestroyPopup(): The popup window trying to destroy has not found!");
}

void PopupManager::CurrectPopup()
{
    PopupChangeCallBack.Raise(!m_AllPopupDepthOrderedList.empty());
    if (!m_AllPopupDepthOrderedList.empty())
        PopupUpdatedCallBack.Raise(m_AllPopupDepthOrderedList.back().popup);
}

float PopupManager::CurrPopupZPos() const
{
    return m_AllPopupDepthOrderedList.empty() ? POPUP_ZPOS_MAX + POPUP_ZPOS_GAP - POPUP_BGPANEL_ZPOS
                                              : m_AllPopupDepthOrderedList.back().z;
}

void PopupManager::OnUpdate()
{
    for (const Held& popup : m_AllPopupOrderedList)
        popup->m_Age = std::min(popup->m_Age + 1, IN_GUI);
    DestroyPopupInternal();
    LoadPopup();
    ForEachAged(LATE_LOADED, LATE_LOADED, "LateLoadPopup", &PopupBase::LateLoadPopup);
    ForEachAged(LIVE, INT_MAX, "UpdatePopup", &PopupBase::UpdatePopup);
}

void PopupManager::DestroyPopupInternal()
{
    m_IsDestroying = true;
    for (const Held& popup : std::exchange(m_PopupDestroyList, {}))
    {
        if (!popup->IsAlive())
            continue;
        Caller::Run(popup.get(), "DestroyPopup", [&] { popup->DestroyPopup(); });
        popup->DestroyObjects();
        std::erase(m_AllPopupOrderedList, popup);
        if (std::ranges::count(m_AllPopupDepthOrderedList, popup.get(), &Stacked::popup) > 0)
            ClosePopup(*popup);
        // If the queue was waiting for this popup, this also ends the wait.
        popup->EndLife();
    }
    ShowQueuePopup();
    m_IsDestroying = false;
}

void PopupManager::LoadPopup()
{
    const auto isDue = [](const Created& created) { return created.loadFrame <= App().Time().Frame(); };
    for (auto due = std::ranges::find_if(m_PopupCreatedList, isDue); due != m_PopupCreatedList.end();
         due = std::ranges::find_if(m_PopupCreatedList, isDue))
    {
        const Held popup = due->popup;
        m_PopupCreatedList.erase(due);
        m_AllPopupOrderedList.push_back(popup);
        Log::Info("PopupManager::LoadPopup(" + popup->ClassName() + ")");
        const float z = CurrPopupZPos() - POPUP_ZPOS_GAP;
        const bool rises = popup->RisesAboveFade() && FadableScene::IsCovered();
        m_AllPopupDepthOrderedList.push_back({popup.get(), rises ? std::min(z, POPUP_ZPOS_ABOVE_FADE) : z});
        CurrectPopup();
        // Take the focus from the text field. Otherwise the player could go on typing into a field that this popup
        // covers.
        App().Single<Input>().SetFocus(nullptr);
        Caller::Run(popup.get(), "LoadPopup", [&] { popup->LoadPopup(); });
    }
}

// `call` may open or close popups. That doesn't change `m_AllPopupOrderedList` before the next `OnUpdate`, so this loop
// is safe.
void PopupManager::ForEachAged(int from, int to, std::string_view what, const std::function<void(PopupBase&)>& call)
{
    for (const Held& popup : m_AllPopupOrderedList)
        if (popup->m_Age >= from && popup->m_Age <= to)
            Caller::Run(popup.get(), what, [&] { call(*popup); });
}

void PopupManager::OnGUI()
{
    ForEachAged(IN_GUI, INT_MAX, "UpdateGUI", &PopupBase::UpdateGUI);
}

void PopupManager::OnPause(bool paused)
{
    ForEachAged(LIVE, INT_MAX, "PausePopup", [paused](PopupBase& popup) { popup.PausePopup(paused); });
    if (!paused)
        App().Single<Analytics>().LogEvent("app_open");
}

void PopupManager::OnQuit()
{
    ForEachAged(LIVE, INT_MAX, "QuitPopup", &PopupBase::QuitPopup);
}

// The application ends, so the popups no longer call their callbacks.
void PopupManager::OnDestroy()
{
    ForEachAged(0, INT_MAX, "EndLife", &PopupBase::EndLife);
    PopupChangeCallBack.Clear();
    PopupUpdatedCallBack.Clear();
}

PopupManager& PopupMgr()
{
    return Manager<PopupManager>();
}
