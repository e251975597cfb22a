#include "Project/Popup/Lands/QuickMovePopup/QuickMovePopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/TextInput.h"
#include "Project/Data/Kingdom/KingdomAddressData.h"
#include "Project/Global/Managers/Scene/SceneManager.h"
#include "Project/Network/Http/Protocol/Maps.h"
#include "Project/Popup/List/PlainListUI.h"
#include "Project/Popup/List/RecyclerRow.h"
#include "Project/Popup/Screen.h"
#include "Project/Scenes/KingdomScene/KingdomScene.h"
#include "Project/Scenes/WorldScene/WorldScene.h"

using enum Message;

namespace
{
struct AddrItemUI : RecyclerRow<KingdomAddressData::Address>
{
    void FindObjects() override
    {
        RecyclerRow::FindObjects();
        View(Node()).OnTap("GoBtn", {this, [this] { m_MoveCallBack(*m_Data); }});
        View(Node()).OnTap("DeleteBtn", {this, [this] { m_DeleteCallBack(*m_Data); }});
    }

    void SetUIData() override
    {
        const KingdomAddressData::Address& visit = *m_Data;
        const View view(Node());
        const auto byKind = [&](auto land, auto kingdom, auto world) {
            return visit.IsLand() ? land : visit.IsWorld() ? world : kingdom;
        };
        view.SetSprite("Icon", byKind("MainBtn_Territory", "MainBtn_Kingdom", "MainBtn_World"));
        view.SetText("NameLabel",
                     Words(byKind(TerritoryNameFormat, KingdomNameFormat, WorldNameFormat), Literal(visit.LandName())));
        view.SetText("AddressLabel",
                     Words(HistoryAddressFormat, Format(byKind("{0},{1},{2}", "{0},{1}", "{0}"), visit.m_AddrWorld,
                                                        visit.m_AddrKingdom, visit.m_AddrTerritory)));
        view.SetText("LordLabel", visit.m_LordName.empty() ? "" : Words(LordNameFormat, Literal(visit.m_LordName)));
        view.SetText("VisitLabel", Words(VisitTimeFormat, visit.m_VisitTime));
        // The rings connect a row to the one above, so the first row has none.
        view.Show("RingUI", Node().Position().y < 0);
    }

    Handler<MapAddress> m_MoveCallBack;
    Handler<MapAddress> m_DeleteCallBack;
};

bool IsValidAddrTerritory(int land)
{
    return land >= 0 && land < int(GLEnum::KingdomLandIndex::Count);
}

void AskFor(MapAddress address, bool showsLandInfo)
{
    if (!address.IsWorld())
        return KingdomScene::GoKingdomScene(address.m_AddrWorld, address.m_AddrKingdom,
                                            GLEnum::KingdomLandIndex(address.m_AddrTerritory), showsLandInfo);
    const auto enter = [address]
    {
        KingdomAddressData::SaveWorld(address.m_AddrWorld, Tuning().RealWorldName(User().m_CurrWorldID));
        SceneMgr().Reload(GLEnum::SceneType::WorldScene);
    };
    using Result = WorldAddrKingdomListCBData;
    HttpNetMgr().WorldAddrKingdomList(
        address.m_AddrWorld, WorldScene::KINGDOMCOUNT_PER_PAGE, 0,
        Reply(&Result::AddrResCode).Then(enter).Alert(Result::ADDRRES_NOADDR, InvalidAddrTitle, InvalidAddrMessage));
}
} // namespace

void QuickMovePopup::InitScripts()
{
    const View view = Contents();
    m_WorldInput = view.Get<TextInput>("World/Field");
    m_KingdomInput = view.Get<TextInput>("Kingdom/Field");
    m_TerritoryInput = view.Get<TextInput>("Territory/Field");
    for (const Ref<TextInput>& input : {m_WorldInput, m_KingdomInput, m_TerritoryInput})
        input->OnTyped.Add(HANDLER(InputChange));
    view.OnTap("AddressUI/Go", HANDLER(GoBtnClick));
    m_List = PlainListUI::On(view["ListUI"], NoInfoVisitMessage);
    ShowHistory();
    MainFramePopupBase::InitScripts();
}

void QuickMovePopup::SetCommonFrameUIData()
{
    m_CommonFrameUI->SetTexts(GLEnum::PopupType::QuickMovePopup);
}

void QuickMovePopup::ShowHistory()
{
    const auto forget = [this](MapAddress address)
    {
        KingdomAddressData::RemoveAddress(address);
        ShowHistory();
    };
    m_List->Show<AddrItemUI>("AddrItemUI", KingdomAddressData::GetAddressList(),
                             [=, this](AddrItemUI& row)
                             {
                                 row.m_MoveCallBack = [](MapAddress address) { Go(address); };
                                 row.m_DeleteCallBack = {this, forget};
                             });
}

void QuickMovePopup::ResetUI()
{
    for (const Ref<TextInput>& input : {m_WorldInput, m_KingdomInput, m_TerritoryInput})
        input->SetValue("");
    InputChange();
}

void QuickMovePopup::InputChange()
{
    const std::string& land = m_TerritoryInput->Value();
    const bool isLand = !m_KingdomInput->Value().empty() && IsValidAddrTerritory(Text::ParseInt(land).value_or(-1));
    const bool canGo = !m_WorldInput->Value().empty() && (land.empty() || isLand);
    const View view = View(m_PopupPanelObj).At("AddressUI");
    view.Show("Go", canGo);
    view.Show("UnableGo", !canGo);
}

void QuickMovePopup::GoBtnClick()
{
    const auto textOf = [](const Ref<TextInput>& input) { return input->Value().empty() ? "-1" : input->Value(); };
    const std::optional<int> world = Text::ParseInt(m_WorldInput->Value());
    const std::optional<int64_t> kingdom = Text::ParseLong(textOf(m_KingdomInput));
    const std::optional<int> land = Text::ParseInt(textOf(m_TerritoryInput));
    if (world && kingdom && land)
        Go({*world, *kingdom, *land});
    else
        GL::Inst().ShowAlertPopup(InvalidInputTitle, InvalidInputMessage);
}

void QuickMovePopup::Go(MapAddress address, bool showsLandInfo)
{
    MapScene::PastTheBeginnersGate([=] { AskFor(address, showsLandInfo); });
}
