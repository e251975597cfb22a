#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Project/Data/GLEnum.h"
#include "Project/Global/DisplayText.h"
#include "Project/Popup/Base/ScalablePopupBase.h"
#include "Project/Popup/Equipment/OwnedItem.h"

#include <map>

// Breaks down pieces of equipment into essence. The popup shows the first piece, and what all pieces together may
// yield. All pieces must be in the same place, for example in the warehouse.
class HeroItemBreakPopup : public ScalablePopupBase, public OwnedItem
{
public:
    static HeroItemBreakPopup& Show(const OwnedItem& first, std::vector<int64_t> gainedIDs);

    void DestroyPopup() override;

    // Called after the popup has closed, unless the player has cancelled.
    Handler<> ClosePopupCallBack;

private:
    using Essence = GLEnum::ItemEnchantResourceType;

    void InitScripts() override;
    std::string Sentence(Message ofOne, Message ofSeveral) const;
    void SetExpectedItemUI();
    void ShowMaterials(const std::map<Essence, std::string>& texts, Message ifNone);
    void OnHeroesRead();
    void OnOKBtnClick();
    void Break();
    void CloseAsDone();
    Routine ShowEffect(OrderedMap<Essence, int> taken);

    std::vector<int64_t> m_ItemGainedList;
    bool m_IsIncludeRareItem = false;
    bool m_CloseParent = false;
};
