#pragma once

#include "Project/Network/Http/CommonCBData.h"

class Json;
struct HttpRequest;

// The results of requests that went wrong, each with a message that is ready for the player.
namespace Failures
{
// `OfTransport` returns null if the reply has arrived without an HTTP error.
Ptr<CommonCBData> OfTransport(const HttpRequest& request, double seconds);
Ptr<CommonCBData> OfReply(const Json& reply);
// A failure that the client has found by itself. The cause goes to the log, not to the player.
Ptr<CommonCBData> OfClient(int resCode, std::string cause);
// Returns a result with the code NT_ALREADY. No message is shown for it.
Ptr<CommonCBData> Silent();
} // namespace Failures
