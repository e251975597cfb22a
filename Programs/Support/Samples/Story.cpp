#include "Programs/Support/Samples.h"
#include "Project/Data/Current.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Popup/Story/VNReplayListPopup/VNReplayListPopup.h"
#include "Project/Popup/Story/VisualNovelReplayPopup/VisualNovelReplayPopup.h"

using Samples::Show;

namespace
{
void ShowLastChapter()
{
    const VisualNovelDataMgr& stories = Stories();
    const UserInfoData& user = User();
    Show<VisualNovelReplayPopup>().m_Chapter =
        stories
            .VisualNovelReplayDataList(stories.GetCategoryDataList(user.GetLastMainMissionID()),
                                       user.GetUserQuestReplayList())
            .back();
}

const Samples::List STORY({
    {"Popup/VNReplayListPopup", Show<VNReplayListPopup>, "veteran"},
    {"Popup/VisualNovelReplayPopup", ShowLastChapter, "veteran"},
});
} // namespace
