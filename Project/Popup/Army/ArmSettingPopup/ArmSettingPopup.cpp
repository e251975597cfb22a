#include "Project/Popup/Army/ArmSettingPopup/ArmSettingPopup.h"

#include "Engine/Input/Input.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Application.h"
#include "Project/Data/Army/ArmCorpsData.h"
#include "Project/Data/Army/ArmPresetData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Army/ArmUnitGridUI.h"
#include "Project/Popup/Army/ArmyFigures.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/RecyclerView.h"
#include "Project/Popup/Screen.h"

using enum Message;

namespace
{
constexpr int NAME_LENGTH_MAX = 10;

struct Preset
{
    std::string name;
    MutablePtr<ArmCorpsData> units = MakePtr<ArmCorpsData>();
    bool isSelected = false;
};

class ArmPresetItem : public RecyclerRow<Preset>
{
public:
    Handler<const std::string&> m_OnSelect, m_OnRename, m_OnDelete;

private:
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        const View view = Node();
        const auto select = [this]
        {
            if (!m_Data->isSelected)
                m_OnSelect(std::string(m_Data->name));
        };
        view.On(ButtonTrigger::OnClick, "BGSprite", {this, select});
        view.OnTap("Name", {this, [this] { m_OnRename(m_Data->name); }});
        view.OnTap("Delete", {this, [this] { m_OnDelete(m_Data->name); }});
    }

    void SetUIData() override
    {
        const View view = Node();
        view.SetSprite("BGSprite", m_Data->isSelected ? "Row_Busy" : "Row");
        view.Show("Tick", m_Data->isSelected);
        view.SetText("Name", Literal(m_Data->name));
        ShowSectionTotals(view["Totals"], *m_Data->units);
    }
};

class ArmSettingPopupContentsUI : public RecyclerView
{
public:
    Ref<ArmSettingPopup> m_Popup;

private:
    void OnStart() override
    {
        const View view = Node();
        view.SetText("TipLabel", LocalStringMgr().GetPopupTipString(GLEnum::PopupType::ArmSettingPopup, 0));
        view.OnTap("Load", HANDLER(Load));
        m_List = view.Get<CommonListUI>("ListUI");
        SetRecyclerView<ArmPresetItem>(m_List->ItemPanel(), m_List->ItemPanel()->Find("ArmPresetItem"), {},
                                       [this](ArmPresetItem& row)
                                       {
                                           row.m_OnSelect = HANDLER(Select);
                                           row.m_OnRename = HANDLER(AskNewName);
                                           row.m_OnDelete = HANDLER(OfferDelete);
                                       });
        SelectFirst();
    }

    void ShowEmptyMessageUI(bool isEmpty) override { m_List->ShowEmptyMessage(isEmpty, ArmPresetEmpty); }
    ArmPresetData& Presets() const { return *m_Popup->m_ArmPresetData; }

    void SelectFirst()
    {
        const std::vector<std::string> names = Presets().PresetKeyList();
        Select(names.empty() ? "" : names.front());
        m_List->ItemPanel()->Get<ScrollView>()->ResetPosition();
        // After a deletion, another preset is at the place of the deleted one. Ignore taps until the player has seen
        // that.
        App().Single<Input>().SkipTaps(m_List->Node());
    }

    void Select(const std::string& selected)
    {
        m_Selected = selected;
        Redraw();
        View(Node()).Get<ScrollView>("Units/ItemPanel")->ResetPosition();
    }

    // Keeps the scroll positions of both lists.
    void Redraw()
    {
        std::vector<Ptr<Preset>> rows;
        auto shown = MakePtr<ArmCorpsData>();
        for (const std::string& name : Presets().PresetKeyList())
        {
            const auto row = MakePtr<Preset>();
            row->name = name;
            row->units->m_ArmUnitDict = Presets().GetPresetArmData(name);
            row->isSelected = name == m_Selected;
            rows.push_back(row);
            if (row->isSelected)
                shown = row->units;
        }
        ReplaceRecyclerView(rows);

        const View units = View(Node()).At("Units");
        units.Get<ArmUnitGridUI>()->SetData(shown);
        units.Get<CommonListUI>()->ShowEmptyMessage(shown->GetArmUnitList().empty(), ArmPresetNoUnit);
    }

    void AskNewName(const std::string& name)
    {
        ArmSettingPopup::AskName(name, {this, [this, name](const std::string& newName) { Rename(name, newName); }});
    }

    void Rename(const std::string& name, const std::string& newName)
    {
        if (!Presets().RenameArmPreset(name, newName))
            return GL::Inst().ShowAlertPopup(ArmPreset, ArmPresetRenameFail);
        if (m_Selected == name)
            m_Selected = newName;
        Redraw();
    }

    void OfferDelete(const std::string& name)
    {
        const auto remove = [this, name]
        {
            Presets().DeleteArmPreset(name);
            SelectFirst();
        };
        Confirm(ArmPreset, ArmPresetDelete, {this, remove});
    }

    void Load()
    {
        if (!Presets().PresetKeyList().empty())
            m_Popup->m_OnPresetSelectCallBack.CallIfAlive(Presets().GetPresetArmData(m_Selected));
        m_Popup->HidePopup();
    }

    Ref<CommonListUI> m_List;
    std::string m_Selected;
};
} // namespace

void ArmSettingPopup::AskName(const std::string& oldName, Handler<const std::string&> onName)
{
    const auto input = PopupMgr().ShowPopup<InputPopup>();
    input->SetInputTitle(DisplayText(ArmPreset));
    input->SetMinCharCount(1);
    input->SetMaxCharCount(NAME_LENGTH_MAX);
    input->SetFilterText(Tuning().NameFilterText());
    input->SetDefaultValue(oldName);
    input->SetInputEndingCallBack({onName.Owner(), [onName](bool isOK, std::string name)
                                   {
                                       if (isOK)
                                           onName.CallIfAlive(name);
                                   }});
}

void ArmSettingPopup::InitScripts()
{
    AddContents<ArmSettingPopupContentsUI>([this](ArmSettingPopupContentsUI& ui) { ui.m_Popup = this; });
    MiniFramePopupBase::InitScripts();
}

void ArmSettingPopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::ArmSettingPopup);
}
