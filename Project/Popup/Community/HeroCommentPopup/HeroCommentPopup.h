#pragma once

#include "Project/Data/Community/HeroCommentData.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Base/FramePopupBase.h"

class TextInput;
class View;

// One comment on a hero. The player can write, edit or delete their own comment, and like or report those of others.
class HeroCommentPopup : public MiniFramePopupBase
{
public:
    using Comment = Ptr<HeroCommentData::UserComment>;

    // If `comment` is null, the player writes a new one. `onChanged` is called when the popup is gone, but only if the
    // comments have changed.
    static void Show(int heroID, Comment comment, Handler<> onChanged);
    // Fills "AuthorLabel", "CommentLabel" and "CountLabel" of a row. A tap on the object named `button` opens the
    // comment.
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
