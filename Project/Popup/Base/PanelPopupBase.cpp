#include "Project/Popup/Base/PanelPopupBase.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Anchor.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/SceneBase.h"

namespace
{
void Stack(SceneObject& panelObj, float z)
{
    panelObj.GetOrAdd<Panel>()->SetDepth(-static_cast<int>(z));
    panelObj.SetActive(true);
}
} // namespace

// The planes behind and in front of the popup stay hidden until the popup loads. Otherwise they would swallow every tap
// while the popup waits in the queue.
void PanelPopupBase::LoadBGPanel()
{
    const Ref<SceneObject> root = GL::Inst().GameUIRootObj();
    m_PopupBGPanelObj = root->Load("Prefabs/Popup/Common/CommonPopupBGPanel", false);
    m_PopupFGPanelObj = root->Load("Prefabs/Popup/Common/CommonPopupFGPanel", false);
    m_PopupBGPlaneObj = m_PopupBGPanelObj->Find("PopupBGPlane");
    m_PopupFGPlaneObj = m_PopupFGPanelObj->Find("PopupFGPlane");
    m_PopupBGPlaneSprite = m_PopupBGPlaneObj->Get<Sprite>();
    m_PopupBGPlaneObj->SetAlpha(m_PopupBGPlaneAlpha);
    m_PopupFGPlaneObj->SetAlpha(m_PopupFGPlaneAlpha);
    // If a popup opens during a tap or a key press, the player has asked for it. A popup that follows another one, such
    // as the loading cover of a request, usually answers the player too.
    m_OpensByItself = !App().Single<Input>().IsHandlingInput() && !PopupMgr().HasPopup();
}

void PanelPopupBase::LoadPopup()
{
    m_PopupRootObj = GL::Inst().GameUIRootObj()->Load(std::string(POPUP_RES_PATH) + TemplateName());
    m_PopupPanelObj = m_PopupRootObj ? m_PopupRootObj->Find("PopupPanel") : nullptr;
    if (!m_PopupPanelObj)
    {
        // The popup shows nothing, but can still be closed.
        Log::Warning(ClassName() + "::FindObjects(): m_PopupRootObj or m_PopupPanelObj is missing");
        return;
    }
    // Read the depths before the popup's own code runs, since that may open or close another popup.
    const PopupManager& manager = PopupMgr();
    Stack(*m_PopupPanelObj, manager.CurrPopupZPos());
    m_PopupBGPanelObj->SetParent(*m_PopupRootObj);
    m_PopupFGPanelObj->SetParent(*m_PopupRootObj);
    Stack(*m_PopupBGPanelObj, manager.CurrPopupBGPanelZPos());
    Stack(*m_PopupFGPanelObj, manager.CurrPopupFGPanelZPos());
    m_PopupPanel = m_PopupPanelObj->Get<Panel>();

    FindObjects();
    InitScripts();
    SetPopupInitPos();
}

void PanelPopupBase::FindObjects()
{
    for (const Ref<Anchor>& anchor : m_PopupPanelObj->AllBelow<Anchor>(Hidden::Include))
        if (const Ref<SceneObject> offset = anchor->Node().Find("Offset"))
            m_MovableOffsetObjs.push_back(offset);
}

void PanelPopupBase::InitScripts()
{
    // While the player is typing, a tap beside the popup only closes the keyboard, as the back key does. Closing the
    // popup too would lose the typed text.
    const auto tapBeside = [this]
    {
        Input& input = App().Single<Input>();
        input.HasLeftField() ? input.SkipTapsAt(input.LastTap()) : OnBGClick();
    };
    View(m_PopupBGPlaneObj).On(ButtonTrigger::OnClick, {}, {this, tapBeside});
}

View PanelPopupBase::Contents() const
{
    return View(m_PopupPanelObj).At("ContentsUI");
}

void PanelPopupBase::SetPopupInitPos()
{
    SetPopupPos({});
    SetPopupAlpha(1);
}

void PanelPopupBase::LateLoadPopup()
{
    m_LoadPopupComplete = true;
    ShowPopup();
}

void PanelPopupBase::ShowPopup()
{
    if (IsPopupShowing())
        return;
    m_PopupState = PopupState::Showing;
    PlayPopupSound();
    BeginMotion();
}

void PanelPopupBase::OnShowingEnd()
{
    m_PopupFGPlaneObj->SetActive(false);
    // The player may have been about to tap something that the popup now covers. Such a tap must not close it unread.
    if (m_OpensByItself)
        App().Single<Input>().SkipTaps(m_PopupBGPlaneObj);
}

void PanelPopupBase::HidePopup()
{
    if (m_PopupState == PopupState::None)
        HideAtNextUpdate();
    else
        StartHiding();
}

void PanelPopupBase::HideAtNextUpdate()
{
    if (IsPopupClosed())
        return;
    m_CheckClosePopup = true;
    PopupMgr().ClosePopup(*this);
}

void PanelPopupBase::UpdatePopup()
{
    if (m_CheckClosePopup)
        StartHiding();
}

void PanelPopupBase::StartHiding()
{
    if (m_PopupState >= PopupState::Hiding)
        return;
    m_PopupState = PopupState::Hiding;
    PopupMgr().ClosePopup(*this);
    m_PopupFGPlaneObj->SetActive(true);
    BeginMotion();
    Caller::Run(this, "OnHiding", [this] { OnHiding(); });
}

void PanelPopupBase::OnHidingEnd()
{
    PopupMgr().DestroyPopup(*this);
}

void PanelPopupBase::DestroyPopup()
{
    Report(m_DestroyCallBack);
}

bool PanelPopupBase::IsGoneScene(const Object* owner)
{
    return dynamic_cast<const SceneBase*>(owner) && !owner->IsAlive();
}

void PanelPopupBase::DestroyObjects()
{
    for (const Ref<SceneObject>& object : {m_PopupRootObj, m_PopupBGPanelObj, m_PopupFGPanelObj})
        Destroy(object);
}

void PanelPopupBase::PlayPopupSound() const
{
    SoundMgr().PlayGlobalSound(GLEnum::SoundPlayType::OneShot, m_PopupEFM);
}

void PanelPopupBase::SetPopupPos(Vec2 position)
{
    for (const Ref<SceneObject>& offset : m_MovableOffsetObjs)
        if (offset)
            offset->SetPosition(position);
}

void PanelPopupBase::SetPopupAlpha(float alpha)
{
    if (m_PopupPanelObj)
        for (const Ref<Panel>& panel : m_PopupPanelObj->AllBelow<Panel>(Hidden::Include))
            panel->SetAlpha(alpha);
}
