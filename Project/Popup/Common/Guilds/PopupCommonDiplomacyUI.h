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

// A guild's relations in four panels: alliances, peace treaties, wars, and the guild's vassals or its master. Place the
// widget in "Anchor_TL/Offset" of a popup. It fills the popup below the tip bar. Call SetData each time the diplomacy
// list has been loaded.
//
//     <use template="Popup/Common/CommonDiplomacyUI" name="Diplomacy"/>
//     view.Get<PopupCommonDiplomacyUI>("Diplomacy")->SetData();
class PopupCommonDiplomacyUI : public Component
{
public:
    // Shows the relations that were loaded last. `guild` is the guild that has these relations, or null for the
    // player's own guild.
    void SetData(const Ptr<GuildInfoData>& guild = {});

    // Whether a tap on a row lets an officer of the player's guild change that relation.
    bool m_DiplomacyMenu = false;

private:
    void OnStart() override;
    void FillPanel(View panel, GLEnum::GuildDiplomacyStatus status);
    void OnRowTap(const Ptr<DiplomacyStateData>& relation) const;
};
