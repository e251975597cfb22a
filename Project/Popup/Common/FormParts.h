#pragma once
// Functions for forms with input fields.

#include "Project/Popup/Common/View.h"

class TextInput;

// Sets up a "Popup/Common/FieldRow": a field with a caption, and a button that gives it the focus. Returns the field.
Ref<TextInput> SetUpFieldRow(View row, const DisplayText& caption);
// To be called after each edit in a field of several lines. Fits the scrolling contents to the text, and scrolls to the
// line with the cursor.
void FollowTypedText(SceneObject& contentsPanel);
