#include "Project/Popup/Community/HeroCommentPopup/HeroCommentPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Network/Http/Protocol/Community.h"
#include "Project/Popup/Common/FormParts.h"
#include "Project/Popup/Screen.h"

using enum Message;
using Action = GLEnum::HeroCommentActionType;

void HeroCommentPopup::Show(int heroID, Comment comment, Handler<> onChanged)
{
    const Ref<HeroCommentPopup> popup = PopupMgr().ShowPopup<HeroCommentPopup>();
    popup->m_HeroID = heroID;
    popup->m_UserComment = std::move(comment);
    popup->m_DataChangeCallBack = std::move(onChanged);
}

void HeroCommentPopup::FillRow(const View& row, std::string_view button, int heroID, const Comment& comment,
                               Handler<> onChanged)
{
    row.SetText("AuthorLabel", Words(Caption::HeroCommentUserInfo, Literal(comment->m_NickName),
                                     StringUtil::GetRankString(comment->m_RankingID)));
    row.SetText("CommentLabel", LiteralLines(comment->m_Contents));
    row.SetText("CountLabel", StringUtil::GetCountString(comment->m_LikeCount));
    row.On(ButtonTrigger::OnClick, button, [=] { Show(heroID, comment, onChanged); });
}

void HeroCommentPopup::InitScripts()
{
    const View view = Contents();
    const UserInfoData& user = User();
    const bool isMine = !m_UserComment || m_UserComment->m_UserID == user.m_UserID;
    view.SetText("SenderLabel", Literal(m_UserComment ? m_UserComment->m_NickName : user.m_NickName));

    const Ref<SceneObject> page = view["ContentsPanel"];
    page->Get<Panel>()->SetDepth(m_PopupPanel->Depth() + 1);
    m_Input = view.Get<TextInput>("ContentsInput");
    m_Input->SetLimit(Tuning().m_MaxCharHeroComment);
    m_Input->SetValue(m_UserComment ? m_UserComment->m_Contents : DM::Inst().HeroCommentData().MyContents());
    m_Input->SetReadOnly(!isMine);
    m_Input->OnChange.Add({this, [page] { FollowTypedText(*page); }});

    view.Show("Mine", isMine);
    view.Show("Others", !isMine);
    view.SetText("Write", m_UserComment ? Caption::HeroCommentEdit : Caption::HeroCommentWrite);
    view.Show("Remove", bool(m_UserComment));
    if (!m_UserComment)
        view["Write"]->SetX(0);
    view.OnTap("Write", HANDLER(Write));
    view.OnTap("Remove", {this, [this] { Confirm(HeroMentDeleteTitle, HeroMentDeleteMessage, HANDLER(Delete)); }});
    view.OnTap("Report",
               {this, [this] {
                    Confirm(HeroMentReportTitle, HeroMentReportMessage, {this, [this] { Act(Action::Report); }});
                }});
    view.OnTap("Like", {this, [this] {
                            Confirm(HeroMentLikeTitle, HeroMentLikeMessage, {this, [this] { Act(Action::Like); }});
                        }});
    MiniFramePopupBase::InitScripts();
}

void HeroCommentPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::HeroCommentPopup));
}

void HeroCommentPopup::Write()
{
    using Result = HeroCommentCBData;
    const std::string text = Text::Trim(m_Input->Value());
    if (text.empty())
        return GL::Inst().ShowInstantMessage(InvalidInputMessage);
    const auto written = [this]
    {
        GL::Inst().ShowInstantMessage(HeroMentWriteSuccess);
        CloseChanged();
    };
    HttpNetMgr().HeroComment(m_HeroID, text,
                             Reply(&Result::CommentResCode)
                                 .Then({this, written})
                                 .Alert(Result::COMMENT_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage));
}

void HeroCommentPopup::Delete()
{
    using Result = HeroCommentDeleteCBData;
    const auto deleted = [this]
    {
        GL::Inst().ShowInstantMessage(HeroMentDeleteSuccess);
        CloseChanged();
    };
    HttpNetMgr().HeroCommentDelete(
        m_UserComment->m_CommentID,
        Reply(&Result::DeleteResCode)
            .Then({this, deleted})
            .Alert(Result::DELETE_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage, HANDLER(CloseChanged)));
}

void HeroCommentPopup::Act(Action action)
{
    using Result = HeroCommentActionCBData;
    const bool isLike = action == Action::Like;
    const Message title = isLike ? HeroMentLikeTitle : HeroMentReportTitle;
    const auto done = [this, isLike]
    {
        GL::Inst().ShowInstantMessage(isLike ? HeroMentLikeSuccess : HeroMentReportSuccess);
        m_IsDataChange |= isLike;
    };
    HttpNetMgr().HeroCommentAction(
        m_UserComment->m_CommentID, action,
        Reply(&Result::ActionResCode)
            .Then({this, done})
            .Alert(Result::ACTION_FAIL_INVALIDDATA, InvalidInputTitle, InvalidInputMessage)
            .Alert(Result::ACTION_FAIL_ALREADY, title, isLike ? HeroMentAlreadyLike : HeroMentAlreadyReport)
            .Alert(Result::ACTION_FAIL_MYSELF, title, HeroMentNotMyselfLike));
}

void HeroCommentPopup::CloseChanged()
{
    m_IsDataChange = true;
    ClosePopup();
}

void HeroCommentPopup::DestroyPopup()
{
    if (m_IsDataChange)
        Report(m_DataChangeCallBack);
    MiniFramePopupBase::DestroyPopup();
}
