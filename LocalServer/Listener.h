#pragma once

#include "Engine/Core/Bytes.h"

#include <functional>
#include <map>
#include <memory>

namespace LocalServer
{
struct HttpCall
{
    bool isPost = false;
    // The path with its query string, but without the secret at the beginning (see `Listener`).
    std::string path;
    std::map<std::string, std::string> headers;
    Bytes body;
};

struct HttpAnswer
{
    int status = 200;
    Bytes body;
    std::map<std::string, std::string> headers;
    // If set, the body is sent in pieces. This function is called before each piece, and returns the position in the
    // body where the piece ends. If it returns `sent` or less, the connection is closed.
    std::function<size_t(size_t sent)> pace;
};

// An HTTP server on the loopback address. It runs as long as this object exists, with a thread for each connection.
class Listener
{
public:
    // If `port` is in use or reserved for system services, takes any free port. Throws std::runtime_error if there is
    // none. `door` is a secret that only the game knows. A request whose path doesn't begin with it gets a 403.
    Listener(int port, std::string door, std::function<HttpAnswer(const HttpCall&)> answer);
    // Closes all connections, and waits for the requests in progress.
    ~Listener();

    int Port() const;

private:
    struct Library;

    std::unique_ptr<Library> m_Library;
};
} // namespace LocalServer
