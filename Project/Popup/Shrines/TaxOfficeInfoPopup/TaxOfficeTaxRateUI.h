#pragma once

#include "Engine/Scene/SceneObject.h"

class Slider;
class TextInput;

// Sets the tax rate of the current shrine in whole percent, with a slider or a text field. After a change, the player
// has to wait before the next one. Each time the component is shown, it starts with the current rate.
class TaxOfficeTaxRateUI : public Component
{
public:
    // Rounds down, but ignores the tiny error of a float: 0.53f gives 53, although it is a little less than 0.53.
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
