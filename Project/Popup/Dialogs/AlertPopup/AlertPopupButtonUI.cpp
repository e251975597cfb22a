#include "Project/Popup/Dialogs/AlertPopup/AlertPopupButtonUI.h"

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Common/View.h"

namespace
{
void SetCaption(const SceneObject& button, const std::string& caption, Caption standard)
{
    button.Find<Label>("LabelOffset/BtnLabel")->SetText(caption.empty() ? DisplayText(standard) : caption);
}
} // namespace

void AlertPopupButtonUI::OnStart()
{
    // The buttons play no sound themselves, since AlertPopup::Answer plays it.
    View(Node()).On(ButtonTrigger::OnClick, "Btn00", HANDLER(OnBtn00Click));
    View(Node()).On(ButtonTrigger::OnClick, "Btn01", HANDLER(OnBtn01Click));
    if (m_Settings.autoConfirmSeconds > 0 && m_Settings.autoConfirmType != AlertPopup::AutoConfirmType::None)
        StartRoutine(AutoConfirm());
    UpdateUIData();
}

void AlertPopupButtonUI::UpdateUIData()
{
    constexpr float GAP = 20;
    const Ref<SceneObject> ok = Node().Find("Btn00");
    const Ref<SceneObject> cancel = Node().Find("Btn01");
    SetCaption(*ok, m_Settings.okCaption, Caption::OK);
    SetCaption(*cancel, m_Settings.cancelCaption, Caption::Cancel);

    const bool confirms = static_cast<int>(m_Settings.type) % 2 != 0;
    const float x = confirms ? (GAP + Widget::LocalBounds(*ok).Width()) / 2 : 0;
    ok->SetX(x);
    cancel->SetX(-x);
    cancel->SetActive(confirms);
}

// Presses a button after the given time. This has no effect if the player has already answered.
Routine AlertPopupButtonUI::AutoConfirm()
{
    co_await Seconds(m_Settings.autoConfirmSeconds);
    if (m_Settings.autoConfirmType == AlertPopup::AutoConfirmType::OK)
        OnBtn00Click();
    else
        OnBtn01Click();
}
