#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// Sets how much of one resource a march carries, with a slider, a text field and a button for the maximum. The template
// is "Popup/Marches/ResInputUI".
class KingdomActionResInputUI : public Component
{
public:
    int64_t Count() const { return m_Count; }
    // Keeps the count within its limits. `m_CountChangedCallBack` is only called for changes by the player.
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
