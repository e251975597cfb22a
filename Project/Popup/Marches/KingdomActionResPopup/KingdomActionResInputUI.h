#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// How much of one resource is loaded: a slider, a field and a button for the most, on "Popup/Marches/ResInputUI".
class KingdomActionResInputUI : public Component
{
public:
    int64_t Count() const { return m_Count; }
    // Held within its bounds. Only the player's own changes are reported.
    void SetCount(int64_t count);
    void SetCountMax(int64_t countMax);

    Handler<> m_CountChangedCallBack;

private:
    void OnCreate() override;
    void OnCountInput(std::string text);
    void Choose(int64_t count);

    int64_t m_Count = 0;
    int64_t m_CountMax = 0;
    Ref<Slider> m_CountSlider;
    Ref<TextInput> m_CountInput;
};
