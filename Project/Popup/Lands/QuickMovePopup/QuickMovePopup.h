#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TextInput;
struct MapAddress;

// Takes the player to an address that they type, or to one that they have visited lately.
class QuickMovePopup : public MainFramePopupBase
{
public:
    // Takes the player to `address`. With `showsLandInfo`, the information about that land opens too.
    static void Go(MapAddress address, bool showsLandInfo = false);
    // Empties the fields.
    void ResetUI();

private:
    void InitScripts() override;
    void SetCommonFrameUIData() override;
    void ShowHistory();
    void InputChange();
    void GoBtnClick();

    Ref<TextInput> m_WorldInput;
    Ref<TextInput> m_KingdomInput;
    Ref<TextInput> m_TerritoryInput;
    Ref<PlainListUI> m_List;
};
