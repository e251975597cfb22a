#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// A field in which the player types a count. The template "Popup/Army/CountSliderUI" also has a slider. The template
// "Popup/Army/CountPadUI" has buttons that set the least or the most, or that add 1, 10, 100 and so on.
class CountChoiceUI : public Component
{
public:
    // If `most` is less than `least`, the count is `least`. SetRange, SetMost and SetCount always call `m_OnChange`,
    // even if the count stays the same.
    void SetRange(int64_t least, int64_t most, int64_t count);
    void SetMost(int64_t most) { SetRange(m_Least, most, m_Count); }
    void SetCount(int64_t count);
    int64_t Count() const { return m_Count; }
    bool IsInRange() const { return m_Count <= m_Most; }
    // Whether the player has begun to type a count, and hasn't left the field yet.
    bool IsTyping() const;

    Handler<int64_t> m_OnChange;
    // Whether the slider's value is rounded down to a whole count. Otherwise it is rounded to the nearest one.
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
