#pragma once

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

struct GuildBaseData;

// A guild's mark on its background, 96 wide. A bankrupt guild shows a broken coin instead of its mark, and a vassal
// guild has a chain on it. Without a guild the widget hides itself.
//
//     <use template="Popup/Common/CommonGuildMarkUI" name="Mark" at="50 0" scale="0.8"/>
//     view.Get<PopupCommonGuildMarkUI>("Mark")->SetData(guild);
class PopupCommonGuildMarkUI : public Component
{
public:
    void SetData(const Ptr<GuildBaseData>& guild);
    // For records that contain only the guild's mark, such as a land or an invitation.
    void SetMark(int markID, bool isBankrupt = false, bool isSlave = false);

private:
    Ref<Sprite> m_MarkBGSprite;
    Ref<Sprite> m_MarkSprite;
    Ref<SceneObject> m_SlaveSprite;
};

// The portrait of a guild's building, with the template "Popup/Common/CommonGuildBuildingProfileUI". PortraitUI.h
// explains how to use it. A shrine shows no level. Any other building shows level 0 if `level` is null.
class PopupCommonGuildBuildingProfileUI : public PortraitUI
{
public:
    void SetData(const Ptr<GuildBuildingData>& building, const Ptr<GuildBuildingData::LevelData>& level = {});
    void ShowProfilePopup() override;

private:
    bool IsShrine() const;

    Ptr<GuildBuildingData> m_GuildBuildingData;
    Ptr<GuildBuildingData::LevelData> m_GuildBuildingLevelData;
};
