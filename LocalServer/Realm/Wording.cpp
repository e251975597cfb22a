#include "LocalServer/Realm/Wording.h"

#include "Engine/Core/Format.h"
#include "Engine/Core/Text.h"

namespace LocalServer
{
std::string Figure(int64_t number)
{
    return Quoted(Format("{0:N0}", number));
}

std::string Named(Says name)
{
    return std::to_string(int64_t(name));
}

Phrase Say(Says format, const std::vector<std::string>& arguments)
{
    // Without any argument the client would show nothing.
    return {int64_t(format), arguments.empty() ? Quoted("") : Text::Join(arguments, ",")};
}
} // namespace LocalServer
