#include "Project/Popup/Common/CommonTipUI.h"

#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"
#include "Project/Scenes/ScreenEffectScene/ScreenEffectScene.h"

void CommonTipUI::Show(const std::string& tip, Vec2 worldPosition)
{
    if (tip.empty())
        return;
    const Ref<SceneObject> object = GL::LoadCommonTipUI(ScreenEffectMgr().InfoParent());
    View(object).SetText("ContentsLabel", tip);
    object->SetWorldPosition(worldPosition);
}
