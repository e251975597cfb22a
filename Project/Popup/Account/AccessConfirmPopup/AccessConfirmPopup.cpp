#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Project/Popup/Common/View.h"

namespace
{
struct AccessInfo
{
    const char* TitleString;
    const char* SubtitleString;
};

constexpr AccessInfo ACCESS_INFOS[] = {
    {"사진, 미디어, 파일 사용[FF0000](필수)[-]", "게임 설정과 캐시 저장을 위해 해당 접근권한이 필요합니다."},
};

constexpr int MIN_BG_HEIGHT_OFFSET = 65;
constexpr int ROW_GAP = 5;

// Returns the height of the new row.
int AddRow(const SceneObject& original, const AccessInfo& info, int top)
{
    const Ref<SceneObject> row = original.Copy();
    row->Find<Label>("LabelOffset/TitleLabel")->SetText(info.TitleString);
    const Ref<Label> reason = row->Find<Label>("LabelOffset/ContentsLabel");
    reason->SetText(info.SubtitleString);
    const int height = reason->Height() + MIN_BG_HEIGHT_OFFSET;
    row->Find<Widget>("BGSprite")->SetHeight(height);
    row->SetY(float(top));
    row->SetActive(true);
    return height;
}
} // namespace

void AccessConfirmPopup::InitScripts()
{
    const Ref<SceneObject> accessUI = m_PopupPanelObj->Find("ContentsUI/Anchor_MM/Offset/AccessUI");
    accessUI->Find<Panel>("Contents/ItemPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    int top = 0;
    for (const AccessInfo& info : ACCESS_INFOS)
        top -= AddRow(*accessUI->Find("Contents/ItemPanel/Item"), info, top) + ROW_GAP;
    View(accessUI).OnTap("CloseBtn", HANDLER(OnCloseBtnClick));
    ScalablePopupBase::InitScripts();
}

void AccessConfirmPopup::OnCloseBtnClick()
{
    ClosePopup();
}
