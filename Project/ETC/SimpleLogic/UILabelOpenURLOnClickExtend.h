#pragma once

#include "Engine/Interface/TouchArea.h"

// Opens the [url] of its object's label that the player taps: <label-links can-open="yes"/>. Its owner allows that only
// for texts that the server wrote.
class UILabelOpenURLOnClickExtend : public TouchListener
{
public:
    bool m_CanOpen = false;

    void Read(const Attributes& attributes) override;

private:
    void OnCreate() override { Node().GetOrAdd<TouchArea>(); }
    void OnClick() override;
};
