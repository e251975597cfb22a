#pragma once

#include "Project/Data/GLEnum/MainScreen.h"
#include "Project/Popup/Base/FramePopupBase.h"

// Rearranges the main menu of each kind of map; its tabs are a GameMenuMngPopupType. Two tiles, touched one after the
// other, change places. Only the back key leaves without asking whether to save.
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
    // Offers to save what has changed, and goes on whatever the answer.
    void CheckMenuChange(Handler<> action);
    void Save();
    void Reset();

    std::vector<GLEnum::MainButtonType> m_MenuList;
    std::optional<size_t> m_SelectIndex;
    bool m_IsChange = false;
};
