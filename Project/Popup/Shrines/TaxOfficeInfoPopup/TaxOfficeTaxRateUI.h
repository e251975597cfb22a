#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// Chooses the current shrine's tax rate in whole percents, by a slider or by typing. After a change the next one has to
// wait. Each time it is shown, it begins at the present rate.
class TaxOfficeTaxRateUI : public Component
{
public:
    // Rounded down, but a whole percentage reads as itself: 0.53f is a little less than that.
    static int GetTaxRatePercentValue(float taxRate);

private:
    void OnCreate() override;
    void OnEnable() override;

    void UpdateUIData();
    void SetUpdateUIData();
    void Choose(int percent);
    void OnSliderValueChange();
    void OnTaxRateInput(const std::string& text);
    void OnOKBtnClick();

    Ref<Slider> m_Slider;
    Ref<TextInput> m_Input;
    // All in percent.
    int m_Chosen = 0;
    int m_Least = 0;
    int m_Most = 0;
};
