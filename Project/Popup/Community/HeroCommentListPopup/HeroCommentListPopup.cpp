#include "Project/Popup/Community/HeroCommentListPopup/HeroCommentListPopup.h"

#include "Project/Data/Hero/HeroUnitData.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Popup/Common/Heroes/HeroStarsUI.h"
#include "Project/Popup/Common/Heroes/PopupCommonHeroProfileUI.h"
#include "Project/Popup/Community/HeroCommentPopup/HeroCommentPopup.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/Screen.h"

namespace
{
class CommentBoardItemUI : public RecyclerRow<HeroCommentData::UserComment>
{
public:
    int m_HeroID = 0;
    Handler<> m_ReloadCallBack;

private:
    void SetUIData() override { HeroCommentPopup::FillRow(Node(), "BGSprite", m_HeroID, m_Data, m_ReloadCallBack); }
};

void ShowHero(const View& view, const Ptr<HeroUnitData>& hero)
{
    std::string name = Literal(DM::GetHeroUnitName(hero, User().m_NickName));
    if (!hero->Modifier().empty())
        name += Words(Caption::HeroPenNameFormat, hero->Modifier());
    view.Get<PopupCommonHeroProfileUI>("Portrait")->SetData(hero);
    view.SetSprite("ArmMark", SNConst::GetArmMarkSpriteName(hero->m_ArmSectionType));
    view.SetText("NameLabel", name);
    view.Get<HeroStarsUI>("Stars")->SetGrade(hero->m_Grade);
    view.SetText("NoticeLabel", hero->Greeting());
}
} // namespace

void HeroCommentListPopup::InitScripts()
{
    const View view = Contents();
    ShowHero(view.At("HeroProfileUI"), m_UnitData);
    m_List = PlainListUI::On(view["ListUI"], Caption::HeroCommentEmpty);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(ReqHeroCommentList);
    view.OnTap("WriteBtn",
               {this, [this] { HeroCommentPopup::Show(m_UnitData->m_ID, nullptr, HANDLER(OnCommentChanged)); }});
    MainFramePopupBase::InitScripts();
}

void HeroCommentListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroCommentListPopup));
    SetActiveTip(false);
    ReqHeroCommentList(0);
}

void HeroCommentListPopup::ReqHeroCommentList(int64_t page)
{
    const auto arrived = [this, page](const HeroCommentListCBData& result)
    {
        if (m_Pager->Arrived(page, result.CommentCount, result.CountPerPage))
            ShowComments();
    };
    // If the request fails, the current page stays. If no page has been shown yet, the popup closes.
    const bool hasPage = View(m_PopupPanelObj)["WriteBtn"]->IsActiveSelf();
    const Handler<> failed = hasPage ? Handler<>() : Handler<>(HANDLER(ClosePopup));
    HttpNetMgr().HeroCommentList(m_UnitData->m_ID, page,
                                 Reply<HeroCommentListCBData>().Then({this, arrived}).Failed(failed));
}

// Also shows "WriteBtn", with which the player writes or edits their own comment on this hero. The button is hidden
// until the first reply, since that reply contains the player's comment.
void HeroCommentListPopup::ShowComments()
{
    const HeroCommentData::Comments& comments = DM::Inst().HeroCommentData().GetUserCommentList();
    View(m_PopupPanelObj).Show("WriteBtn", true);
    m_Pager->Node().SetActive(!comments.empty());
    m_List->Clear();
    m_List->Show<CommentBoardItemUI>("ItemSrc", comments,
                                     [this](CommentBoardItemUI& row)
                                     {
                                         row.m_HeroID = m_UnitData->m_ID;
                                         row.m_ReloadCallBack = HANDLER(OnCommentChanged);
                                     });
}

void HeroCommentListPopup::OnCommentChanged()
{
    m_IsReload = true;
    ReqHeroCommentList(0);
}

void HeroCommentListPopup::DestroyPopup()
{
    if (m_IsReload)
        Report(m_ReloadCallBack);
    MainFramePopupBase::DestroyPopup();
}
