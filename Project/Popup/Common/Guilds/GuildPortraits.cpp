#include "Project/Popup/Common/Guilds/GuildPortraits.h"

#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/Current.h"
#include "Project/Data/Guild/GuildCodeData.h"
#include "Project/Data/Guild/GuildRecords.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Popup/Guild/GuildBuildingProfilePopup/GuildBuildingProfilePopup.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonGuildMarkUI, "guild-mark");
REGISTER_COMPONENT_AND_ATTRIBUTE(PopupCommonGuildBuildingProfileUI, "guild-building-portrait");

// ---- Guild marks

void PopupCommonGuildMarkUI::SetData(const Ptr<GuildBaseData>& guild)
{
    if (guild)
        SetMark(guild->m_GuildMarkID, guild->m_IsBankruptcy, guild->IsSlaveGuild());
    else
        Node().SetActive(false);
}

void PopupCommonGuildMarkUI::SetMark(int markID, bool isBankrupt, bool isSlave)
{
    if (!m_MarkSprite)
    {
        m_MarkBGSprite = Node().Find<Sprite>("MarkBGSprite");
        m_MarkSprite = Node().Find<Sprite>("MarkSprite");
        m_SlaveSprite = Node().Find("SlaveSprite");
    }
    const GL::AtlasPtr atlas = GL::Inst().LoadResMgrGuildMarkAtlas();
    m_MarkBGSprite->SetSprite(atlas, "GuildMark_Ground");
    m_MarkSprite->SetSprite(atlas, isBankrupt ? "GuildMark_Bankrupt" : GuildTable().GetGuildMarkSpriteName(markID));
    m_SlaveSprite->SetActive(isSlave);
    Node().SetActive(true);
}

// ---- Pictures of guild buildings

bool PopupCommonGuildBuildingProfileUI::IsShrine() const
{
    return m_GuildBuildingData->m_BuildingCategory == GLEnum::GuildBuildingCategory::Shrine;
}

void PopupCommonGuildBuildingProfileUI::SetData(const Ptr<GuildBuildingData>& building,
                                                const Ptr<GuildBuildingData::LevelData>& level)
{
    m_GuildBuildingData = building;
    m_GuildBuildingLevelData = level;
    if (!ShowIf(bool(building)))
        return;
    SetPicture(GL::Inst().LoadResMgrGuildBuildingProfileAtlas(), building->m_ProfileSpriteName);
    SetName(building->Name());
    SetLevel(IsShrine() ? "" : StringUtil::GetCountString(level ? level->m_Level : 0));
}

void PopupCommonGuildBuildingProfileUI::ShowProfilePopup()
{
    const Ref<GuildBuildingProfilePopup> card = PopupMgr().ShowPopup<GuildBuildingProfilePopup>();
    card->m_GuildBuildingData = m_GuildBuildingData;
    card->m_GuildBuildingLevelData = m_GuildBuildingLevelData;
}
