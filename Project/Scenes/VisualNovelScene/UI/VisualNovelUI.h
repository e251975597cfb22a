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

// Plays the current story scene by scene. For a quest it resumes where the player left off, and tells the server of
// each event scene and each name. A story without a quest is only watched, and a finished one is replayed along the
// choices made then: neither sends anything, and both can be left by a button.
class VisualNovelUI : public Component
{
public:
    // Once the story has its scenes.
    void Begin();
    // The story goes no further. Should the way back fail, a tap anywhere ends it again.
    void Halt();
    void HandleBackKey();

    Handler<> m_OnEnd;

private:
    void OnCreate() override;
    bool IsLive() const { return !m_IsDebugMode && !m_IsReplayMode; }

    // ---- From scene to scene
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

    // ---- The log and the form for suggestions
    void ShowLog(bool isShown);
    void OnCommentBtnClick();

    // ---- Choices, names and rewards (VisualNovelUI.Events.cpp)
    void CheckBranchList();
    void SetBranchData();
    void OnBranchNodeClick(const Ptr<VNSceneBranchData>& branch);
    void ShowInputUI();
    void OnNickName(const std::string& name);
    void OnTerritoryName(const std::string& name);
    void ChangeUserSymbolCallback(int markID, int markColorID, int flagID, int flagColorID);
    void OnInputDone();
    void SaveSceneLog(const Ptr<VNSceneBranchData>& branch);
    void CatchUp();
    void OnSceneLogged(const Ptr<VNSceneBranchData>& branch, int64_t hiredLogID);
    void TakeQuest();
    Routine CallRewardEffect(Ptr<VNSceneData> scene);
    Routine FollowAfterRewards(Ptr<VNSceneBranchData> branch);
    Routine CheckRewardGetHeroine(Ptr<VNSceneData> scene, int64_t hiredLogID);

    Ptr<VisualNovelData> m_VisualNovelData;
    Ptr<VNSceneData> m_SceneData;
    Ptr<VNSceneData> m_NextEventSceneData;
    bool m_IsDebugMode = false;
    bool m_IsReplayMode = false;
    bool m_IsHalted = false;
    // He has tapped for the scene's words.
    bool m_IsHurried = false;
    // Until its text is typed; through its wait, for a scene that moves on by itself.
    RoutineHandle m_Presenting;
    RoutineHandle m_FlyingRewards;
    std::string m_CurrentBGSound;

    Ref<VNStageUI> m_Stage;
    Ref<VNTextBoxUI> m_TextBox;
    Ref<VNInputUI> m_InputUI;
    Ref<VNLogUI> m_Log;
};
