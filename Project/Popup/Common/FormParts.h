#pragma once
// The parts of a dialog that the player fills in, each given its words and its work in one call.

#include "Engine/Scene/SceneObject.h"
#include "Project/Global/DisplayText.h"

class TextInput;

// A "Popup/Common/DialogButton".
void SetUpDialogButton(const Ref<SceneObject>& button, const DisplayText& caption, Handler<Ref<SceneObject>> onClick);
// A "Popup/Common/FieldRow", whose button puts the focus into its field.
Ref<TextInput> SetUpFieldRow(const Ref<SceneObject>& row, const DisplayText& caption);
// After an edit in a field of many lines: its scrolling panel spans the whole text, and who writes at the end keeps the
// end in view.
void FollowTypedText(SceneObject& contentsPanel);
