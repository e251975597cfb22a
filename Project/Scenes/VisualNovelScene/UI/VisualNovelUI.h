#pragma once

#include "Engine/Core/Ptr.h"
#include "Engine/Scene/Component.h"

class VNInputUI;
class VNLogUI;
class VNStageUI;
class VNTextBoxUI;
struct VisualNovelData;
struct VNSceneBranchData;
struct VNSceneData;

// Plays the current story scene by scene. In the story of a quest, the player's progress is saved on the server. A
// replay saves nothing.
class VisualNovelUI : public Component
{
public:
    // Starts the story. Its scenes must already be loaded.
    void Begin();
    // Stops the story. After that, a tap anywhere calls `m_OnEnd`. This lets the player retry if leaving the story has
    // failed.
    void Halt();
    void HandleBackKey();

    Handler<> m_OnEnd;

private:
    void OnCreate() override;
    bool IsLive() const { return !m_IsDebugMode && !m_IsReplayMode; }

    // ---- Playing the story's scenes

    void RestoreScenery(const VNSceneData& resumed);
    void LaunchNextScene(Ptr<VNSceneData> scene);
    void Follow(const Ptr<VNSceneBranchData>& branch);
    Routine Present(Ptr<VNSceneData> scene);
    Wait Watch(float seconds) const;
    void SetSubUI(bool isShown);
    void PlayBGSound();
    void OnFGSpriteClick();
    void OnNextBtnClick();
    void OnSkipBtnClick();
    void MoveOn();

    // ---- Showing and hiding the story's log

    void ShowLog(bool isShown);

    // ---- The form for suggestions on the story's text

    void OnCommentBtnClick();

    // ---- Choices of the player (VisualNovelUI.Events.cpp)

    void CheckBranchList();
    void SetBranchData();
    void OnBranchNodeClick(const Ptr<VNSceneBranchData>& branch);

    // ---- Entering names, and designing the flag (VisualNovelUI.Events.cpp)

    void ShowInputUI();
    void OnNickName(const std::string& name);
    void OnTerritoryName(const std::string& name);
    void ChangeUserSymbolCallback(int markID, int markColorID, int flagID, int flagColorID);
    void OnInputDone();

    // ---- Saving the story's progress, and accepting its quest (VisualNovelUI.Events.cpp)

    void SaveSceneLog(const Ptr<VNSceneBranchData>& branch);
    void CatchUp(bool isRefused);
    void OnSceneLogged(const Ptr<VNSceneBranchData>& branch, int64_t hiredLogID);
    void TakeQuest();

    // ---- Showing and sharing a scene's rewards (VisualNovelUI.Events.cpp)

    Routine CallRewardEffect(Ptr<VNSceneData> scene);
    Routine FollowAfterRewards(Ptr<VNSceneBranchData> branch);
    Routine CheckRewardGetHeroine(Ptr<VNSceneData> scene, int64_t hiredLogID);

    // ---- Member variables

    Ptr<VisualNovelData> m_VisualNovelData;
    Ptr<VNSceneData> m_SceneData;
    Ptr<VNSceneData> m_NextEventSceneData;
    bool m_IsDebugMode = false;
    bool m_IsReplayMode = false;
    bool m_IsHalted = false;
    // Whether the player has tapped to see the scene's text at once.
    bool m_IsHurried = false;
    // Shows the current scene and types its text.
    RoutineHandle m_Presenting;
    RoutineHandle m_FlyingRewards;
    std::string m_CurrentBGSound;

    Ref<VNStageUI> m_Stage;
    Ref<VNTextBoxUI> m_TextBox;
    Ref<VNInputUI> m_InputUI;
    Ref<VNLogUI> m_Log;
};
