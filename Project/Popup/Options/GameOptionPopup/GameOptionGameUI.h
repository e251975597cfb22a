#pragma once

#include "Engine/Scene/Component.h"

// The page of the options for sound, chat, notifications and graphics. Each change is stored at once.
class GameOptionGameUI : public Component
{
private:
    void OnCreate() override;
    void Bind(std::string_view row, Handler<> change);
    void SetUpdateUIData();
};
