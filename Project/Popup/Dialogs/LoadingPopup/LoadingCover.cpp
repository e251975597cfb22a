#include "Project/Popup/Dialogs/LoadingPopup/LoadingCover.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/TouchArea.h"
#include "Engine/Scene/Application.h"

namespace
{
void Spin(SceneObject& part, float velocity)
{
    part.SetAngles({0, 0, std::fmod(part.Angles().z - 360 * velocity * App().Time().Delta(), 360.f)});
}
} // namespace

template <class Motion>
void LoadingCover<Motion>::FindObjects()
{
    m_IconParentObj = this->m_PopupPanelObj->Find("Anchor_MM/Offset/Sprites");
    Motion::FindObjects();
}

template <class Motion>
void LoadingCover<Motion>::SetMessage(std::string text)
{
    m_MsgText = std::move(text);
    if (!this->m_LoadPopupComplete)
        return;
    const Ref<SceneObject> message = this->m_PopupPanelObj->Find("Anchor_MM/Offset/LabelOffset");
    message->Find<Label>("MsgLabel")->SetText(m_MsgText);
    // If there is no text, hide the text's background too.
    message->SetActive(!m_MsgText.empty());
}

template <class Motion>
void LoadingCover<Motion>::LateLoadPopup()
{
    Motion::LateLoadPopup();
    SetMessage(m_MsgText);
}

template <class Motion>
void LoadingCover<Motion>::UpdatePopup()
{
    Motion::UpdatePopup();
    if (!m_IconParentObj->IsActive())
        return;
    Spin(*m_IconParentObj->Find("IconSprite"), ICON_ANIM_VELOCITY);
    Spin(*m_IconParentObj->Find("IconBGSprite"), ICONBG_ANIM_VELOCITY);
}

// From now on taps go to what is behind the cover, even while the cover is still fading out.
template <class Motion>
void LoadingCover<Motion>::ClosePopup()
{
    for (const Ref<SceneObject>& plane : {this->m_PopupBGPlaneObj, this->m_PopupFGPlaneObj})
        plane->template Get<TouchArea>()->SetEnabled(false);
    this->HideAtNextUpdate();
}

template class LoadingCover<LoadingPopupBase>;
template class LoadingCover<QuickPopupBase>;
