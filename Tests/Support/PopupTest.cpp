#include "Tests/Support/PopupTest.h"

#include "Engine/Core/Format.h"
#include "Engine/Scene/Templates.h"
#include "Programs/Support/Samples.h"

void PopupTest::DefinePopup(const std::string& className, const std::string& contents)
{
    App().Single<Templates>().Define("Prefabs/Popup/" + className,
                                     Format(R"(<object name="{0}"><object name="PopupPanel"><object name="ContentsUI">
                                                 <anchor name="Anchor_MM"><object name="Offset">{1}</object></anchor>
                                               </object></object></object>)",
                                            className, contents));
}

void PopupTest::ExpectTidyEverywhere(const std::string& name, const std::function<void()>& open)
{
    using enum SystemLanguage;
    const std::vector<std::pair<SystemLanguage, int>> screens = {{English, 1280},  {English, 960}, {English, 1560},
                                                                 {Korean, 1280},   {Korean, 960},  {Korean, 1560},
                                                                 {Japanese, 1280}, {French, 1280}, {Spanish, 1280}};
    ExpectTidyOn(screens, name,
                 [&]
                 {
                     SetUp();
                     Samples::ShowBackdrop();
                     open();
                 });
}
