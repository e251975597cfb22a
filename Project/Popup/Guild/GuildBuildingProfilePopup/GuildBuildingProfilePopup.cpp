#include "Project/Popup/Guild/GuildBuildingProfilePopup/GuildBuildingProfilePopup.h"

#include "Engine/Core/Text.h"
#include "Project/Data/Current.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/Guilds/GuildPortraits.h"
#include "Project/Popup/Guild/BuildingViews.h"

using namespace HallViews;

void GuildBuildingProfilePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::BuildingProfilePopup);
    if (IsStatue(*m_GuildBuildingData))
        m_GuildBuildingLevelData = m_GuildBuildingData->GetLevelData(1);
    Guilds().MyGuildBuildingCompleteCallBack.Add(HANDLER(UpdateUIData));
    UpdateUIData();
}

void GuildBuildingProfilePopup::UpdateUIData()
{
    const View view = m_PopupPanelObj;
    view.Get<PopupCommonGuildBuildingProfileUI>("ProfileUI")->SetData(m_GuildBuildingData, m_GuildBuildingLevelData);
    view.SetText("InfoLabel",
                 BuffOf(*m_GuildBuildingData, m_GuildBuildingLevelData ? m_GuildBuildingLevelData->m_Level : 0));
    view.SetText("DescLabel", m_GuildBuildingData->Description());
    view.SetText("ConditionLabel", GetConditionText());
}

std::string GuildBuildingProfilePopup::GetConditionText() const
{
    const auto next =
        m_GuildBuildingData->GetLevelData(m_GuildBuildingLevelData ? m_GuildBuildingLevelData->m_Level + 1 : 1);
    const auto level = next ? next : m_GuildBuildingLevelData;
    if (!level)
        return "";
    std::vector<std::string> blocks = {
        StringUtil::GetReqGuildBuildingString(level->m_ReqBuildingDict),
        level->m_ReqShrineCount > 0 ? StringUtil::GetReqGuildShrineString(level->m_ReqShrineCount) : ""};
    std::erase(blocks, "");
    return Text::Join(blocks, StringUtil::GetLineFeedSimbol());
}
