#pragma once

#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Ptr.h"
#include "Project/Popup/Base/FramePopupBase.h"

class ArmPresetData;

// The saved presets: the player looks at their units, renames or deletes them, and loads one.
class ArmSettingPopup : public MiniFramePopupBase
{
public:
    // Asks for a preset's name; `onName` follows only an answer.
    static void AskName(const std::string& oldName, Handler<const std::string&> onName);

    MutablePtr<ArmPresetData> m_ArmPresetData;
    // With the units of the one that is loaded.
    Handler<const OrderedMap<int, int64_t>&> m_OnPresetSelectCallBack;

private:
    void InitDefaults() override { SetPopupSize(1000, 680); }
    void InitScripts() override;
    void SetCommonFrameUIData() override;
};
