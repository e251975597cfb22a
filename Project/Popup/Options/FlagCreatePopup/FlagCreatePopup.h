#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

// Lets the player compose a symbol from a flag, a mark and a colour for each. The tabs are those of FlagCreateType. The
// popup sends nothing; it only reports the result.
class FlagCreatePopup : public MiniTab4FramePopupBase
{
public:
    void ClosePopup() override;
    void DestroyPopup() override;

    // Whether a story has opened the popup. Then the player can close it only with "OK".
    bool m_IsVisualNovel = false;
    // Called when the popup has closed after "OK", with the IDs of the mark, its colour, the flag and its colour.
    // Outside a story, it isn't called if the symbol is unchanged.
    Handler<int, int, int, int> m_ChangeUserSymbolCallback;

private:
    struct Symbol
    {
        bool operator==(const Symbol&) const = default;

        int m_MarkID = 0;
        int m_MarkColorID = 0;
        int m_FlagID = 0;
        int m_FlagColorID = 0;
    };

    void InitDefaults() override;
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnBGClick() override;
    void ChooseAtRandom();
    void Redraw();

    Symbol m_Symbol;
    Symbol m_DefaultSymbol;
    bool m_IsConfirm = false;
};
