/*
 * Groups the sound clips by the scene that uses them, with a global group beside them. Since a
 * member's name is also its clip's name, a member and its clip have to be renamed together.
 */
#pragma once
// Sounds. A member's name is the name of its clip.

#include "Engine/Core/NamedEnum.h"

// clang-format off
namespace GLEnum
{
NAMED_ENUM(SoundPlayType, OneShot, Loop);
// There are four male exploration clips, 6 to 9, but three female ones, 10 to 12, so a choice
// among them needs a different range for each.
NAMED_ENUM(GlobalSound, None = -1, BGM_KingdomWorldScene, EFM_ButtonNormal, EFM_PopupNormal, EFM_TypingNormal,
    EFM_Action_Normal, EFM_Action_Attack, EFM_Action_Male_Exploration_01, EFM_Action_Male_Exploration_02,
    EFM_Action_Male_Exploration_03, EFM_Action_Male_Exploration_04, EFM_Action_Female_Exploration_01,
    EFM_Action_Female_Exploration_02, EFM_Action_Female_Exploration_03, EFM_Action_Exploration, EFM_Sound_02,
    EFM_Action_HealHero, EFM_Drum_01, EFM_PopupClose, EFM_NPC_PreferUP, EFM_NPC_PreferDown, EFM_Action_NewHero, Count);
// With no clips, Count is 0 and a loop over this group does nothing.
NAMED_ENUM(VisualNovelSceneSound, None = -1, Count);
NAMED_ENUM(TerritorySceneSound, None = -1, BGM_TerritoryScene, EFM_BuildingNoise, EFM_BuildingHammer,
    EFM_BuildingComplete, EFM_Drill_01, EFM_Drill_02, EFM_Research_01, Count);
NAMED_ENUM(ShrineSceneSound, None = -1, BGM_TerritoryScene, EFM_Drill_SH_01, EFM_Drill_SH_02, Count);
NAMED_ENUM(LogoSceneSound, None = -1, EFM_Logo, Count);
NAMED_ENUM(LoginSceneSound, None = -1, BGM_LoginScene, Count);
// The number in a name is not the value: EFM_Sound_17 is 3.
NAMED_ENUM(BattleSceneSound, None = -1, BGM_VisualNovel_02, BGM_VisualNovel_06, BGM_Battle_Replay, EFM_Sound_17,
    EFM_Sound_08, EFM_Sound_10, EFM_Sound_31, EFM_Sound_14, EFM_Sound_07, EFM_Sound_33, EFM_Battle_DrawLose,
    EFM_Battle_Win, Count);
} // namespace GLEnum
// clang-format on
