#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

struct GuildDetailData;
struct GuildInfoData;

// An overview of a guild. The template is "Popup/Common/CommonGuildInfoUI". The popup that uses it handles the buttons
// "Join" and "Leave".
class GuildInfoUI : public Component
{
public:
    // Shows the player's own guild, with its notice and the player's office and contribution. Without a guild, hides
    // the overview.
    void ShowOwnGuild();
    // Shows what anybody may see of a guild.
    void ShowGuild(const Ptr<GuildInfoData>& guild);

private:
    void ShowBasics(const Ptr<GuildDetailData>& guild, int memberCount, const std::string& text);
    void OnNoticeEditClick();
};
