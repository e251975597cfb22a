#pragma once
// The parts of a dialog that the player fills in, each given its words and its work in one call.

#include "Project/Popup/Common/View.h"

class TextInput;

// A "Popup/Common/FieldRow", whose button puts the focus into its field.
Ref<TextInput> SetUpFieldRow(View row, const DisplayText& caption);
// After an edit in a field of many lines: its scrolling panel spans the whole text, and the line in which the player
// writes stays in view.
void FollowTypedText(SceneObject& contentsPanel);
