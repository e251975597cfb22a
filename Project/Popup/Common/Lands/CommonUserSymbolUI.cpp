#include "Project/Popup/Common/Lands/CommonUserSymbolUI.h"

#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CommonUserSymbolUI, "user-symbol");

bool CommonUserSymbolUI::SetData(int markID, int markColorID, int flagID, int flagColorID)
{
    if (!m_FlagSprite)
    {
        m_FlagSprite = Node().Find<Sprite>("FlagSprite");
        m_MarkSprite = Node().Find<Sprite>("MarkSprite");
    }
    const bool isWhole = markID != -1 && markColorID != -1 && flagID != -1 && flagColorID != -1;
    const auto draw = [&](Sprite& sprite, GLEnum::UserSymbolType type)
    {
        sprite.Node().SetActive(isWhole);
        if (!isWhole)
            return;
        sprite.SetSprite(GL::Inst().LoadResMgrUserSymbolAtlas(), SNConst::GetFlagSpriteName(type, flagID, markID));
        sprite.SetTint(SNConst::GetFlagColor(type, flagColorID, markColorID));
    };
    draw(*m_FlagSprite, GLEnum::UserSymbolType::Flag);
    draw(*m_MarkSprite, GLEnum::UserSymbolType::Mark);
    return isWhole;
}
