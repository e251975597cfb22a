#include "Project/Popup/Common/FormParts.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Base/PopupBase.h"

void SetUpDialogButton(const Ref<SceneObject>& button, const DisplayText& caption, Handler<Ref<SceneObject>> onClick)
{
    button->Find<Label>("LabelOffset/BtnLabel")->SetText(caption);
    GL::InstallButtonEvent(button, std::move(onClick));
}

Ref<TextInput> SetUpFieldRow(const Ref<SceneObject>& row, const DisplayText& caption)
{
    row->Find<Label>("LabelOffset/TitleLabel")->SetText(caption);
    const Ref<TextInput> input = row->Find<TextInput>("InputBGSprite");
    SetUpDialogButton(row->Find("ChangeBtn"), GLEnum::ButtonStringType::OptPropChange,
                      [input](Ref<SceneObject>)
                      {
                          PlayButtonSound();
                          input->SetFocus(true);
                      });
    return input;
}

void FollowTypedText(SceneObject& contentsPanel)
{
    const Ref<Label> label = contentsPanel.Find<Label>("LabelOffset/ContentsLabel");
    const Ref<Widget> ground = contentsPanel.Find<Widget>("BGSprite");
    const Ref<ScrollView> view = contentsPanel.Get<ScrollView>();
    const bool showedEnd = !view->CanScroll() || view->Amount() > 0.99f;
    GL::StretchUIWidget(*ground, {ground->Size().x, label->PrintedSize().y * label->Node().Scale().y});
    if (showedEnd)
        view->SetAmount(1);
    else
        view->KeepInBounds();
}
