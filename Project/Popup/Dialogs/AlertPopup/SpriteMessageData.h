#pragma once

#include <cstdint>
#include <string>

// An icon and the text after it: a cost, a reward or a requirement in an alert.
struct SpriteMessageData
{
    SpriteMessageData(std::string spriteName, float spriteScale, std::string msgText)
        : SpriteName(std::move(spriteName)), SpriteScale(spriteScale), MsgText(std::move(msgText))
    {
    }
    SpriteMessageData(std::string spriteName, float spriteScale, int64_t msgValue)
        : SpriteMessageData(std::move(spriteName), spriteScale, std::to_string(msgValue))
    {
    }

    std::string SpriteName;
    float SpriteScale;
    std::string MsgText;
};
