#pragma once

#include "Engine/Scene/SceneObject.h"

class CastleLordHeroItemUI;

// "Popup/Town/LordInfoPageUI": the lord of the current holding, over the server's summary of the player, his affairs
// and that holding.
class LordInfoPageUI : public Component
{
public:
    // Asks for the summary the first time, and again once the holding has changed. It stays hidden until that has come.
    void Show(Handler<> onFailed);
    void Hide() { Node().SetActive(false); }

private:
    void OnCreate() override;
    void Draw();
    void DrawLord();
    void OnHoldingChanged();

    Ref<CastleLordHeroItemUI> m_LordRow;
    bool m_IsLordInfo = false;
};
