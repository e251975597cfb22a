#pragma once

// What the screens that govern a guild share.

#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/View.h"

class PopupBase;
struct GuildBaseData;
struct MyGuildData;

namespace AdminViews
{
void ShowMark(View view, std::string_view path, int markID);
void ShowIcon(View view, std::string_view path, GLEnum::PopupIconType icon);
// "Mark", "GuildName" and "RankLabel".
void ShowGuild(View view, const Ptr<GuildBaseData>& guild);
// The guild's Sycees, in "GuildDiaUI".
void ShowDiamonds(View view, const MyGuildData& guild);
std::string NameOfResource(GLEnum::GuildResourceType type);
// After a refusal that tells that the own guild is otherwise than shown: another officer was faster, or the player's
// right is gone. All open screens follow.
void ReadGuildAnew();
// The popup closes when it turns out that the player is no longer in the guild.
void CloseWithGuild(PopupBase& popup);
// The relations that a guild's officers see are its master's while it is a vassal.
int64_t LiegeOf(const MyGuildData& guild);
} // namespace AdminViews
