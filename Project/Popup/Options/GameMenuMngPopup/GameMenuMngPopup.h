#pragma once

#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Rearranges the main menu of each kind of map. The tabs are those of GameMenuMngPopupType. Two tiles that are tapped
// one after the other swap places. Only the back key closes the popup without asking whether to save.
class GameMenuMngPopup : public TabbedFramePopupBase
{
private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void OnTabShown(int tabIndex) override;
    void OnTabBtnClick(int tabIndex) override;
    void OnCloseBtnClick() override;
    void DrawTiles();
    void OnTileClick(size_t index);
    // If the menu was changed, asks whether to save it. Then calls `action`, whatever the answer.
    void CheckMenuChange(Handler<> action);
    void Save();
    void Reset();

    std::vector<GLEnum::MainButtonType> m_MenuList;
    std::optional<size_t> m_SelectIndex;
    bool m_IsChange = false;
};
