#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ArmPresetData;

// The saved presets, which are named sets of units for any hero. The player can view, rename, delete and load them.
class ArmSettingPopup : public MiniFramePopupBase
{
public:
    // Asks for the name of a preset. `onName` is called only if the player confirms a name.
    static void AskName(const std::string& oldName, Handler<const std::string&> onName);

    MutablePtr<ArmPresetData> m_ArmPresetData;
    // Called with the units of the preset that the player loads.
    Handler<const OrderedMap<int, int64_t>&> m_OnPresetSelectCallBack;

private:
    void InitDefaults() override { SetPopupSize(1000, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
