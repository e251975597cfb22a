#pragma once

// What the screens that govern a guild share.

#include "Engine/Core/Ptr.h"
#include "Project/Data/GLEnum.h"
#include "Project/Popup/Common/View.h"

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
// The relations that a guild's officers see are its master's while it is a vassal.
int64_t LiegeOf(const MyGuildData& guild);
} // namespace AdminViews
