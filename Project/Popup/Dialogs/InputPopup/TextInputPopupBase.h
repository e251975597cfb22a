#pragma once

#include "Engine/Scene/Routine.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <limits>

class TextInput;

// The base of the popups that ask for a text. It has the input field, checks the text, and closes the popup. The caller
// sets the properties right after it has opened the popup. Lengths count UTF-16 units of the trimmed text.
class TextInputPopupBase : public MiniFramePopupBase
{
public:
    // `callBack` is called once, after the popup has closed. Its first argument is true if a text was accepted, and its
    // second is the trimmed text.
    void SetInputEndingCallBack(Handler<bool, std::string> callBack) { m_InputEndingCallBack = std::move(callBack); }
    // For a text that the server stores. `send` sends the typed text, and `kept` returns the stored text. The popup
    // stays open until `kept` returns the typed text, so that this text isn't lost if sending fails.
    void SetSender(Handler<std::string> send, std::function<std::string()> kept);
    // Lets the caller check the typed text. `callBack` gets the text and a handler. The caller closes the popup by
    // calling this handler with true.
    void SetInputConfirmCallBack(Handler<std::string, Handler<bool>> callBack)
    {
        m_InputConfirmCallBack = std::move(callBack);
    }
    void SetInputTitle(std::string title) { m_InputTitle = std::move(title); }
    void SetMessageText(std::string text) { m_MessageText = std::move(text); }
    void SetMinCharCount(int count) { m_MinCharCount = count; }
    void SetMaxCharCount(int count) { m_MaxCharCount = count; }
    // Whether the player enters the name of an existing lord or guild. The field then accepts a text of any length,
    // since a copied name may have spaces around it.
    void SetIsKnownName(bool isKnownName) { m_IsKnownName = isKnownName; }
    // Forbidden words, with commas between them.
    void SetFilterText(std::string words) { m_FilterText = std::move(words); }
    // The text that the field starts with. It isn't accepted as an answer.
    void SetDefaultValue(std::string text) { m_DefaultValue = std::move(text); }
    void SetIsPassword(bool masked) { m_IsPassword = masked; }

    virtual void OnInputBtnClick(bool inputOK, std::string_view inputString);

    void DestroyPopup() override;

protected:
    void FindObjects() override;
    void InitScripts() override;

    // Whether the trimmed text is accepted. If it breaks a rule, an alert tells the player which one.
    virtual bool Accepts(const std::string& text) const;
    bool HasLength(const std::string& text, const std::string& alertTitle, const std::string& alertMessage) const;
    bool AvoidsForbiddenWords(const std::string& text) const;
    static void ShowFilterAlert();

    // `labelPath` starts below "ContentsUI/Anchor_MM/Offset/Anchor_M".
    void SetText(std::string_view labelPath, std::string_view text) const;
    void SetUpLineField(std::string_view caption);
    // Returns `m_MessageText` with single braces instead of {{ and }}. A text that isn't a valid format string is
    // returned unchanged.
    std::string ShownMessage() const;
    void OnOKBtnClick();

    Ref<SceneObject> m_ContentsObj;
    Ref<TextInput> m_Input;

    std::string m_InputTitle;
    std::string m_MessageText;
    int m_MinCharCount = 0;
    int m_MaxCharCount = std::numeric_limits<int>::max();
    std::string m_FilterText;
    std::string m_DefaultValue;
    bool m_IsKnownName = false;
    bool m_IsPassword = false;
    bool m_InputOK = false;
    std::string m_InputString;

private:
    void OnCancelBtnClick();
    void OnInputConfirmed(bool isOK);
    Routine CloseOnceKept(std::string text);
    void OnShowingEnd() override;
    void OnHiding() override;

    Handler<bool, std::string> m_InputEndingCallBack;
    Handler<std::string> m_Send;
    std::function<std::string()> m_Kept;
    Handler<std::string, Handler<bool>> m_InputConfirmCallBack;
};
