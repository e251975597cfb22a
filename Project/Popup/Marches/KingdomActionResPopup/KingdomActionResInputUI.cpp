#include "Project/Popup/Marches/KingdomActionResPopup/KingdomActionResInputUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Popup/Common/View.h"

void KingdomActionResInputUI::OnCreate()
{
    const View view(Node());
    m_CountSlider = view.Get<Slider>("CountSlider");
    m_CountInput = view.Get<TextInput>("CountInput");
    m_CountSlider->OnChange.Add(
        {this, [this] { Choose(RoundToLong(double(m_CountSlider->Value()) * double(m_CountMax))); }});
    m_CountInput->OnTyped.Add(HANDLER(OnCountInput));
    view.OnTap("CountMaxBtn", {this, [this] { Choose(m_CountMax); }});
}

void KingdomActionResInputUI::SetCount(int64_t count)
{
    m_Count = std::clamp<int64_t>(count, 0, m_CountMax);
    m_CountSlider->SetValueQuietly(m_CountMax > 0 ? float(m_Count) / float(m_CountMax) : 0);
    m_CountInput->SetValue(std::to_string(m_Count));
}

void KingdomActionResInputUI::SetCountMax(int64_t countMax)
{
    m_CountMax = countMax;
    SetCount(m_Count);
}

void KingdomActionResInputUI::Choose(int64_t count)
{
    SetCount(count);
    m_CountChangedCallBack();
}

void KingdomActionResInputUI::OnCountInput(std::string text)
{
    Choose(Text::ParseLong(text).value_or(0));
    if (text.empty())
        m_CountInput->SetValue("");
}
