#include "Project/Popup/Common/TitlePlaque.h"

#include "Engine/Interface/Label.h"

void SetPlaqueTitle(SceneObject& titleUI, std::string_view title, float maxWidth)
{
    constexpr float MIN_WIDTH = 272;
    constexpr float ENDS = 80;
    const Ref<Widget> plaque = titleUI.Find<Widget>("BGSprite");
    const Ref<Label> label = titleUI.Find<Label>("LabelOffset/TitleLabel");

    label->SetFit(LabelFit::Free);
    label->SetText(title);
    const float width = std::max(MIN_WIDTH, std::min(std::ceil(label->PrintedSize().x) + ENDS, maxWidth));
    label->SetFit(LabelFit::Line);
    label->SetSize({width - ENDS + 2, plaque->Size().y});
    label->Node().SetX(plaque->Node().Position().x + width / 2);
    plaque->SetSize({width, plaque->Size().y});
}
