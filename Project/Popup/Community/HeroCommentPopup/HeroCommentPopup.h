#pragma once

#include "Project/Data/Community/HeroCommentData.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;
class View;

// One comment on a hero: the player's own is written, edited or deleted here, another's liked or reported.
class HeroCommentPopup : public MiniFramePopupBase
{
public:
    using Comment = Ptr<HeroCommentData::UserComment>;

    // Without a comment, to write one. `onChanged` is called once it has closed, if its lists are out of date then.
    static void Show(int heroID, Comment comment, Handler<> onChanged);
    // Fills "AuthorLabel", "CommentLabel" and "CountLabel" of a row, whose `button` opens the comment.
    static void FillRow(const View& row, std::string_view button, int heroID, const Comment& comment,
                        Handler<> onChanged);

    void DestroyPopup() override;

private:
    void InitDefaults() override { SetPopupSize(900, 560); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;

    void Write();
    void Delete();
    void Act(GLEnum::HeroCommentActionType action);
    void CloseChanged();

    int m_HeroID = 0;
    Comment m_UserComment;
    Handler<> m_DataChangeCallBack;
    bool m_IsDataChange = false;
    Ref<TextInput> m_Input;
};
