#include "Project/Popup/ArmyBases/ArmyBaseIntroPopup/ArmyBaseIntroPopup.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/World/WorldData.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/Lands/PropertyLine.h"
#include "Project/Popup/Common/View.h"

void ArmyBaseIntroPopup::InitScripts()
{
    const WorldData& world = *m_WorldData;
    const View view(m_PopupPanelObj);
    const std::string lord = Literal(world.LordName());
    const auto ifHeld = [&](const std::string& text) { return world.IsGuild() ? text : StringUtil::GetNoInfoSimbol(); };

    view.Get<PopupCommonHeroProfileUI>("ProfileUI")->SetForeign(world.LordUserHeroData(), world.m_LordUserNickName);
    view.SetText("Lord", PropertyLine(Caption::KingdomLord, lord));
    view.SetText("Guild", PropertyLine(Caption::KingdomGuild, ifHeld(Literal(world.m_GuildName))));
    view.SetText("Tax", PropertyLine(Caption::ArmyBaseTax,
                                     ifHeld(StringUtil::GetPercentString(world.m_BaseTaxRate, 0, true, false))));
    view.SetText("Notice", world.m_BaseNotice.empty() ? DisplayText(Message::BaseDefaultNotice)
                                                      : LiteralLines(world.m_BaseNotice));
    view.SetText("OKBtn", Words(Caption::BaseGreeting, lord));
    view.OnTap("OKBtn", HANDLER(ClosePopup));
    MiniFramePopupBase::InitScripts();
}

void ArmyBaseIntroPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ArmyBaseIntroPopup));
    m_CommonFrameUI->SetActiveCloseBtn(false);
}
