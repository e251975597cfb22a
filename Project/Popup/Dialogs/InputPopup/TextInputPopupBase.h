#pragma once

#include "Engine/Scene/Routine.h"
#include "Project/Popup/Base/FramePopupBase.h"

#include <limits>

class TextInput;

// What the popups that ask for a text share: the field, the rules for an answer, and the ending. The opener sets the
// properties in the frame of opening. Lengths count UTF-16 units of the trimmed text.
class TextInputPopupBase : public MiniFramePopupBase
{
public:
    // Called once, after the hiding: whether an answer was accepted, and the trimmed text.
    void SetInputEndingCallBack(Handler<bool, std::string> callBack) { m_InputEndingCallBack = std::move(callBack); }
    // In place of the callback above, for a text that the server keeps: what sends it, and what the client knows to be
    // kept. The popup stays until that is what was sent, so a bad line loses nothing, and nothing is sent again when
    // only the reply was lost.
    void SetSender(Handler<std::string> send, std::function<std::string()> kept);
    // Called with each answer and a handler, before the popup closes. Calling the handler with true closes the popup;
    // until then the player can correct the text and try again.
    void SetInputConfirmCallBack(Handler<std::string, Handler<bool>> callBack)
    {
        m_InputConfirmCallBack = std::move(callBack);
    }
    void SetInputTitle(std::string title) { m_InputTitle = std::move(title); }
    void SetMessageText(std::string text) { m_MessageText = std::move(text); }
    void SetMinCharCount(int count) { m_MinCharCount = count; }
    void SetMaxCharCount(int count) { m_MaxCharCount = count; }
    // He looks for someone or something by a name that is there already. It may stand between blanks, as it was copied.
    void SetIsKnownName(bool isKnownName) { m_IsKnownName = isKnownName; }
    // Forbidden words, with commas between them.
    void SetFilterText(std::string words) { m_FilterText = std::move(words); }
    // What the field starts with. It is no answer.
    void SetDefaultValue(std::string text) { m_DefaultValue = std::move(text); }
    void SetIsPassword(bool masked) { m_IsPassword = masked; }

    virtual void OnInputBtnClick(bool inputOK, std::string_view inputString);

    void DestroyPopup() override;

protected:
    void FindObjects() override;
    void InitScripts() override;

    // Whether the trimmed text is an answer; if not, it tells the player why.
    virtual bool Accepts(const std::string& text) const;
    bool HasLength(const std::string& text, const std::string& alertTitle, const std::string& alertMessage) const;
    bool AvoidsForbiddenWords(const std::string& text) const;
    static void ShowFilterAlert();

    // By its path below "ContentsUI/Anchor_MM/Offset/Anchor_M".
    void SetText(std::string_view labelPath, std::string_view text) const;
    void SetUpLineField(std::string_view caption);
    // Doubled braces show as single ones; a message with a stray one shows as it is.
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
