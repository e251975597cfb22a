#include "Project/Popup/Story/VisualNovelReplayPopup/VisualNovelReplayPopup.h"

#include "Engine/Interface/Panel.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Popup/Screen.h"
#include "Project/Popup/Story/PopupCommonVNCategoryProfileUI.h"

namespace
{
constexpr size_t COLUMNS = 3;
constexpr Vec2 STEP = {228, -236};
} // namespace

void VisualNovelReplayPopup::InitScripts()
{
    const VisualNovelCategoryData& category = *m_Chapter->m_VisualNovelCategoryData;
    const auto& finished = m_Chapter->m_VNReplayDataList;
    const int total = Stories().GetCategoryCount(category.m_CategoryID);

    const View view = Contents();
    view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::VNReplayListPopup, 0));
    view.SetText("CountLabel", Format("{0}/{1}", finished.size(), total));
    view.Get<Panel>("ItemPanel")->SetDepth(m_PopupPanel->Depth() + 1);
    const auto fill = [&](View cell, size_t i)
    {
        const auto picture = cell.Get<PopupCommonVNCategoryProfileUI>("ProfileUI");
        if (i >= finished.size())
            return picture->SetData("");
        const VisualNovelReplayData::ReplayData& story = *finished[i];
        picture->SetData(category.m_MainQuestFlag ? category.m_ProfileSpriteName : story.m_ProfileName);
        picture->OnTap({this, [this, id = story.m_VisualNovelID] { OnReplayBtnClick(id); }});
        cell.SetText("StoryLabel", story.m_Title);
        cell.Show("PlaySprite", true);
    };
    view["ReplayItemUI"]->SetX(-STEP.x * float(std::min(total, int(COLUMNS)) - 1) / 2);
    view.Repeat("ReplayItemUI", size_t(total), STEP, fill, COLUMNS);
    MiniFramePopupBase::InitScripts();
}

void VisualNovelReplayPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTitle(m_Chapter->m_VisualNovelCategoryData->CategoryTitle());
}

void VisualNovelReplayPopup::OnReplayBtnClick(int visualNovelID)
{
    HttpNetMgr().VisualNovelLogList(visualNovelID, Reply().Then({this, [=, this] { Replay(visualNovelID); }}));
}

void VisualNovelReplayPopup::Replay(int visualNovelID)
{
    const VisualNovelDataMgr& stories = Stories();
    if (!stories.HasCurrVisualNovelLogEnd())
        return GL::Inst().ShowInstantMessage(
            LocalStringMgr().GetPopupTipString(GLEnum::PopupType::VNReplayListPopup, 0));

    std::vector<int> sequence;
    for (const auto& story : m_Chapter->m_VNReplayDataList)
        sequence.push_back(story->m_VisualNovelID);
    stories.SetReplayVisualNovel(visualNovelID, std::move(sequence), SceneMgr().CurrSceneType());
    SceneMgr().Reload(GLEnum::SceneType::VisualNovelScene);
}
