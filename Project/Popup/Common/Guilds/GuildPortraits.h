#pragma once

#include "Project/Data/Guild/GuildBuildingData.h"
#include "Project/Popup/Common/Portraits/PortraitUI.h"

struct GuildBaseData;

// A guild's mark on its ground of 96; a burst coin in its place while the guild is bankrupt, and a chain on a vassal's.
// Without a guild it hides itself.
//
//     <use template="Popup/Common/CommonGuildMarkUI" name="Mark" at="50 0" scale="0.8"/>
//     view.Get<PopupCommonGuildMarkUI>("Mark")->SetData(guild);
class PopupCommonGuildMarkUI : public Component
{
public:
    void SetData(const Ptr<GuildBaseData>& guild);
    // For the records that know only the mark: a land, a letter.
    void SetMark(int markID, bool isBankrupt = false, bool isSlave = false);

private:
    Ref<Sprite> m_MarkBGSprite;
    Ref<Sprite> m_MarkSprite;
    Ref<SceneObject> m_SlaveSprite;
};

// "Popup/Common/CommonGuildBuildingProfileUI"; see PortraitUI.h. A shrine shows no level, and no level shows 0.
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
