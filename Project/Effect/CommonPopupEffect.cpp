#include "Project/Effect/CommonPopupEffect.h"

#include "Project/Global/SNConst.h"

void CommonPopupEffect::OnCreate()
{
    Fly(GLEnum::EffectType::CommonPopupEffect, SNConst::GetCommonEffectIconSpriteName(m_CommonPopupEffectType));
}
