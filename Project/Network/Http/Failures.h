#pragma once

#include "Project/Network/Http/CommonCBData.h"

class Json;
struct HttpRequest;

// The results of requests that went wrong, each with a message that is ready for the player.
namespace Failures
{
// None when the exchange brought a body to be read.
Ptr<CommonCBData> OfTransport(const HttpRequest& request, double seconds);
// From the header of a reply whose code is not 0.
Ptr<CommonCBData> OfReply(const Json& reply);
// What the client finds by itself. The cause goes to the log, not to the player.
Ptr<CommonCBData> OfClient(int resCode, std::string cause);
// NT_ALREADY, which nobody is told of.
Ptr<CommonCBData> Silent();
} // namespace Failures
