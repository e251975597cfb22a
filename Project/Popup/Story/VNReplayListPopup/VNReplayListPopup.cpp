#include "Project/Popup/Story/VNReplayListPopup/VNReplayListPopup.h"

#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/TouchArea.h"
#include "Project/Data/GLEnum/Popups.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/RecyclerView.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Story/PopupCommonVNCategoryProfileUI.h"
#include "Project/Popup/Story/VisualNovelReplayPopup/VisualNovelReplayPopup.h"

using GLEnum::PopupType;
using GLEnum::VNReplayListType;

namespace
{
struct VNReplayItemUI : RecyclerRow<VisualNovelReplayData>
{
    void SetUIData() override
    {
        const VisualNovelCategoryData& chapter = *m_Data->m_VisualNovelCategoryData;
        const View view(Node());
        view.Get<PopupCommonVNCategoryProfileUI>("ProfileUI")
            ->SetData(chapter.m_ProfileSpriteName, DisplayText(Caption::QuestMain));
        view.SetText("TitleLabel", chapter.CategoryTitle() + " · " + chapter.SubTitle());
        view.SetText("DescLabel", chapter.Description());
        view.OnTap("Replay",
                   [chapter = m_Data] { PopupMgr().ShowPopup<VisualNovelReplayPopup>()->m_Chapter = chapter; });
    }
};

void Watch(int visualNovelID)
{
    GL::Inst().m_LastVNID = visualNovelID;
    Stories().SetCurrVisualNovel(visualNovelID, nullptr, SceneMgr().CurrSceneType());
    Stories().ClearCurrVisualNovelLogData();
    SceneMgr().Reload(GLEnum::SceneType::VisualNovelScene);
}

struct VNItemUI : RecyclerRow<VisualNovelData>
{
    // If the scenes of a story couldn't be loaded, they are requested again when its row next comes into view.
    void OnEnable() override { m_HasAsked = false; }

    void SetUIData() override
    {
        const View view(Node());
        const Ptr<UserQuestData> quest = User().GetMainQuestDataForVN();
        const Ptr<VNSceneData> first = m_Data->IsExistSceneData() ? m_Data->StartSceneData() : nullptr;
        const Handler<> watch = [id = m_Data->m_ID] { Watch(id); };
        const auto picture = view.Get<PopupCommonVNCategoryProfileUI>("ProfileUI");
        picture->SetData(quest ? quest->m_QuestData->m_ProfileSprite : "");
        picture->OnTap(watch);
        view.SetText("TitleLabel", m_Data->Description());
        view.SetText("DescLabel", first ? User().GetVNReplacedString(first->m_Content1) : "");
        view.SetText("Replay", Caption::OK);
        view.OnTap("Replay", watch);
    }

    bool m_HasAsked = false;
};
} // namespace

class VNReplayListPopupContentsUI : public RecyclerView
{
public:
    void ShowChapters()
    {
        const auto chapters = Stories().GetCategoryDataList(User().GetLastMainMissionID());
        Fill<VNReplayItemUI>(Stories().VisualNovelReplayDataList(chapters, User().GetUserQuestReplayList()));
    }

    // If the player has just watched one of these stories, scrolls the list to it.
    void ShowAllStories()
    {
        const std::vector<Ptr<VisualNovelData>> stories = Stories().GetVisualNovelDataList();
        Fill<VNItemUI>(stories);
        const int lastID = std::exchange(GL::Inst().m_LastVNID, -1);
        for (size_t i = 0; i < stories.size(); ++i)
            if (stories[i]->m_ID == lastID)
                List()->ItemPanel()->Get<ScrollView>()->ShowRow(
                    int(i), View(Node()).Get<TouchArea>("ItemPanel/ReplayItemUI/BGSprite")->Size().y);
    }

private:
    template <class Row>
    void Fill(const RecordsOf<Row>& records)
    {
        SetRecyclerView<Row>(List()->ItemPanel(), List()->ItemPanel()->Find("ReplayItemUI"), records);
    }

    // Loads the scenes of the stories whose rows are in view, since each row shows the first line of its story. Loads
    // one story at a time, without a loading cover.
    void OnUpdate() override
    {
        if (m_IsFetching)
            return;
        for (const Ref<VNItemUI>& row : ViewItemUIDataList<VNItemUI>())
            if (!row->m_Data->IsExistSceneData() && !std::exchange(row->m_HasAsked, true))
            {
                m_IsFetching = true;
                return HttpNetMgr().VisualNovelSceneDataList(row->m_Data->m_ID, HANDLER(OnFetched));
            }
    }

    void OnFetched()
    {
        m_IsFetching = false;
        for (const Ref<VNItemUI>& row : ViewItemUIDataList<VNItemUI>())
            row->SetUIData();
    }

    void ShowEmptyMessageUI(bool isEmpty) override
    {
        List()->ShowEmptyMessage(isEmpty, Message::NoInfoReplayListMessage);
    }

    Ref<CommonListUI> List() const { return View(Node()).Get<CommonListUI>("ListUI"); }

    bool m_IsFetching = false;
};

void VNReplayListPopup::InitScripts()
{
    m_ContentsUI = Contents()[""]->Add<VNReplayListPopupContentsUI>();
    TabbedFramePopupBase::InitScripts();
}

void VNReplayListPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(PopupType::VNReplayListPopup, GL::IsTestServer() ? 2 : 1);
}

void VNReplayListPopup::OnTabShown(int tabIndex)
{
    m_CommonFrameUI->SetTip(LocalStringMgr().GetPopupTipString(PopupType::VNReplayListPopup, tabIndex));
    if (VNReplayListType(tabIndex) == VNReplayListType::VisualNovel && GL::IsTestServer())
        m_ContentsUI->ShowAllStories();
    else
        m_ContentsUI->ShowChapters();
}
