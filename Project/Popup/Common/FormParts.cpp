#include "Project/Popup/Common/FormParts.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"

Ref<TextInput> SetUpFieldRow(View row, const DisplayText& caption)
{
    const Ref<TextInput> input = row.Get<TextInput>("InputBGSprite");
    row.SetText("TitleLabel", caption);
    row.SetText("ChangeBtn", Caption::OptPropChange);
    row.OnTap("ChangeBtn", [input] { input->SetFocus(true); });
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
    const Ref<Widget> cursor = label->Node().Find<Widget>("Caret");
    if (!cursor || !cursor->IsActive())
        return;
    const Rect line = cursor->Node().World().Bounds(cursor->LocalRect());
    view->MoveBy({0, line.OffsetInto(*contentsPanel.Get<Panel>()->WorldClip()).y});
}
