#include "Project/Scenes/MainUI/CountBadge.h"

#include "Engine/Interface/Label.h"

void ShowCountBadge(View button, const std::string& text)
{
    constexpr int MARGINS = 12;
    const Ref<Widget> badge = button.Get<Widget>("CountBadge");
    const Ref<Label> label = View(badge->Node()).Get<Label>("Label");
    badge->Node().SetActive(!text.empty());
    label->SetText(text);
    badge->SetWidth(std::max(badge->Height(), int(label->PrintedSize().x) + MARGINS));
}
