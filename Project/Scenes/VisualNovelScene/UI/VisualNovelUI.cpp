#include "Project/Scenes/VisualNovelScene/UI/VisualNovelUI.h"

#include "Engine/Data/Json.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Story/VNSceneData.h"
#include "Project/Data/Story/VisualNovelDataMgr.h"
#include "Project/Global/Managers/Network/ServerConfig.h"
#include "Project/Global/Managers/Sound/SoundManager.h"
#include "Project/Popup/Account/CustomerMessagePopup/CustomerMessagePopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/VisualNovelScene/UI/VNInputUI.h"
#include "Project/Scenes/VisualNovelScene/UI/VNLogUI.h"
#include "Project/Scenes/VisualNovelScene/UI/VNStageUI.h"
#include "Project/Scenes/VisualNovelScene/UI/VNTextBoxUI.h"

using GLEnum::VNSceneMode;

namespace
{
bool HasScenery(const VNSceneData& scene)
{
    return !scene.m_BGSprite.empty() || !scene.m_MapBGSprite.empty();
}

std::vector<Ptr<VNSceneData>> ScenesAfter(const VisualNovelData& story, const VNSceneData& scene)
{
    std::vector<Ptr<VNSceneData>> scenes;
    for (const Ptr<VNSceneBranchData>& branch : scene.GetBranchDataList())
        if (const Ptr<VNSceneData> next = story.m_SceneDataDict.Get(branch->m_NextSceneID))
            scenes.push_back(next);
    return scenes;
}
} // namespace

void VisualNovelUI::OnCreate()
{
    const VisualNovelDataMgr& stories = Stories();
    m_VisualNovelData = stories.CurrVisualNovelData();
    m_IsDebugMode = !stories.CurrUserQuestData();
    m_IsReplayMode = stories.HasCurrVisualNovelLogEnd();

    const View view(Node());
    m_Stage = view["Stage"]->Add<VNStageUI>();
    m_TextBox = view["Contents"]->Add<VNTextBoxUI>();
    m_InputUI = view["InputUI"]->Add<VNInputUI>();
    m_Log = view["Log"]->Add<VNLogUI>();

    view.OnTap("VisualNovelFG", HANDLER(OnFGSpriteClick));
    view.OnTap("ContentsBG", HANDLER(OnNextBtnClick));
    view.OnTap("SkipBtn", HANDLER(OnSkipBtnClick));
    view.OnTap("CommentBtn", HANDLER(OnCommentBtnClick));
    view.OnTap("OutBtn", m_OnEnd);
    view.OnTap("LogBtn", {this, [this] { ShowLog(true); }});
    view.OnTap("LogCloseBtn", {this, [this] { ShowLog(false); }});
    view.OnTap("ToggleBtn", [choices = view["Branches"]] { choices->SetActive(!choices->IsActiveSelf()); });
    view.Show("OutBtn", !IsLive());
    view.Show("CommentBtn", !User().m_NickName.empty() && ServerCfg().HasCustomerSupport());
    SetSubUI(false);
}

void VisualNovelUI::Begin()
{
    const Ptr<VNSceneData> first = Stories().GetResumeScene();
    if (first)
        RestoreScenery(*first);
    LaunchNextScene(first);
}

void VisualNovelUI::Halt()
{
    m_IsHalted = true;
    m_Presenting.Stop();
    m_TextBox->EndTypeAnim();
    for (const char* part : {"Buttons", "Branches", "InputUI"})
        View(Node()).Show(part, false);
    View(Node()).Show("VisualNovelFG", true);
}

void VisualNovelUI::HandleBackKey()
{
    PlayButtonSound();
    m_Log->IsActive() ? ShowLog(false) : m_OnEnd();
}

// ---- Playing the story's scenes

// Shows the last background or map before the scene `resumed`, which may have none of its own.
void VisualNovelUI::RestoreScenery(const VNSceneData& resumed)
{
    Ptr<VNSceneData> scenery;
    for (Ptr<VNSceneData> scene = m_VisualNovelData->StartSceneData(); scene->m_ID != resumed.m_ID;)
    {
        if (HasScenery(*scene))
            scenery = scene;
        scene = m_VisualNovelData->GetSceneData(Stories().GetTakenBranch(*scene)->m_NextSceneID);
    }
    if (scenery)
        m_Stage->ShowScenery(*scenery);
}

void VisualNovelUI::LaunchNextScene(Ptr<VNSceneData> scene)
{
    m_Presenting.Stop();
    const Ptr<VNSceneData> event = scene ? m_VisualNovelData->GetNextEventScene(scene) : nullptr;
    if (!event)
    {
        Halt();
        return GL::Inst().ShowAlertPopup(Message::CodeDataErrorTitle, Message::CodeDataErrorMessage, m_OnEnd);
    }

    m_SceneData = scene;
    m_NextEventSceneData = event;
    for (const char* part : {"Branches", "ToggleBtn", "InputUI"})
        View(Node()).Show(part, false);
    m_Stage->Clear();
    SoundMgr().StopAllSceneSound(false);
    m_Stage->Prepare(ScenesAfter(*m_VisualNovelData, *scene));
    m_Log->AddSceneLog(*scene);
    PlayBGSound();
    m_Presenting = StartRoutine(Present(scene));
}

void VisualNovelUI::Follow(const Ptr<VNSceneBranchData>& branch)
{
    LaunchNextScene(branch ? m_VisualNovelData->GetSceneData(branch->m_NextSceneID) : nullptr);
}

