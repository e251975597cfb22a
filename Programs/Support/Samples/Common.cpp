#include "Programs/Support/Samples.h"

#include "Engine/Core/Format.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Popup/Base/FramePopupBase.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/RecyclerView.h"

using Samples::Sample;
using Samples::ShowMadeUp;

namespace
{
// ---- Samples of popup frames

template <class Base>
class InFrame : public Base
{
public:
    using Base::m_FrameKind;

private:
    void SetCommonFrameUIData() override
    {
        this->m_CommonFrameUI->SetTexts(GLEnum::PopupType::ShopItemListPopup, 4);
        this->SetActiveTab(1);
        this->m_CommonFrameUI->ActivateNewMark(2, true);
    }
};

struct SampleScreen : InFrame<MainFramePopupBase>
{
    using InFrame::m_TabShiftOffset;
};

struct SampleBox : InFrame<MiniFramePopupBase>
{
};

class SampleTwin : public TwinTabFramePopupBase
{
    void SetCommonFrameUIData() override
    {
        const DisplayText first = Caption::BuildingDesc, second = Caption::Effect;
        m_CommonFrameUI->SetLeftTabTitles({first, second});
        m_CommonFrameUI->SetRightTabTitles({first, second, DisplayText(Caption::SortHeroRank)});
        m_CommonFrameUI->SetLeftActiveTab(0);
        m_CommonFrameUI->SetRightActiveTab(2);
    }
};

void ShowFrame(FrameKind kind)
{
    if (kind == FrameKind::TwinTab)
        ShowMadeUp<SampleTwin>();
    else if (kind >= FrameKind::Mini)
    {
        SampleBox& box = ShowMadeUp<SampleBox>();
        box.m_FrameKind = kind;
        box.m_PopupWidth = PopupCommonMiniFrameUI::DefaultSize(kind).x;
        box.m_PopupHeight = PopupCommonMiniFrameUI::DefaultSize(kind).y;
    }
    else
    {
        SampleScreen& screen = ShowMadeUp<SampleScreen>();
        screen.m_FrameKind = kind;
        screen.m_TabShiftOffset = kind == FrameKind::ShiftTabbed ? 410 : 0;
    }
}

std::vector<Sample> Frames()
{
    using enum FrameKind;
    std::vector<Sample> samples;
    for (const FrameKind kind :
         {Main, Main2, Main3, Tabbed, ShiftTabbed, Mini, Mini2, MiniNoTitle, MiniTab, MiniTab4, TwinTab})
        samples.push_back({Format("Popup/Common/Common{0}FrameUI", kind), [kind] { ShowFrame(kind); }});
    return samples;
}

// ---- An example of a long list

struct Troop
{
    int number = 0;
};

class TroopItemUI : public RecyclerRow<Troop>
{
    void SetUIData() override
    {
        static constexpr const char* PORTRAITS[] = {"Unit_Spearman", "Unit_ShieldBearer", "Unit_Halberdier"};
        const int number = m_Data->number;
        const SceneObject& left = *m_AnchorLOffsetObj;
        left.Find<Sprite>("Portrait")->SetSpriteName(PORTRAITS[number % 3]);
        left.Find<Label>("CountLabel")->SetText(Format("{0:N0}", number * 937 % 5000));
        left.Find<Label>("NameLabel")->SetText(DisplayText(Caption::SortHeroRank) + Format(" {0:N0}", number));
        left.Find<Label>("DescLabel")->SetText(DisplayText(Message::SortHeroActionTipMessage));
        m_AnchorROffsetObj->Find<Label>("DrillBtn/Label")->SetText(DisplayText(Caption::OK));
    }
};

class TroopListUI : public RecyclerView
{
public:
    std::vector<Ptr<Troop>> m_Troops;

private:
    void OnStart() override
    {
        m_List = Node().Find<CommonListUI>("Anchor_TL/Offset/ListUI");
        SetRecyclerView<TroopItemUI>(m_List->ItemPanel(), m_List->ItemPanel()->Find("UnitItemUI"), m_Troops);
    }
    void ShowEmptyMessageUI(bool isEmpty) override { m_List->ShowEmptyMessage(isEmpty, Message::CorpsMemberIsEmpty); }

    Ref<CommonListUI> m_List;
};

class SampleList : public MainFramePopupBase
{
public:
    std::vector<Ptr<Troop>> m_Troops;

private:
    void InitScripts() override
    {
        AddContents<TroopListUI>([this](TroopListUI& list) { list.m_Troops = m_Troops; });
        MainFramePopupBase::InitScripts();
    }
    void SetCommonFrameUIData() override { m_CommonFrameUI->SetTexts(GLEnum::PopupType::TerritoryListPopup); }
};

void ShowList(int count)
{
    SampleList& list = ShowMadeUp<SampleList>(R"(<use template="Samples/LongList"/>)");
    for (int number = 1; number <= count; ++number)
        list.m_Troops.push_back(MakePtr<Troop>(number));
}

const Samples::List FRAMES(Frames());
const Samples::List LISTS({{"Samples/LongList", [] { ShowList(10'000); }},
                           {"Samples/LongList.Empty", [] { ShowList(0); }}});
} // namespace
