#include "Programs/Support/Samples.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Sprite.h"
#include "Engine/Scene/Application.h"
#include "Engine/Scene/Templates.h"
#include "Project/Data/GLEnum/StringIDs.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/PopupManager/PopupManager.h"
#include "Project/Global/Managers/Time/TimeManager.h"
#include "Project/Popup/Account/AccessConfirmPopup/AccessConfirmPopup.h"
#include "Project/Popup/Account/AccountPopup/AccountPopup.h"
#include "Project/Popup/Account/NotifyPopup/NotifyPopup.h"
#include "Project/Popup/Dialogs/AlertPopup/SpriteMessageData.h"
#include "Project/Popup/Dialogs/InputContentsPopup/InputContentsPopup.h"
#include "Project/Popup/Dialogs/InputPopup/IconTextInputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputProgressPopup.h"
#include "Project/Popup/Dialogs/InputPopup/InputWithTipPopup.h"
#include "Project/Popup/Dialogs/SelectBoxPopup/SelectBoxPopup.h"
#include "Project/Popup/List/CommonListUI.h"
#include "Project/Popup/List/RecyclerView.h"

using Caption = GLEnum::ButtonStringType;
using Message = GLEnum::MessageStringType;
using GLEnum::PopupType;
using Samples::Sample;

namespace
{
GL& Gl()
{
    return GL::Inst();
}

template <class T>
T& Show()
{
    return *PopupMgr().ShowPopup<T>();
}

// For a popup of this file, with these contents at the screen's upper left corner.
template <class T>
T& ShowMadeUp(std::string_view contents = "")
{
    constexpr const char* TEMPLATE = R"(<object name="{0}"><object name="PopupPanel"><object name="ContentsUI">
        <anchor name="Anchor_TL"><object name="Offset">{1}</object></anchor></object></object></object>)";
    T& popup = Show<T>();
    App().Single<Templates>().Define(std::string(T::POPUP_RES_PATH) + popup.ClassName(),
                                     Format(TEMPLATE, popup.ClassName(), contents));
    return popup;
}

// ---- Alerts, covers and toasts

std::vector<Sample> Alerts()
{
    using enum Message;
    static const GL::Lines COSTS = {{"ResourceIcon_Gold", 0.5f, "1,200"},
                                    {"ResourceIcon_Wood", 0.5f, "[FF3D3D]48,000[-] / 12,500"},
                                    {"CashIcon_Dia", 0.5f, 24}};
    const auto longText = []
    { return Text::Join(std::vector<std::string>(40, DisplayText(CantFoundResCodeMessage)), " "); };
    return {
        {"Popup/AlertPopup", [] { Gl().ShowLackElementPopup(); }},
        {"Popup/AlertPopup.Confirm", [] { Gl().ShowQuitConfirmPopup(); }},
        {"Popup/AlertPopup.Lines", [] { Gl().ShowLackResourceConfirmPopup(); }},
        {"Popup/AlertPopup.Long", [=] { Gl().ShowAlertPopup(CantFoundResCodeTitle, longText()); }},
        {"Popup/AlertPopup.Detail",
         [] { Gl().ShowDetailConfirmPopup(LackElementTitle, LackElementMessagse, COSTS, {}); }},
        {"Popup/AlertPopup.DetailText",
         [] { Gl().ShowDetailAlertPopup(LackElementTitle, LackElementMessagse, LackResourcesConfirmMessage, "", ""); }},
        {"Popup/AlertPopup.Tip", [] { Gl().ShowTipConfirmPopup(LackElementTitle, LackElementMessagse, COSTS, {}); }},
        {"Popup/AlertPopup.Resource",
         [] { Gl().ShowResourceReqConfirmPopup(LackElementTitle, LackElementMessagse, COSTS[2], {}); }},
        {"Popup/AlertPopup.Banner",
         [] { Gl().ShowBannerPopup(LackElementTitle, LackElementMessagse, "Battle_Win_Banner"); }},
    };
}

std::vector<Sample> CoversAndToasts()
{
    const auto tip = [] { return DisplayText(Message::SortHeroActionTipMessage); };
    return {
        {"Popup/LoadingPopup", [] { Gl().ShowLoadingPopup(Caption::Notice_Loading); }},
        {"Popup/QLoadingPopup", [] { Gl().ShowQLoadingPopup(), App().StepFor(2); }},
        {"Effect/InstantMessage", [=] { Gl().ShowNewInstantMessage(tip()); }},
        {"Effect/InstantMessageEffect", [=] { Gl().ShowInstantMessage(tip() + " " + tip()); }},
    };
}

// ---- Inputs and choices

template <class T>
T& AskForName()
{
    T& popup = Show<T>();
    popup.SetMinCharCount(2);
    popup.SetMaxCharCount(12);
    popup.SetInputTitle(DisplayText(Caption::RankGuildName));
    popup.SetMessageText(DisplayText(Message::InvalidInputFilterMessage));
    popup.SetDefaultValue("Azure Crane");
    return popup;
}

