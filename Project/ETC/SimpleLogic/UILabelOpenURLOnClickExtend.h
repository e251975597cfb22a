#pragma once

#include "Engine/Interface/TouchArea.h"

// Opens a link in a label when the player taps the link. Set `m_CanOpen` only for texts that come from the server
// itself, not from other players.
class UILabelOpenURLOnClickExtend : public TouchListener
{
public:
    bool m_CanOpen = false;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override { Node().GetOrAdd<TouchArea>(); }
    void OnClick() override;
};
