#pragma once

#include "Engine/Scene/Component.h"
#include "Project/Global/DisplayText.h"

class TextInput;

// Asks for a name, and calls back only with a valid one. The form stays open until its object is hidden.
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
