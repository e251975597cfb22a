#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// A count that the player types, or picks in one of two ways. "Popup/Army/CountSliderUI" has a slider beside the
// field; "Popup/Army/CountPadUI" has buttons for the least, the most, and 1, 10, 100... more.
class CountChoiceUI : public Component
{
public:
    // The least holds even when the most is below it. All three report the count, changed or not.
    void SetRange(int64_t least, int64_t most, int64_t count);
    void SetMost(int64_t most) { SetRange(m_Least, most, m_Count); }
    void SetCount(int64_t count);
    int64_t Count() const { return m_Count; }
    bool IsInRange() const { return m_Count <= m_Most; }

    Handler<int64_t> m_OnChange;
    // The slider's place is cut off to a whole count, not rounded.
    bool m_CutsOff = false;

private:
    void FindObjects();
    void ShowPacks();
    void Take(int64_t count);
    void OnSlid();
    void OnTyped();

    int64_t m_Least = 0;
    int64_t m_Most = 0;
    int64_t m_Count = 0;
    Ref<TextInput> m_Input;
    Ref<Slider> m_Slider;
};
