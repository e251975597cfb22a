#include "Project/Effect/InstantMessageEffect.h"

#include "Project/Effect/Common/EffectCommonEventDele.h"

void InstantMessageEffect::OnCreate()
{
    Node().SetY(MESSAGE_YPOS);
    Show("BGSprite", 100, "LabelOffset/MessageLabel", 140,
         EffectCommonEventDele::EndOf(Node(), GLEnum::EffectType::InstantMessageEffect));
}
