#include "Project/Scenes/MainUI/MainButtonUI.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ConfigData.h"
#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/Hero/HeroNews.h"
#include "Project/Data/Lord/LordNews.h"
#include "Project/Global/Managers/Account/AccountManager.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"

using GLEnum::MainButtonType;
using GLEnum::SceneType;

namespace
{
constexpr float BUTTON_STEP = 89;

MainButtonUI::Buttons AllButtonsOf(SceneType sceneType)
{
    using enum MainButtonType;
    switch (sceneType)
    {
    case SceneType::TerritoryScene:
        return {Territory, Kingdom, World,   Dized, Building,   Hero,  Military,
                Trade,     Guild,   Ranking, Shop,  Collection, Option};
    case SceneType::KingdomScene:
    case SceneType::ShrineScene:
        return {Territory, Kingdom, World, Dized, Hero, Military, Trade, Guild, Ranking, Shop, Collection, Option};
    case SceneType::WorldScene:
        return {Territory, Kingdom, Dized, Hero, Military, Trade, Guild, Ranking, Shop, Collection, Option};
    case SceneType::ArmyBaseScene:
        return {Territory, World, Dized, Hero, Military, Trade, Guild, Ranking, Collection, Option};
    default: return {};
    }
}

// Ignores numbers, which `ValueOf` would also accept.
MainButtonUI::Buttons Parsed(const std::string& order)
{
    MainButtonUI::Buttons buttons;
    for (const std::string& name : Text::Split(order, ','))
        if (const auto type = ValueOf<MainButtonType>(name); type && std::isalpha(uint8_t(name.front())))
            buttons.push_back(*type);
    return buttons;
}
} // namespace

MainButtonUI::Buttons MainButtonUI::DefaultButtons(SceneType sceneType)
{
    Buttons buttons = AllButtonsOf(sceneType);
    if (AccountMgr().LoginType() != GLEnum::LoginType::DizedID)
        std::erase(buttons, MainButtonType::Dized);
    return buttons;
}

GLEnum::GameMenuMngPopupType MainButtonUI::MenuKindOf(SceneType sceneType)
{
    using enum GLEnum::GameMenuMngPopupType;
    return sceneType == SceneType::TerritoryScene ? Territory
           : sceneType == SceneType::ShrineScene  ? Shrine
           : sceneType == SceneType::KingdomScene ? Kingdom
           : sceneType == SceneType::WorldScene   ? World
                                                  : None;
}

void MainButtonUI::OnCreate()
{
    using enum MainButtonType;
    HeroNews::Inst().NewItemMark.Add({this, [this](bool isNew) { SetBtnIconActive(Hero, isNew); }});
    const auto markCollection = [this]
    {
        SetBtnIconActive(Collection, true);
        ScrollToButton(Collection);
    };
    DM::Inst().CollectionCompletedCallBack.Add({this, markCollection});
    const auto drop = [this](LordNews::Novelty seen)
    {
        if (seen == LordNews::Novelty::Collection)
            SetBtnIconActive(Collection, false);
    };
    LordNews::Inst().Seen.Add({this, drop});
}

void MainButtonUI::SetSceneType(SceneType sceneType)
{
    m_Buttons = DefaultButtons(sceneType);
    if (!m_Buttons.empty())
    {
        auto setting = Config().MenuOrder(MenuKindOf(sceneType));
        const Buttons stored = Parsed(setting.Get());
        const auto belongs = [&](MainButtonType type) { return std::ranges::count(m_Buttons, type) > 0; };
        if (std::ranges::count_if(stored, belongs) == std::ssize(m_Buttons))
            m_Buttons = stored;
        else
            setting.Remove();
    }
    MakeMainButton();
}

void MainButtonUI::MakeMainButton()
{
    const View view(Node());
    view.Repeat("BtnSrc", m_Buttons.size(), {0, -BUTTON_STEP},
                [this](View button, size_t index)
                {
                    const MainButtonType type = m_Buttons[index];
                    button[""]->SetName(NameOf(type));
                    button.SetText("BtnLabel", StringUtil::GetMainBtnStringType(type));
                    button.SetSprite("Icon", SNConst::GetMainButtonSpriteName(type));
                    button.SetSprite("IconSprite", SNConst::MainButtonIconSpriteName(type));
                    button.Show("IconSprite", m_Marked.contains(type));
                    button.On(ButtonTrigger::OnClick, "", {this, [this, type] { m_OnClick(type); }});
                });
    view.Get<ScrollView>("ButtonPanel")->ResetPosition();
}

void MainButtonUI::SetBtnIconActive(MainButtonType btnType, bool isActive)
{
    if (isActive)
        m_Marked.insert(btnType);
    else
        m_Marked.erase(btnType);
    if (const Ref<SceneObject> button = View(Node())["ButtonPanel"]->Find(NameOf(btnType)))
        View(button).Show("IconSprite", isActive);
}

void MainButtonUI::ScrollToButton(MainButtonType btnType)
{
    const auto found = std::ranges::find(m_Buttons, btnType);
    const int index = found == m_Buttons.end() ? 0 : int(found - m_Buttons.begin());
    View(Node()).Get<ScrollView>("ButtonPanel")->ShowRow(index, BUTTON_STEP);
}
