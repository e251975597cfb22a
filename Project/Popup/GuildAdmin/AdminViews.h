#pragma once

// Functions for the screens on which members manage their guild.

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/View.h"

struct GuildBaseData;
struct MyGuildData;

namespace AdminViews
{
void ShowMark(View view, std::string_view path, int markID);
void ShowIcon(View view, std::string_view path, GLEnum::PopupIconType icon);
// Fills "Mark", "GuildName" and "RankLabel".
void ShowGuild(View view, const Ptr<GuildBaseData>& guild);
// Shows the guild's diamonds in "GuildDiaUI".
void ShowDiamonds(View view, const MyGuildData& guild);
std::string NameOfResource(GLEnum::GuildResourceType type);
// If `guild` is a vassal, returns the ID of its master. Otherwise returns the ID of `guild`.
int64_t LiegeOf(const MyGuildData& guild);
} // namespace AdminViews