Routine VisualNovelUI::Present(Ptr<VNSceneData> scene)
{
    const bool hasTitle = !scene->m_Title.empty();
    const bool hasMap = !scene->m_MapBGSprite.empty();
    SetSubUI(true);
    m_TextBox->SetFitContentUI(*scene);
    m_IsHurried = false;
    View(Node()).Show("VisualNovelFG", true);
    if (hasTitle || hasMap)
    {
        SetSubUI(false);
        float seconds = hasMap ? m_Stage->ShowMap(*scene, true) : 0;
        if (hasTitle)
            seconds = m_Stage->ShowTitle(User().GetVNReplacedString(scene->m_Title), !hasMap);
        co_await Watch(seconds);
        if (hasTitle)
            m_Stage->HideTitle(*scene);
        SetSubUI(true);
        m_TextBox->SlideIn();
        co_await Watch(VNTextBoxUI::TEXT_SHOW_DURATION);
    }
    else
        m_Stage->ShowMarkers(*scene);

    m_Stage->ShowBody(*scene);
    m_TextBox->StartTypeAnim(*scene);
    if (m_IsHurried)
        m_TextBox->EndTypeAnim();
    if (scene->m_SceneMode == VNSceneMode::Reward)
        m_FlyingRewards = StartRoutine(CallRewardEffect(scene));
    co_await Until([this] { return !m_TextBox->IsTyping(); });
    View(Node()).Show("VisualNovelFG", false);

    if (!scene->IsAutoNext())
        co_return;
    co_await Seconds(scene->m_ContentNextTime);
    co_await Until([this] { return !m_Log->IsActive(); });
    MoveOn();
}

// Waits for this time, or until the player taps.
Wait VisualNovelUI::Watch(float seconds) const
{
    const double end = App().Time().Now(Clock::Real) + seconds;
    return Until([this, end] { return m_IsHurried || App().Time().Now(Clock::Real) >= end; });
}

void VisualNovelUI::SetSubUI(bool isShown)
{
    View(Node()).Show("Contents", isShown);
    View(Node()).Show("Buttons", isShown);
}

void VisualNovelUI::PlayBGSound()
{
    const std::string& sound = m_SceneData->m_BGSound;
    if (sound.empty() || sound == m_CurrentBGSound)
        return;
    if (!m_CurrentBGSound.empty())
        SoundMgr().StopSceneSound(m_CurrentBGSound);
    SoundMgr().PlaySceneSound(GLEnum::SoundPlayType::Loop, m_CurrentBGSound = sound);
}

void VisualNovelUI::OnFGSpriteClick()
{
    if (m_IsHalted)
        return m_OnEnd();
    m_IsHurried = true;
    m_TextBox->EndTypeAnim();
}

// Does nothing until the scene is over. Then a tap continues the story, or repeats a request that has failed.
void VisualNovelUI::OnNextBtnClick()
{
    if (!m_Presenting.IsRunning())
        MoveOn();
}

void VisualNovelUI::OnSkipBtnClick()
{
    SoundMgr().StopAllSceneSound(false);
    if (m_SceneData == m_NextEventSceneData)
    {
        if (!m_TextBox->HasBegun())
            return;
        m_TextBox->EndTypeAnim();
        if (!m_SceneData->IsAutoNext() || !m_Presenting.IsRunning())
            MoveOn();
        return;
    }

    const auto after = [this](const VNSceneData& scene)
    { return m_VisualNovelData->GetSceneData(scene.GetFirstBranchData()->m_NextSceneID); };
    Ptr<VNSceneData> scenery;
    for (Ptr<VNSceneData> scene = after(*m_SceneData); scene != m_NextEventSceneData; scene = after(*scene))
    {
        m_Log->AddSceneLog(*scene);
        if (HasScenery(*scene))
            scenery = scene;
    }
    if (scenery)
        m_Stage->ShowScenery(*scenery);
    LaunchNextScene(m_NextEventSceneData);
}

void VisualNovelUI::MoveOn()
{
    const VNSceneMode mode = m_SceneData->m_SceneMode;
    const bool asks = mode == VNSceneMode::InputPlayerName || mode == VNSceneMode::InputTerritoryName ||
                      mode == VNSceneMode::InputUserSymbol;
    asks && !m_IsReplayMode ? ShowInputUI() : CheckBranchList();
}

// ---- Showing and hiding the story's log

void VisualNovelUI::ShowLog(bool isShown)
{
    View(Node()).Show("Controls", !isShown);
    m_Log->Show(isShown);
}

// ---- The form for suggestions on the story's text

void VisualNovelUI::OnCommentBtnClick()
{
    const Ref<CustomerMessagePopup> form = PopupMgr().ShowPopup<CustomerMessagePopup>();
    form->m_PopupType = GLEnum::CustomerMessagePopupType::VNovel;
    form->m_Title = DisplayText(Caption::VNComment);
    form->m_Tip = DisplayText(Message::VNCommentTip);
    form->m_TipContents = DisplayText(Message::VNReportDescription);
    for (const std::string& line : VNTextBoxUI::LinesOf(*m_SceneData))
        if (!line.empty())
            form->m_Contents += line + "\n";
    form->m_HideContents = Json::Object({{"VNID", m_VisualNovelData->m_ID},
                                         {"SceneID", m_SceneData->m_ID},
                                         {"UserID", User().m_UserID},
                                         {"Lang", NameOf(Config().LanguageCode())}})
                               .ToText();
}
