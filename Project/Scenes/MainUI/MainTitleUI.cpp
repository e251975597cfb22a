#include "Project/Scenes/MainUI/MainTitleUI.h"

#include "Engine/Interface/Tweens.h"
#include "Project/Popup/Common/View.h"

namespace
{
constexpr float FADE_SECONDS = 0.5f;
constexpr float STAY_SECONDS = 1;

void ShowBanner(View parent, const std::string& text, float delay)
{
    parent.Repeat("Item", 1, {},
                  [&](View banner, size_t)
                  {
                      const Ref<SceneObject> object = banner[""];
                      banner.SetText("Title", text);
                      object->SetAlpha(0);
                      AddTween<TweenAlpha>(object, 0.f, 1.f, {.duration = FADE_SECONDS, .delay = delay});
                      AddTween<TweenAlpha>(object, 1.f, 0.f,
                                           {.duration = FADE_SECONDS, .delay = delay + FADE_SECONDS + STAY_SECONDS},
                                           [object] { Destroy(object); });
                  });
}
} // namespace

void MainTitleUI::ShowTitle(const std::string& title)
{
    if (!title.empty())
        ShowBanner(View(Node())["TitleParent"], title, 0);
}

void MainTitleUI::ShowTitle(const std::string& title, const std::string& taxValue)
{
    ShowTitle(title);
    if (!title.empty())
        ShowBanner(View(Node())["SubTitleParent"], taxValue, FADE_SECONDS);
}

void MainTitleUI::DestroyTitle()
{
    DestroyChildren(View(Node())["TitleParent"]);
}

void MainTitleUI::DestroySubTitle()
{
    DestroyChildren(View(Node())["SubTitleParent"]);
}
