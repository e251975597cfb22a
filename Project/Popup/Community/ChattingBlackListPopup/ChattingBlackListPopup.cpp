#include "Project/Popup/Community/ChattingBlackListPopup/ChattingBlackListPopup.h"

#include "Engine/Draw/Marks.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/List/PagerUI.h"
#include "Project/Popup/List/PlainListUI.h"

namespace
{
using Block = ChattingManager::ChattingBlockData;

constexpr int64_t MAX_PER_PAGE = 20;

class ChattingBlackListItemUI : public RecyclerRow<Block>
{
public:
    // The ticked names. This set belongs to the popup, since it must outlive the rows.
    std::set<std::string>* m_Ticked = nullptr;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        for (const char* part : {"BGSprite", "CheckBox"})
            View(Node()).OnTap(part, HANDLER(OnCheckBoxClick));
    }

    void SetUIData() override
    {
        const View view(Node());
        view.SetText("NameLabel", Literal(m_Data->m_BlockUserNickName));
        view.SetText("DateLabel", m_Data->m_BlockDate);
        view.Show("Tick", m_Ticked->contains(m_Data->m_BlockUserNickName));
    }

    void OnCheckBoxClick()
    {
        if (!m_Ticked->erase(m_Data->m_BlockUserNickName))
            m_Ticked->insert(m_Data->m_BlockUserNickName);
        SetUIData();
    }
};
} // namespace

void ChattingBlackListPopup::InitScripts()
{
    const View view = Contents();
    m_List = PlainListUI::On(view["ListUI"], Message::ChattingUserBlockIsNothingMessage);
    m_Pager = view.Get<PagerUI>("Pager");
    m_Pager->m_Ask = HANDLER(ShowPage);
    view.OnTap("BlockCancel", HANDLER(Unblock));
    Mini2FramePopupBase::InitScripts();
}

void ChattingBlackListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(LocalStringMgr().GetPopupTitle(GLEnum::PopupType::ChattingBlackListPopup));
    ShowPage(0);
}

void ChattingBlackListPopup::ShowPage(int64_t page)
{
    const std::vector<Block>& blocks = ChattingMgr().GetChattingBlockDataList();
    if (!m_Pager->Arrived(page, std::ssize(blocks), MAX_PER_PAGE))
        return;
    std::vector<Ptr<Block>> rows;
    for (int64_t i = page * MAX_PER_PAGE; i < std::min((page + 1) * MAX_PER_PAGE, int64_t(blocks.size())); ++i)
        rows.push_back(MakePtr<Block>(blocks[size_t(i)]));
    m_Ticked.clear();
    m_List->Clear();
    m_List->Show<ChattingBlackListItemUI>("BlackListItemUI", rows,
                                          [this](ChattingBlackListItemUI& row) { row.m_Ticked = &m_Ticked; });
    View(m_PopupPanelObj).Show("ItemTitle", !rows.empty());
}

void ChattingBlackListPopup::Unblock()
{
    if (m_Ticked.empty())
        return;
    ChattingMgr().RemoveChattingBlockDataList({m_Ticked.begin(), m_Ticked.end()});
    ShowPage(0);
}
