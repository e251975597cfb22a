#include "Project/Scenes/MainUI/MainUIManager.h"

#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Quest/QuestData.h"
#include "Project/Data/Quest/UserQuestData.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Popup/Quests/QuestListPopup/QuestListPopup.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/ChattingPreviewUI.h"
#include "Project/Scenes/MainUI/EventButtonUI.h"
#include "Project/Scenes/MainUI/GoogleButtonUI.h"
#include "Project/Scenes/MainUI/HeroProfileUI.h"
#include "Project/Scenes/MainUI/MainButtonUI.h"
#include "Project/Scenes/MainUI/MainTitleUI.h"
#include "Project/Scenes/MainUI/QuickButtonUI.h"
#include "Project/Scenes/MainUI/ResourceBarUI.h"
#include "Project/Scenes/MainUI/SubInfoUI.h"
#include "Project/Scenes/MainUI/UserNameBarUI.h"
#include "Project/Scenes/TerritoryScene/UI/BuildingMenuUI.h"

using GLEnum::MainButtonType;

namespace
{
// The height of the mist at the top of the screen. The map of a world needs more mist, since its names are on tall
// plaques.
constexpr int VEIL = 190, VEIL_OVER_PLAQUES = 230;

// In the order of MapArrow.
constexpr const char* ARROWS[] = {"LArrowButtonUI", "RArrowButtonUI", "TArrowButtonUI", "BArrowButtonUI"};

// What every map shows.
constexpr const char* MAP_PARTS[] = {"MainButtonUI",  "ResourceBarUI", "UserNameBarUI",    "HeroProfileUI",
                                     "QuickButtonUI", "EventButtonUI", "ChattingPreviewUI"};

Ref<MainUIManager>& Instance()
{
    return App().Single<Ref<MainUIManager>>();
}

// Requests new chat messages. If no channel is chosen yet, first chooses one that is enabled.
void AskForChat()
{
    if (ChattingMgr().GetCurrentMessageType() == GLEnum::ChattingMessageType::None)
        ChattingMgr().SetCurrentMessageType(ChattingMgr().FirstChannel());
    else
        ChattingMgr().UpdateMessageList();
}
} // namespace

MainUIManager& MainUIManager::Inst()
{
    if (!IsInit())
        Instance() = GL::Inst().GameUIRootObj()->Load("Prefabs/UI/MainUIPanel")->Add<MainUIManager>();
    return *Instance();
}

bool MainUIManager::IsInit()
{
    return bool(Instance());
}

void MainUIManager::Destroy()
{
    if (IsInit())
        ::Destroy(std::exchange(Instance(), nullptr)->Node());
}

template <class T>
void MainUIManager::Attach(std::string_view name)
{
    const Ref<SceneObject> object = View(Node())[name];
    m_Parts.push_back(object->Add<T>());
    object->SetActive(true);
}

void MainUIManager::OnCreate()
{
    Attach<MainButtonUI>("MainButtonUI");
    Attach<ResourceBarUI>("ResourceBarUI");
    Attach<UserNameBarUI>("UserNameBarUI");
    Attach<HeroProfileUI>("HeroProfileUI");
    Attach<QuickButtonUI>("QuickButtonUI");
    Attach<EventButtonUI>("EventButtonUI");
    Attach<MainTitleUI>("TitleUI");
    Attach<ChattingPreviewUI>("ChattingPreviewUI");
    Attach<SubInfoUI>("SubInfoUI");
    Attach<BuildingMenuUI>("BuildingMenuUI");
    if (AccountMgr().LoginType() == GLEnum::LoginType::GooglePlayID)
        Attach<GoogleButtonUI>("GoogleButtonUI");

    View(Node()).OnTap("TutorialUI/BGSprite", {this, [] { PopupMgr().ShowPopup<QuestListPopup>(); }});
    m_UpperVeil = View(Node()).Get<Widget>("Veil/Top");
    m_LowerVeil = View(Node()).Get<Widget>("Veil/Bottom");
    m_FreeArea = View(Node()).Get<Widget>("FreeArea");
    Part<MainButtonUI>()->m_OnClick = {this, [this](MainButtonType button) { m_OnMainButton.CallIfAlive(button); }};
    for (const char* name : ARROWS)
    {
        const MapArrow arrow = MapArrow(m_Arrows.size());
        m_Arrows.push_back(View(Node())[name]);
        View(m_Arrows.back()).OnTap("", {this, [this, arrow] { m_OnArrow.CallIfAlive(arrow); }});
    }
}

void MainUIManager::SetSceneType(GLEnum::SceneType sceneType)
{
    using enum GLEnum::SceneType;
    m_SceneType = sceneType;
    SetButtonUIUpdate();
    for (const char* part : MAP_PARTS)
        View(Node()).Show(part, sceneType != None);
    View(Node()).Show("Veil", sceneType != TerritoryScene && sceneType != ShrineScene);
    m_UpperVeil->SetHeight(sceneType == WorldScene ? VEIL_OVER_PLAQUES : VEIL);
    for (const Ref<SceneObject>& arrow : m_Arrows)
        arrow->SetActive(false);
}

void MainUIManager::SetCurrTerritoryData(const Ptr<TerritoryData>& holding)
{
    m_TerritoryData = holding;
    for (const Ref<MainUIPart>& part : m_Parts)
        part->SetHolding(holding);
    UserInfoData::UpdateMessageCount();
    UserInfoData::UpdateQuestCount();
    AskForChat();
    if (holding)
        TutorialSetting();
}

void MainUIManager::SetButtonUIUpdate()
{
    Part<MainButtonUI>()->SetSceneType(m_SceneType);
}

void MainUIManager::ShowArrow(MapArrow arrow, bool isShown)
{
    m_Arrows[size_t(arrow)]->SetActive(isShown);
}

bool MainUIManager::HandleBackKey()
{
    return std::ranges::any_of(m_Parts, [](const Ref<MainUIPart>& part) { return part->HandleBackKey(); });
}

Rect MainUIManager::BetweenVeils() const
{
    const Rect top = m_UpperVeil->WorldRect();
    return {{top.min.x, m_LowerVeil->WorldRect().max.y}, {top.max.x, top.min.y}};
}

Rect MainUIManager::FreeArea() const
{
    return m_FreeArea->WorldRect();
}

void MainUIManager::TutorialSetting()
{
    using enum GLEnum::QuestType;
    const ManageInfoData& manage = Tuning();
    for (const Ptr<UserQuestData>& quest : User().GetUserQuestValidList({Main, CondNormal}))
        if (quest->m_QuestData->m_ID == manage.m_PrimaryQuestID && quest->m_MissionID == manage.m_PrimaryQuestMissionID)
            View(Node()).Show("TutorialUI", true);
}

void MainUIManager::TutorialComplete()
{
    View(Node()).Show("TutorialUI", false);
}
