#include "Project/Popup/Heroes/HeroNewSkillInfoPopup/HeroNewSkillInfoPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Hero/HeroSklllNotifyMgr.h"
#include "Project/Global/AtLaunch.h"
#include "Project/Popup/Common/Heroes/HeroViews.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Common/StackUI.h"
#include "Project/Popup/Screen.h"

using namespace HeroViews;

namespace
{
void Open(const HeroNews::NewSkills& news)
{
    using Popup = HeroNewSkillInfoPopup;
    (news.isQueued ? PopupMgr().EnqueuePopup<Popup>() : PopupMgr().ShowPopup<Popup>())->m_News = news;
}
const AtLaunch LISTEN([] { HeroNews::Inst().ShowNewSkills.Add(Open); });

std::string SummaryOf(const HeroNewSkillData& notice)
{
    std::vector<std::string> lines;
    if (!notice.m_SkillList.empty())
        lines.push_back(Words(Message::HeroNewSkillMessage, int(notice.m_SkillList.size())));
    if (!notice.m_PropertyList.empty())
        lines.push_back(Words(Message::HeroNewPropertyMessage, int(notice.m_PropertyList.size())));
    return Text::Join(lines, "\n\n");
}
} // namespace

void HeroNewSkillInfoPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::HeroNewSkillInfoPopup);
    const HeroNewSkillData& notice = *m_News.notice;
    const View view = Contents();

    // `notice.m_heroUnitData` is the hero's entry in the code table, which has no level. So if the player owns this
    // hero, show the player's own hero instead.
    const Hero owned = CurrTerritory()->GetHeroDataByHeroID(notice.m_heroUnitData->m_ID);
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(owned ? owned : notice.m_heroUnitData);
    view.SetText("HeadLabel", Words(Message::HeroNewSkillTitle, NameOfHero(notice.m_heroUnitData)));
    view.SetText("DetailLabel", SummaryOf(notice));
    view.Show("SkillUI", ShowSkillRows(view.At("SkillUI"), notice.m_SkillList) > 0);
    view.Show("PropertyUI", ShowSkillRows(view.At("PropertyUI"), notice.m_PropertyList) > 0);
    view.Get<StackUI>("Page")->Arrange();
    view.Get<Panel>("InfoPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    view.Get<ScrollView>("InfoPanel")->ResetPosition();

    view.Show("OK", m_News.isLast);
    view.Show("Next", !m_News.isLast);
    view.Show("Close", !m_News.isLast);
    view.OnTap("OK", HANDLER(OnNextCheckBtnClick));
    view.OnTap("Next", HANDLER(OnNextCheckBtnClick));
    view.OnTap("Close", HANDLER(CancelAllNotify));
}

void HeroNewSkillInfoPopup::OnBGClick()
{
    PlayButtonSound();
    CancelAllNotify();
}

// The next notice opens once this one is gone.
void HeroNewSkillInfoPopup::OnNextCheckBtnClick()
{
    SetDestroyCallBack(m_News.onNext);
    HidePopup();
}

void HeroNewSkillInfoPopup::CancelAllNotify()
{
    if (m_News.onCloseAll)
        m_News.onCloseAll(HANDLER(HidePopup));
    else
        HidePopup();
}