void AskWithIcon()
{
    IconTextInputPopup& popup = AskForName<IconTextInputPopup>();
    popup.SetPopupType(PopupType::GuildBlockUserPopup);
    popup.SetPopupTitle(Caption::FamilyTitleLordName);
    popup.SetButtonIconSpriteName("Icon_GuildDiamond");
    popup.SetInputButtonString("100");
}

void AskForCount(int waitSeconds)
{
    InputProgressPopup& popup = Show<InputProgressPopup>();
    popup.m_MaxValue = 30;
    popup.m_CurValue = 12;
    popup.m_UnitString = "%";
    popup.m_MessageText = DisplayText(Message::CanDeployHeroMessage);
    popup.m_SubMessageText = DisplayText(Message::LackElementMessagse);
    popup.m_ProgressLimitTime = TimeMgr().ServerTime().AddSeconds(waitSeconds);
}

void AskForOrder()
{
    using enum Caption;
    SelectBoxPopup& popup = Show<SelectBoxPopup>();
    popup.m_TipString = Message::SortHeroActionTipMessage;
    popup.m_CheckBoxItemList = {{"Icon_HeroRank", SortHeroRank, true},
                                {"Icon_HeroLv", SortHeroLevel},
                                {"Icon_UnitType", SortHeroType},
                                {"Icon_HeroReady", SortHeroRegion, false, false}};
    popup.m_SubCheckBoxItemList = {{"Icon_TerrTab1", HeroAllTerritory, true},
                                   {"Icon_HeroDeploy", HeroOrderWithTerrOrder}};
}

std::vector<Sample> Questions()
{
    using enum Message;
    return {
        {"Popup/InputPopup", AskForName<InputPopup>},
        {"Popup/InputWithTipPopup",
         [] { AskForName<InputWithTipPopup>().SetTipText(DisplayText(CanDeployHeroMessage)); }},
        {"Popup/InputContentsPopup",
         [] { AskForName<InputContentsPopup>().SetDefaultValue(DisplayText(LackResourcesConfirmMessage)); }},
        {"Popup/IconTextInputPopup", AskWithIcon},
        {"Popup/InputProgressPopup", [] { AskForCount(0); }},
        {"Popup/InputProgressPopup.Waiting", [] { AskForCount(5000); }},
        {"Popup/SelectBoxPopup", AskForOrder},
        {"Popup/NotifyPopup", Show<NotifyPopup>, true},
    };
}

// ---- Signing in. Its other popups need a server or its tables: their tests draw them.

std::vector<Sample> SigningIn()
{
    using enum AccountPopup::AccountType;
    return {
        {"Popup/AccessConfirmPopup", Show<AccessConfirmPopup>},
        {"Popup/AccountPopup", [] { Show<AccountPopup>().m_AccountType = Login; }},
        {"Popup/AccountPopup.Link", [] { Show<AccountPopup>().m_AccountType = Change; }},
    };
}

// ---- Frames

template <class Base>
class InFrame : public Base
{
public:
    using Base::m_FrameKind;

private:
    void SetCommonFrameUIData() override
    {
        this->m_CommonFrameUI->SetTexts(PopupType::ShopItemListPopup, 4);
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

// ---- A long list, written as a feature would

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
    void SetCommonFrameUIData() override { m_CommonFrameUI->SetTexts(PopupType::TerritoryListPopup); }
};

void ShowList(int count)
{
    SampleList& list = ShowMadeUp<SampleList>(R"(<use template="Samples/LongList"/>)");
    for (int number = 1; number <= count; ++number)
        list.m_Troops.push_back(MakePtr<Troop>(number));
}

std::vector<Sample> Lists()
{
    return {{"Samples/LongList", [] { ShowList(10'000); }}, {"Samples/LongList.Empty", [] { ShowList(0); }}};
}
} // namespace

const std::vector<Sample>& Samples::All()
{
    static const std::vector<Sample> samples = []
    {
        std::vector<Sample> all;
        for (const std::vector<Sample>& group :
             {Alerts(), CoversAndToasts(), Questions(), SigningIn(), Frames(), Lists()})
            all.insert(all.end(), group.begin(), group.end());
        return all;
    }();
    return samples;
}

const Sample* Samples::Find(std::string_view name)
{
    const auto found = std::ranges::find(All(), name, &Sample::name);
    return found == All().end() ? nullptr : &*found;
}

void Samples::ShowBackdrop()
{
    App().Single<Templates>().Define("Backdrop",
                                     R"(<picture name="Town" panel="-200" texture="Textures/InGameBG/Territory_BG"/>)");
    App().Root().Load("Backdrop");
}
