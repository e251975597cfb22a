#include "Project/Scenes/VisualNovelScene/UI/VNLogUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float ROW_GAP = 30;
}

void VNLogUI::AddSceneLog(const VNSceneData& scene)
{
    std::vector<std::string> lines = {scene.m_Content1, scene.m_Content2, scene.m_Content3};
    std::erase(lines, "");
    if (!lines.empty())
        Add({scene.m_HeroName.empty() ? scene.NarratorName() : scene.m_HeroName, Text::Join(lines, "\n")});
}

void VNLogUI::AddBranchSelectLog(const VNSceneBranchData& branch)
{
    Add({.contents = branch.Content(), .isChoice = true});
}

void VNLogUI::Add(VNLogData entry)
{
    const UserInfoData& user = User();
    m_VNLogDataList.push_back(
        {user.GetVNReplacedString(entry.narrator), user.GetVNReplacedString(entry.contents), entry.isChoice});
    if (m_VNLogDataList.size() > MAX_LOG_COUNT)
        m_VNLogDataList.pop_front();
}

void VNLogUI::Show(bool isShown)
{
    Node().SetActive(isShown);
    isShown ? SetLogListItem() : DestroyChildren(View(Node())["LogPanel"]);
}

void VNLogUI::SetLogListItem()
{
    float y = 0;
    View(Node()).Repeat("LogItemUI", m_VNLogDataList.size(), {},
                        [&](View row, size_t i)
                        {
                            const VNLogData& entry = m_VNLogDataList[i];
                            row[""]->SetY(y);
                            row.SetText("TitleLabel", entry.narrator);
                            row.SetText("ContentsLabel", entry.contents);
                            row.Show("ChoiceSprite", entry.isChoice);
                            y -= row.Get<Label>("ContentsLabel")->PrintedSize().y + ROW_GAP;
                        });
    View(Node()).Get<ScrollView>("LogPanel")->SetAmount(1);
}
