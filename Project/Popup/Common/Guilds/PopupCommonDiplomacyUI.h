#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class View;
struct DiplomacyStateData;
struct GuildInfoData;

namespace GLEnum
{
enum class GuildDiplomacyStatus : int;
}

// A guild's relations, from the diplomacy list that was loaded last, in four panels: alliances, peace treaties, wars,
// and the guild's vassals or its master. Place the widget in "Anchor_TL/Offset" of a popup. It fills the popup below
// the tip bar.
//
//     <use template="Popup/Common/CommonDiplomacyUI" name="Diplomacy"/>
//     view.Get<PopupCommonDiplomacyUI>("Diplomacy")->SetData();        after each loading of the list
class PopupCommonDiplomacyUI : public Component
{
public:
    // `guild` is the other guild whose relations were loaded, or null for the player's own guild.
    void SetData(const Ptr<GuildInfoData>& guild = {});

    // Whether a tap on a row lets an officer of the player's guild change that relation.
    bool m_DiplomacyMenu = false;

private:
    void OnStart() override;
    void FillPanel(View panel, GLEnum::GuildDiplomacyStatus status);
    void OnRowTap(const Ptr<DiplomacyStateData>& relation) const;
};
