#include "Project/Popup/Trade/CrackLogPopup/CrackLogPopup.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Data/ConfigData.h"
#include "Project/Popup/Common/TitlePlaque.h"
#include "Project/Popup/Screen.h"

namespace
{
constexpr float WIDEST_TITLE = 560;
constexpr float LOG_GAP = 10;

std::string LineOf(const TerritoryCrackListCBData::TerritoryCrackData& crack)
{
    const LocalStringManager& texts = LocalStringMgr();
    const std::string direction = texts.GetButtonString(crack.CrackCount > 0 ? Caption::MoveWest : Caption::MoveEast);
    return texts.GetButtonString(Caption::CrackLogContents, Literal(crack.TerritoryName()), direction,
                                 std::abs(int64_t(crack.CrackCount)));
}
} // namespace

void CrackLogPopup::InitScripts()
{
    const Ref<SceneObject> dialog = m_PopupPanelObj->Find("Anchor_MM/Offset");
    SetPlaqueTitle(*dialog->Find("TitleUI"), LocalStringMgr().GetPopupTitle(GLEnum::PopupType::CrackLogPopup),
                   WIDEST_TITLE);
    SetUpLog(*dialog->Find("ContentsUI/Contents/CrackLogPanel"));
    View(dialog).OnTap("ContentsUI/ButtonUI", HANDLER(OnCloseBtnClick));
    ScalablePopupBase::InitScripts();
}

void CrackLogPopup::SetUpLog(SceneObject& page) const
{
    std::vector<std::string> lines;
    std::ranges::transform(m_TerritoryCrackDataList, std::back_inserter(lines), LineOf);
    const Ref<Label> title = page.Find<Label>("TitleLabel");
    const Ref<Label> log = page.Find<Label>("LogLabel");
    title->SetText(DisplayText(Caption::CrackLogTitle));
    log->SetText(Text::Join(lines, "\n"));

    const Ref<Widget> ground = page.Find<Widget>("BGSprite");
    GL::StretchUIWidget(*ground, {ground->Size().x, title->Size().y + log->Size().y + LOG_GAP});
    page.Get<Panel>()->SetDepth(m_PopupPanel->Depth() + 1);
    page.Get<ScrollView>()->ResetPosition();
    page.Parent()->Find("ScrollBar")->SetActive(page.Get<ScrollView>()->CanScroll());
}

void CrackLogPopup::OnCloseBtnClick()
{
    ClosePopup();
}

void CrackLogPopup::DestroyPopup()
{
    Config().SetLastCrackDate(User().m_KingdomCrackStartTime);
    ScalablePopupBase::DestroyPopup();
}
