#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopupContensUI.h"

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Popup/Common/TitlePlaque.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float PLAQUE_WIDTH_MAX = 640;
constexpr int TIPAREA_GAP = 55;
constexpr int ITEM_GAP = 55;
constexpr int ITEM_BY_ITEM_GAP = 10;
constexpr int SUB_ITEM_GAP = 195;
constexpr int BUTTON_GAP = 15;
// The height without the entries and the tip.
constexpr int POPUP_HEIGHT = 265;
} // namespace

void SelectBoxPopupContensUI::OnStart()
{
    SceneObject& popupUI = *Node().Find("Anchor_MM/Offset/Anchor_M/PopupUI");
    const auto setText = [&](std::string_view path, std::string_view text)
    { popupUI.Find<Label>(path)->SetText(text); };
    SetPlaqueTitle(*popupUI.Find("TitleUI"), m_Popup->m_TitleString, PLAQUE_WIDTH_MAX);
    setText("TipUI/LabelOffset/TipLabel", m_Popup->m_TipString);
    setText("ContentsUI/InfoTitleUI/LabelOffset/TitleLabel", m_Popup->m_ContentsTitleString);
    setText("ContentsUI/ButtonUI/OkBtn/LabelOffset/BtnLabel", DisplayText(Caption::OK));
    View(popupUI).OnTap("OkBtn", HANDLER(OnOkClick));
    View(popupUI).OnTap("CloseBtn", HANDLER(OnCloseClick));

    m_Main = {&m_Popup->m_CheckBoxItemList, m_Popup->m_MinSelectCount, m_Popup->m_MaxSelectCount};
    m_Sub = {&m_Popup->m_SubCheckBoxItemList, m_Popup->m_SubMinSelectCount, m_Popup->m_SubMaxSelectCount};
    AddMainEntries(*popupUI.Find("ContentsUI/CheckUI/CheckItem"));
    AddSubEntries(*popupUI.Find("ContentsUI/SubCheckUI/CheckItem"));
    LayOut(popupUI);
}

void SelectBoxPopupContensUI::AddMainEntries(SceneObject& source)
{
    for (int index = 0; index < std::ssize(*m_Main.items); ++index)
    {
        const Vec2 position{index % 2 == 0 ? source.Position().x : -source.Position().x,
                            source.Position().y - float(ITEM_GAP * (index / 2) + ITEM_BY_ITEM_GAP)};
        const Ref<SceneObject> entry = AddEntry(m_Main, source, position, "LabelOffset/TextLabel");
        entry->Find("CheckBox")->SetActive((*m_Main.items)[index].IsEnable);
        entry->Find("BlockSprite")->SetActive(!(*m_Main.items)[index].IsEnable);
    }
}

void SelectBoxPopupContensUI::AddSubEntries(SceneObject& source)
{
    for (int index = 0; index < std::ssize(*m_Sub.items); ++index)
        AddEntry(m_Sub, source, source.Position() + Vec2{float(SUB_ITEM_GAP * index), 0}, "TextLabel");
}

Ref<SceneObject> SelectBoxPopupContensUI::AddEntry(Choice& choice, SceneObject& source, Vec2 position,
                                                   std::string_view labelPath)
{
    const size_t index = choice.ticks.size();
    const SelectBoxPopup::CheckBoxItem& item = (*choice.items)[index];
    const Ref<SceneObject> entry = source.Copy();
    entry->SetName(source.Name() + std::to_string(index));
    entry->SetPosition(position);
    entry->Find<Sprite>("IconSprite")->SetSpriteName(item.IconSpriteName);
    entry->Find<Label>(labelPath)->SetText(DisplayText(item.ItemNameType));
    choice.ticks.push_back(entry->Find("CheckBox/FGSprite"));
    choice.ticks.back()->SetActive(item.IsCheck);
    View(entry).OnTap("CheckBox", {this, [&choice, index] { OnCheckClick(choice, index); }});
    entry->SetActive(true);
    return entry;
}

void SelectBoxPopupContensUI::LayOut(SceneObject& popupUI) const
{
    const int entries = (ITEM_GAP + ITEM_BY_ITEM_GAP) * int((m_Main.ticks.size() + 1) / 2);
    const int tip = m_Popup->m_TipString.empty() ? 0 : TIPAREA_GAP;
    const int height = POPUP_HEIGHT + entries + tip;
    popupUI.SetY(float(height / 2));
    popupUI.Find("TipUI")->SetActive(tip > 0);
    popupUI.Find<Widget>("BGSprite")->SetHeight(height);

    SceneObject& contents = *popupUI.Find("ContentsUI");
    contents.SetY(contents.Position().y + float(TIPAREA_GAP - tip));
    contents.Find<Widget>("CheckUI/BGSprite")->SetHeight(entries);
    for (const char* below : {"ButtonUI", "SubCheckUI"})
        contents.Find(below)->SetY(-float(entries + BUTTON_GAP));
    // The OK button is beside the row of further check boxes. If there is no such row, the button is centred.
    if (m_Sub.ticks.empty())
        contents.Find("ButtonUI/OkBtn")->SetX(0);
}

void SelectBoxPopupContensUI::OnCheckClick(Choice& choice, size_t index)
{
    std::vector<SelectBoxPopup::CheckBoxItem>& items = *choice.items;
    const auto count = std::ranges::count(items, true, &SelectBoxPopup::CheckBoxItem::IsCheck);
    const bool isTicking = !items[index].IsCheck;
    if (choice.minCount == 1 && choice.maxCount == 1)
    {
        if (!isTicking)
            return;
        for (SelectBoxPopup::CheckBoxItem& item : items)
            item.IsCheck = false;
    }
    else if (isTicking ? count >= choice.maxCount : count <= choice.minCount)
        return;

    items[index].IsCheck = isTicking;
    for (size_t each = 0; each < choice.ticks.size(); ++each)
        choice.ticks[each]->SetActive(items[each].IsCheck);
}

void SelectBoxPopupContensUI::OnOkClick()
{
    m_Popup->m_IsChange = true;
    OnCloseClick();
}

void SelectBoxPopupContensUI::OnCloseClick()
{
    m_Popup->ClosePopup();
}
