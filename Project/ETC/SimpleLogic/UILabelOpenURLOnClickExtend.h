#pragma once

#include "Engine/Interface/TouchArea.h"

// Opens the [url] that the player taps in the label of its object: <label-links can-open="yes"/>. Allow this only for
// texts that come from the server itself, not from other players.
class UILabelOpenURLOnClickExtend : public TouchListener
{
public:
    bool m_CanOpen = false;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override { Node().GetOrAdd<TouchArea>(); }
    void OnClick() override;
};
