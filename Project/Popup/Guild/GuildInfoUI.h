#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

struct GuildDetailData;
struct GuildInfoData;

// A guild at a glance, "Popup/Common/CommonGuildInfoUI": a full screen below the tip strip. Its buttons "Join" and
// "Leave" are for its owner to bind.
class GuildInfoUI : public Component
{
public:
    // With the player's place in it and the notice. Without a guild it hides itself.
    void ShowOwnGuild();
    // As anybody may see it.
    void ShowGuild(const Ptr<GuildInfoData>& guild);

private:
    void ShowBasics(const Ptr<GuildDetailData>& guild, int memberCount, const std::string& text);
    void OnNoticeEditClick();
};
