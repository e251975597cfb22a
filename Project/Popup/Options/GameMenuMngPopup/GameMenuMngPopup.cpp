#include "Project/Popup/Options/GameMenuMngPopup/GameMenuMngPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Button.h"
#include "Project/Data/ConfigData.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/MainUI/MainButtonUI.h"
#include "Project/Scenes/MainUI/MainUIManager.h"

using GLEnum::MainButtonType;
using GLEnum::SceneType;

namespace
{
constexpr SceneType SCENE_OF_TAB[] = {SceneType::TerritoryScene, SceneType::ShrineScene, SceneType::KingdomScene,
                                      SceneType::WorldScene};
constexpr size_t TILES_PER_LINE = 7;
constexpr Vec2 TILE_STEP = {140, -150};

auto SettingOf(int tabIndex)
{
    return Config().MenuOrder(GLEnum::GameMenuMngPopupType(tabIndex));
}

// Returns the stored order of the menu's buttons, or the standard order if the stored one isn't valid.
std::vector<MainButtonType> OrderOf(int tabIndex)
{
    const std::vector<MainButtonType> standard = MainButtonUI::DefaultButtons(SCENE_OF_TAB[tabIndex]);
    std::vector<MainButtonType> stored;
    for (const std::string& piece : Text::Split(SettingOf(tabIndex).Get(), ','))
        if (const std::optional<MainButtonType> button = ValueOf<MainButtonType>(piece))
            stored.push_back(*button);
    const auto belongs = [&](MainButtonType button) { return std::ranges::count(standard, button) > 0; };
    return !stored.empty() && std::ranges::all_of(stored, belongs) ? stored : standard;
}
} // namespace

void GameMenuMngPopup::InitScripts()
{
    const View view(m_PopupPanelObj);
    view.OnTap("OKBtn", {this, [this] { CheckMenuChange({}); }});
    view.OnTap("ResetBtn",
               {this, [this] { Confirm(Message::GameMenuResetTitle, Message::GameMenuResetMessage, HANDLER(Reset)); }});
    TabbedFramePopupBase::InitScripts();
}

void GameMenuMngPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::GameMenuMngPopup, std::size(SCENE_OF_TAB));
}

void GameMenuMngPopup::OnTabShown(int tabIndex)
{
    m_MenuList = OrderOf(tabIndex);
    m_SelectIndex.reset();
    m_IsChange = false;
    DrawTiles();
}

void GameMenuMngPopup::DrawTiles()
{
    const auto fill = [this](View tile, size_t i)
    {
        tile.SetText("PlaceLabel", std::to_string(i + 1));
        tile.SetText("BtnLabel", StringUtil::GetMainBtnStringType(m_MenuList[i]));
        tile.SetSprite("Icon", SNConst::GetMainButtonSpriteName(m_MenuList[i]));
        tile.Show("SelectSprite", m_SelectIndex == i);
        tile.On(ButtonTrigger::OnClick, "", {this, [this, i] { OnTileClick(i); }});
    };
    View(m_PopupPanelObj).Repeat("ItemSrc", m_MenuList.size(), TILE_STEP, fill, TILES_PER_LINE);
}

void GameMenuMngPopup::OnTileClick(size_t index)
{
    if (const std::optional<size_t> first = std::exchange(m_SelectIndex, {}); !first)
        m_SelectIndex = index;
    else if (*first != index)
    {
        std::swap(m_MenuList[*first], m_MenuList[index]);
        m_IsChange = true;
    }
    DrawTiles();
}

void GameMenuMngPopup::OnTabBtnClick(int tabIndex)
{
    PlayButtonSound();
    CheckMenuChange({this, [this, tabIndex] { SetActiveTab(tabIndex); }});
}

void GameMenuMngPopup::OnCloseBtnClick()
{
    CheckMenuChange(HANDLER(HidePopup));
}

void GameMenuMngPopup::CheckMenuChange(Handler<> action)
{
    if (!m_IsChange)
        return action();
    const auto answer = [this, action](bool yes)
    {
        if (yes)
            Save();
        action.CallIfAlive();
    };
    GL::Inst().ShowConfirmPopup(Message::GameMenuSaveTitle, Message::GameMenuSaveMessage, {this, answer});
}

void GameMenuMngPopup::Save()
{
    std::vector<std::string> names;
    for (const MainButtonType button : m_MenuList)
        names.emplace_back(NameOf(button));
    SettingOf(ActiveTab()).Set(Text::Join(names, ","));
    m_IsChange = false;
    MainUIManager::Inst().SetButtonUIUpdate();
}

void GameMenuMngPopup::Reset()
{
    SettingOf(ActiveTab()).Remove();
    OnTabShown(ActiveTab());
    MainUIManager::Inst().SetButtonUIUpdate();
}
