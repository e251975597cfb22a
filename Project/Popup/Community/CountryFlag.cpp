#include "Project/Popup/Community/CountryFlag.h"

#include "Engine/Core/Text.h"
#include "Engine/Interface/Sprite.h"
#include "Project/Global/GL.h"
#include "Project/Popup/Common/View.h"

bool ShowCountryFlag(const View& sprite, std::string_view country)
{
    const std::string name = Text::ToUpper(country);
    const bool hasFlag = GL::HasAtlasSprite(sprite.Get<Sprite>()->GetAtlas(), name);
    if (hasFlag)
        sprite.SetSprite("", name);
    sprite.Show("", hasFlag);
    return hasFlag;
}
