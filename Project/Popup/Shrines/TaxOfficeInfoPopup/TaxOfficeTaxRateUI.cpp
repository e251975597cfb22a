#include "Project/Popup/Shrines/TaxOfficeInfoPopup/TaxOfficeTaxRateUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Guild/GuildData.h"
#include "Project/Global/HoldingSwitch.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Network/Http/Protocol/Shrines.h"
#include "Project/Popup/Common/CountdownUI.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
// In percent. Makes up for rounding errors: 0.53f * 100 is slightly less than 53.
constexpr float LEEWAY = 0.001f;
} // namespace

int TaxOfficeTaxRateUI::GetTaxRatePercentValue(float taxRate)
{
    return int(Clamp01(taxRate) * 100 + LEEWAY);
}

void TaxOfficeTaxRateUI::OnCreate()
{
    const View view = Node();
    m_Slider = view.Get<Slider>("RateSlider");
    m_Input = view.Get<TextInput>("RateInput");
    m_Slider->OnChange.Add(HANDLER(OnSliderValueChange));
    m_Input->OnTyped.Add(HANDLER(OnTaxRateInput));
    m_Input->OnSubmit.Add({this, [this] { Choose(std::max(m_Chosen, m_Least)); }});
    view.OnTap("OKBtn", HANDLER(OnOKBtnClick));
    view.SetText("PercentLabel", StringUtil::GetPercentSimbol());
    // This event is also raised when the holding has been loaded again. Then the tax rate may have changed.
    CurrTerritory()->BuildingCompleteCallBack.Add(HANDLER(SetUpdateUIData));
}

void TaxOfficeTaxRateUI::OnEnable()
{
    UpdateUIData();
}

void TaxOfficeTaxRateUI::UpdateUIData()
{
    const TerritoryData& shrine = *CurrTerritory();
    const int present = GetTaxRatePercentValue(shrine.m_KingdomTaxRate);
    m_Least = GetTaxRatePercentValue(shrine.TradeTaxRateMin());
    m_Most = std::max(m_Least, GetTaxRatePercentValue(shrine.TradeTaxRateMax()));
    const View view = Node();
    view.SetText("MinLabel", std::to_string(m_Least) + StringUtil::GetPercentSimbol());
    view.SetText("MaxLabel", std::to_string(m_Most) + StringUtil::GetPercentSimbol());
    Choose(std::min(present, m_Most));
    SetUpdateUIData();
}

void TaxOfficeTaxRateUI::SetUpdateUIData()
{
    const bool isBankrupt = Guilds().IsMyGuildBankruptcy();
    const DateTime next =
        TimeManager::GetCompleteTime(CurrTerritory()->m_KingdomTaxRateUpdateTime, double(Tuning().m_TaxRateUpdateTime));
    const bool isWaiting = TimeMgr().ServerTime() < next;
    const View view = Node();
    view.SetText("CurrentLabel", Words(Caption::ShrineTaxRateCurrent,
                                       GetTaxRatePercentValue(CurrTerritory()->m_KingdomTaxRate)));
    view.Show("Bankruptcy", isBankrupt);
    view.Show("Controls", !isBankrupt);
    view.Show("OKBtn", !isWaiting);
    view.Show("WaitingBtn", isWaiting);
    if (isWaiting)
        view.Get<CountdownUI>("TimeLabel")->Until(next, HANDLER(SetUpdateUIData));
}

// ---- Choosing the tax rate

void TaxOfficeTaxRateUI::Choose(int percent)
{
    m_Chosen = percent;
    m_Input->SetValue(std::to_string(percent));
    m_Slider->SetValueQuietly(m_Most > m_Least ? Clamp01(float(percent - m_Least) / float(m_Most - m_Least)) : 0);
}

void TaxOfficeTaxRateUI::OnSliderValueChange()
{
    m_Chosen = m_Least + int(m_Slider->Value() * float(m_Most - m_Least) + LEEWAY);
    m_Input->SetValue(std::to_string(m_Chosen));
}

// A rate below the minimum stays until the field is submitted, since it may be the first digit of a larger one.
void TaxOfficeTaxRateUI::OnTaxRateInput(const std::string& text)
{
    const bool isEmpty = text.empty();
    Choose(std::clamp(Text::ParseInt(text).value_or(0), 0, m_Most));
    if (isEmpty)
        m_Input->SetValue("");
}

void TaxOfficeTaxRateUI::OnOKBtnClick()
{
    const TerritoryData& shrine = *CurrTerritory();
    if (m_Chosen == GetTaxRatePercentValue(shrine.m_KingdomTaxRate))
        return;
    if (float(m_Chosen) + LEEWAY < shrine.TradeTaxRateMin() * 100)
        return GL::Inst().ShowAlertPopup(ShrineTaxRateInvalidTitle, ShrineTaxRateInvalidMessage);

    using Result = SetShrineTaxRateCBData;
    const auto changed = [this]
    {
        UpdateUIData();
        GL::Inst().ShowInstantMessage(ShrineTaxRateSuccessMessage);
    };
    HttpNetMgr().SetShrineTaxRate(
        float(m_Chosen) / 100,
        Reply(&Result::ChangeResCode)
            .Then({this, changed})
            .Invalid({Result::CHANGE_FAIL_INVALIDSHRINE}, HoldingSwitch::LeaveLostShrine)
            .Alert(Result::CHANGE_FAIL_INVALIDRATE, ShrineTaxRateInvalidTitle, ShrineTaxRateInvalidMessage)
            .Alert(Result::CHANGE_FAIL_TIME, ShrineTaxRateInvalidTitle, CantActionAbnormalDataMessage));
}
