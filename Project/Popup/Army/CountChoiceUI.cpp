#include "Project/Popup/Army/CountChoiceUI.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/TextInput.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Templates.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Global/SNConst.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(CountChoiceUI, "count-choice");

namespace
{
constexpr int64_t MAX_UNIT_COUNT = 99'999'999;
constexpr float PACK_STEP = 126;
} // namespace

void CountChoiceUI::FindObjects()
{
    const View view = Node();
    m_Input = view.Get<TextInput>("Input");
    m_Input->OnTyped.Add(HANDLER(OnTyped));
    m_Slider = Node().Find<Slider>("Slider");
    if (m_Slider)
        return m_Slider->OnChange.Add(HANDLER(OnSlid));
    view.OnTap("Min", {this, [this] { SetCount(m_Least); }});
    view.OnTap("Max", {this, [this] { SetCount(m_Most); }});
}

void CountChoiceUI::SetRange(int64_t least, int64_t most, int64_t count)
{
    if (!m_Input)
        FindObjects();
    m_Least = least;
    m_Most = most;
    m_Input->SetPlaceholder(std::to_string(least));
    if (!m_Slider)
        ShowPacks();
    SetCount(count);
}

// Shows buttons that add 1, 10, 100 and so on: as many buttons as the maximum has digits. If they don't fit, they are
// scaled down.
void CountChoiceUI::ShowPacks()
{
    const size_t count = m_Most > 0 ? std::to_string(m_Most).size() : 0;
    int64_t pack = 1;
    const auto fill = [&](View cell, size_t index)
    {
        pack *= index > 0 ? 10 : 1;
        cell.SetSprite("Icon", SNConst::GetDrillUnitCountIconSpriteName(pack));
        cell.SetText("Label", "+" + StringUtil::GetCountString(MAX_UNIT_COUNT, pack));
        cell.OnTap("", {this, [this, pack] { SetCount(m_Count == m_Least && pack > 1 ? pack : m_Count + pack); }});
    };
    const Ref<SceneObject> packs = Node().Find("Packs");
    View(packs).Repeat("Pack", count, {PACK_STEP, 0}, fill);
    const float width = PACK_STEP * float(std::max<size_t>(count, 1));
    const float scale = std::min(1.f, Node().Get<Widget>()->Size().x / width);
    packs->SetScale(scale);
    packs->SetX(-(width - PACK_STEP) / 2 * scale);
}

// The number is selected from the first tap until the player types or moves the cursor.
bool CountChoiceUI::IsTyping() const
{
    return m_Input && m_Input->HasFocus() && !m_Input->IsMarked();
}

void CountChoiceUI::SetCount(int64_t count)
{
    Take(count);
    if (m_Slider)
        m_Slider->SetValueQuietly(m_Most > 0 ? float(m_Count) / float(m_Most) : 0);
}

void CountChoiceUI::Take(int64_t count)
{
    m_Count = std::max(m_Least, std::min(count, m_Most));
    // While the player is typing, an emptied field stays empty, so that a new number can be typed into it.
    if (m_Count != m_Least || !m_Input->Value().empty() || !IsTyping())
        m_Input->SetValue(std::to_string(m_Count));
    m_OnChange.CallIfAlive(m_Count);
}

// The slider's value is a float, so `count` may be 4.9999 instead of 5. Without the 0.001, it would be cut off to 4.
void CountChoiceUI::OnSlid()
{
    const double count = m_Slider->Value() * double(m_Most);
    Take(m_CutsOff ? int64_t(count + 0.001) : RoundToLong(count));
}

void CountChoiceUI::OnTyped()
{
    SetCount(Text::ParseLong(m_Input->Value()).value_or(m_Least));
}
