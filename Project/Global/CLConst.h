#pragma once

#include "Engine/Core/Geometry.h"

namespace GLEnum
{
enum class ChattingMessageClass : int;
enum class ChattingMessageType : int;
enum class GuildDiplomacyStatus : int;
enum class QuestType : int;
} // namespace GLEnum

// Colours for texts and buttons. They are made for dark backgrounds. On a light background (`Ground::Paper`), a label
// uses darker ones instead.
namespace CLConst
{
// Colours of a count, of a count that has reached its limit (OVER), and of the level in a building's name
inline constexpr Color COUNTLABEL_SHADOW_COLOR{36, 17, 0};
inline constexpr Color COUNTLABEL_OVER_SHADOW_COLOR{36, 17, 0};
inline constexpr Color COUNTLABEL_TEXT_COLOR{255, 255, 255};
inline constexpr Color COUNTLABEL_OVER_TEXT_COLOR{255, 61, 61};
inline constexpr Color BNAMELABEL_LEVELTEXT_COLOR{255, 192, 0};

// The captions of tabs
inline constexpr Color TABBTN_ENABLEDOUTLINE_COLOR{91, 41, 0};
inline constexpr Color TABBTN_DISABLEDOUTLINE_COLOR{23, 18, 15};
inline constexpr Color TABBTN_ENABLED_COLOR{255, 255, 255};
inline constexpr Color TABBTN_DISABLED_COLOR{232, 196, 128}; // pale, to be legible on the dark wood of the tabs

// Costs and requirements that the player can meet (DEFAULT) or can't meet (LACK), and other highlights
inline constexpr Color DEFAULT_RESOURCES_COLOR{255, 255, 255};
inline constexpr Color LACK_RESOURCES_COLOR{255, 61, 61};
inline constexpr Color DEFAULT_CONDITION_COLOR{44, 12, 2};
inline constexpr Color LACK_CONDITION_COLOR{192, 0, 0};
inline constexpr Color ADDITIONAL_STATUS_COLOR{255, 0, 0};
inline constexpr Color EMPHASIS_WORD_COLOR{255, 211, 0};

inline constexpr Color CHATTING_TEXT_COLOR{190, 190, 190};
inline constexpr Color CHATTING_TEXT_TIME_COLOR{118, 118, 118};
inline constexpr Color CHATTING_TEXT_COLOR_MINE{255, 219, 160};
inline constexpr Color CHATTING_TEXT_COLOR_NOTICE{255, 210, 1};
inline constexpr Color CHATTING_TEXT_COLOR_PRIVATE{249, 69, 249};

inline constexpr Color GUILD_DIPLOMACY_NONE{255, 192, 0};
inline constexpr Color GUILD_DIPLOMACY_ALLIANCE{54, 163, 220};
inline constexpr Color GUILD_DIPLOMACY_PEACE{118, 196, 34};
inline constexpr Color GUILD_DIPLOMACY_WAR{250, 70, 70};
inline constexpr Color GUILD_DIPLOMACY_DEPENDENCY{169, 146, 118};
inline constexpr Color GUILD_DIPLOMACY_MASTER{227, 81, 229};

inline constexpr Color TEXT_DEEP_YELLOW_COLOR{255, 156, 0};
inline constexpr Color TEXT_YELLOW_COLOR{221, 156, 0};
inline constexpr Color TEXT_GRAY_COLOR{192, 192, 192};
inline constexpr Color TEXT_RED_COLOR{255, 80, 0};
inline constexpr Color TEXT_BLUE_COLOR{55, 160, 216};
inline constexpr Color BUTTON_COLOR_ACTIVE{255, 255, 255};
inline constexpr Color BUTTON_COLOR_DEACTIVE{137, 137, 137};
inline constexpr Color TERR_ABANDON_TEXT_COLOR{251, 180, 95};

Color GetQuestTypeStringOutlineColor(GLEnum::QuestType questType);
Color GetChattingTitleColor(GLEnum::ChattingMessageType messageType, GLEnum::ChattingMessageClass messageClass);
Color GetDiplomacyStatusColor(GLEnum::GuildDiplomacyStatus diplomacyStatus);
Color GetHeroBtnColor(bool isActive);
Color GetHeroBtnOutlineColor(bool isActive);
Color GetHeroStateLabelColor(bool isStandby);
Color GetHeroStatColor(int64_t value);
} // namespace CLConst
