#include "Project/Popup/Common/Items/ItemCountChangeInfo.h"

#include "Engine/Scene/Templates.h"
#include "Project/Data/DM.h"
#include "Project/Global/CLConst.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"
#include "Project/Popup/Common/Items/PopupCommonItemUI.h"
#include "Project/Popup/Common/View.h"

REGISTER_COMPONENT_AND_ATTRIBUTE(ItemCountChangeInfo, "item-count-change");

void ItemCountChangeInfo::Set(int itemID, int countBefore, int countAfter)
{
    const View view = Node();
    view.Get<PopupCommonItemProfileUI>("icon")->SetData(DM::Inst().GetHeroItemData(itemID));
    view.SetText("count_before", std::to_string(countBefore));
    const std::string after = std::to_string(countAfter);
    view.SetText("count_after", countAfter < 0 ? StringUtil::Colored(CLConst::LACK_RESOURCES_COLOR, after) : after);
}
