#pragma once

#include "Engine/Scene/Component.h"

// The switches of the options. Each is stored at once; sound, chat, frame rate and vibration also act at once.
class GameOptionGameUI : public Component
{
private:
    void OnCreate() override;
    void Bind(std::string_view row, Handler<> change);
    void SetUpdateUIData();
};
