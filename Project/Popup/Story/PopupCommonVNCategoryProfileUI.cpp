#include "Project/Popup/Story/PopupCommonVNCategoryProfileUI.h"

#include "Engine/Scene/Templates.h"
#include "Project/Global/GL.h"
#include "Project/Global/SNConst.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonVNCategoryProfileUI, "story-portrait");

void PopupCommonVNCategoryProfileUI::SetData(const std::string& spriteName, std::string_view caption)
{
    ShowIf(true);
    SetPicture(GL::Inst().LoadResMgrQuestNBoardProfileAtlas(),
               spriteName.empty() ? SNConst::QUEST_DISABLE : spriteName);
    SetCaption(caption);
}
