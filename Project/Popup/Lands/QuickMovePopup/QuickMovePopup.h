#pragma once

#include "Project/Popup/Base/FramePopupBase.h"

class PlainListUI;
class TextInput;
struct MapAddress;

// Leads to an address that the player types, or to one that he has visited lately.
class QuickMovePopup : public MainFramePopupBase
{
public:
    // With `showsLandInfo`, the land's information opens there.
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
