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

// A guild's relations as the diplomacy list last told them, in four panels: alliances, pacts, wars, and its vassals or
// its master. It fills a full screen below the tip strip, from "Anchor_TL/Offset":
//
//     <use template="Popup/Common/CommonDiplomacyUI" name="Diplomacy"/>
//     view.Get<PopupCommonDiplomacyUI>("Diplomacy")->SetData();        whenever the list has come
class PopupCommonDiplomacyUI : public Component
{
public:
    // Of another guild; none is the player's own.
    void SetData(const Ptr<GuildInfoData>& guild = {});

    // An officer may tap a row to act on that relation.
    bool m_DiplomacyMenu = false;

private:
    void OnStart() override;
    void FillPanel(View panel, GLEnum::GuildDiplomacyStatus status);
    void OnRowTap(const Ptr<DiplomacyStateData>& relation) const;
};
