#pragma once

#include "Engine/Scene/Component.h"

class Sprite;

// A lord's symbol: a coloured flag, 96 wide, with a coloured mark on it.
//
//     <use template="Popup/Common/CommonUserSymbolUI" name="Symbol" at="200 40" scale="0.75"/>
//     view.Get<CommonUserSymbolUI>("Symbol")->SetData(*land);
class CommonUserSymbolUI : public Component
{
public:
    // If any ID is -1, hides both sprites and returns false.
    bool SetData(int markID, int markColorID, int flagID, int flagColorID);
    // `lord` can be a land, the player, or any other record with these four fields.
    template <class Lord>
    bool SetData(const Lord& lord)
    {
        return SetData(lord.m_MarkID, lord.m_MarkColorID, lord.m_FlagID, lord.m_FlagColorID);
    }

private:
    Ref<Sprite> m_FlagSprite;
    Ref<Sprite> m_MarkSprite;
};
