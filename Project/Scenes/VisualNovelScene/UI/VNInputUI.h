#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/DisplayText.h"

class TextInput;

// A form in which the player types a name. Only a valid name is passed to the callback. The form doesn't close itself.
class VNInputUI : public Component
{
public:
    void Ask(const DisplayText& title, int minCharCount, int maxCharCount, Handler<std::string> onInputEnd);

private:
    void OnCreate() override;
    void OnOKBtnClick();

    Ref<TextInput> m_InputComp;
    std::string m_Prompt;
    int m_MinCharCount = 0;
    int m_MaxCharCount = 0;
    Handler<std::string> m_OnInputEnd;
};
