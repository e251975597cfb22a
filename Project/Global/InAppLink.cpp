#include "Project/Global/InAppLink.h"

#include "Engine/Core/Text.h"
#include "Project/Data/GLConst.h"

namespace
{
const std::string POPUP_ADDRESS = std::string(GLConst::URL_SCHEME) + "://popup";

// Names and values are taken as they are written, without URL decoding.
std::map<std::string, std::string> ParseQuery(std::string_view query)
{
    std::map<std::string, std::string> parameters;
    for (const std::string& piece : Text::Split(query, '&'))
        if (const std::vector<std::string> sides = Text::Split(piece, '='); sides.size() > 1)
            parameters.emplace(sides[0], sides[1]);
    return parameters;
}

std::optional<InAppLink> ShopLink(const std::string& tabName, const std::string& id)
{
    using enum GLEnum::ShopItemTabType;
    const GLEnum::ShopItemTabType tab =
        tabName.empty() ? Cash : ValueOf<GLEnum::ShopItemTabType>(tabName, true).value_or(None);
    if (tab <= None || tab >= Count)
        return std::nullopt;
    return InAppLink{.tab = tab, .shopItemID = id.empty() ? -1 : Text::ParseInt(id).value_or(0)};
}
} // namespace

std::optional<InAppLink> InAppLink::Parse(std::string_view url)
{
    url = url.substr(0, url.find('#'));
    const size_t query = url.find('?');
    const std::string_view address = url.substr(0, url.find_first_of("/?", POPUP_ADDRESS.size()));
    if (query == std::string_view::npos || !Text::EqualsIgnoringCase(address, POPUP_ADDRESS))
        return std::nullopt;

    std::map<std::string, std::string> parameters = ParseQuery(url.substr(query + 1));
    if (parameters["name"] == "Shop")
        return ShopLink(parameters["tab"], parameters["id"]);
    if (parameters["name"] == "LoginReward")
        return InAppLink{.screen = Screen::LoginReward};
    return std::nullopt;
}
