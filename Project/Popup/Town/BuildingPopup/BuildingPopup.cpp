#include "Project/Popup/Town/BuildingPopup/BuildingPopup.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/GLEnum/PopupType.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/Managers/LocalString/LocalStringManager.h"
#include "Project/Popup/Common/Buildings/PopupCommonBuildingItemUI.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/List/RecyclerView.h"

namespace
{
class BuildingPopupContentsUI : public RecyclerView
{
public:
    Ref<BuildingPopup> m_BuildingPopup;

private:
    void OnStart() override
    {
        CurrTerritory()->BuyItemDataCallBack.Add(HANDLER(SetListItem));
        SetListItem();
    }

    void SetListItem()
    {
        const GLEnum::TerritoryLandType ground = m_BuildingPopup->m_SelectedLandType;
        const Ref<SceneObject> panel = View(Node())["ItemPanel"];
        SetRecyclerView<PopupCommonBuildingItemUI>(
            panel, panel->Find("BuildingItemUI"),
            DM::Inst().GetBuildingList(ground, ground == GLEnum::TerritoryLandType::All),
            [this](PopupCommonBuildingItemUI& row) { row.m_OnAction = m_BuildingPopup->m_OnAction; });
    }

    void ShowEmptyMessageUI(bool) override {}
};
} // namespace

void BuildingPopup::InitScripts()
{
    AddContents<BuildingPopupContentsUI>([this](BuildingPopupContentsUI& ui) { ui.m_BuildingPopup = this; });
    TabbedFramePopupBase::InitScripts();
}

void BuildingPopup::SetCommonFrameUIData()
{
    const LocalStringManager& texts = LocalStringMgr();
    m_CommonFrameUI->SetTitle(texts.GetPopupTitle(GLEnum::PopupType::BuildingPopup));
    m_CommonFrameUI->SetTip(texts.GetRandomTipString());
    m_CommonFrameUI->SetTabTitles({texts.GetPopupTabTitle(GLEnum::PopupType::BuildingPopup, int(m_SelectedLandType))});
}
