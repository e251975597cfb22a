#pragma once

#include "Engine/Scene/SceneObject.h"

class CustomerMessagePopup;
class Label;
class TextInput;
struct DisplayText;

// The fields of the support form. Sets their initial values, then checks and sends what the player has entered.
class CustomerMessagePopupContentsUI : public Component
{
public:
    static constexpr float CONTENTS_GAP = 5;

    Ref<CustomerMessagePopup> m_CustomerPopup;

private:
    void OnCreate() override;

    Ref<TextInput> SetUpField(std::string_view name, const DisplayText& caption) const;
    void SetUpSender();
    void SetUpContents();
    void SetEmailAddress(const std::string& email);
    void OnContentFocusClick();
    void OnContentsInput();

    void OnSendBtnClick();
    void OnSent();

    Ref<SceneObject> m_FormObj;
    Ref<TextInput> m_SenderInput;
    Ref<TextInput> m_EmailInput;
    Ref<TextInput> m_TitleInput;
    Ref<TextInput> m_ContentsInput;
    Ref<SceneObject> m_ContentsPanelObj;
    Ref<Label> m_TipContentsLabel;
};
