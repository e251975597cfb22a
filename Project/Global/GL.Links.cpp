#include "Project/Global/GL.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Links.h"
#include "Engine/Scene/Application.h"
#include "Project/Global/InAppLink.h"
#include "Project/Global/Managers/LocalString/StringUtil.h"

void GL::GoURL(const std::string& url)
{
    App().Single<Links>().OpenStorePage(StringUtil::OpenURLStringConvert(url));
}

void GL::OpenCustomURL(const std::string& url, LinkSource source)
{
    const std::string address = Text::Trim(url);
    if (const std::optional<InAppLink> link = InAppLink::Parse(address))
        OnScreenAsked.Raise(*link);
    else
        App().Single<Links>().Open(source == LinkSource::Server ? StringUtil::OpenURLStringConvert(address) : address);
}
