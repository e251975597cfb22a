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
    // Behind the door, and with its query.
    std::string path;
    std::map<std::string, std::string> headers;
    Bytes body;
};

struct HttpAnswer
{
    int status = 200;
    Bytes body;
    std::map<std::string, std::string> headers;
    // Asked whenever more of the body could go out: gives how many bytes are to have gone in all, and may wait first.
    // Giving no more than have gone closes the connection. Without it the body goes out whole.
    std::function<size_t(size_t sent)> pace;
};

// Speaks HTTP on the loopback address while it exists. Each call is answered on a thread of its own.
class Listener
{
public:
    // Takes any free port when this one is in use, or none for a game. Throws std::runtime_error when there is none.
    // Whoever calls a path that doesn't begin with the door gets a 403.
    Listener(int port, std::string door, std::function<HttpAnswer(const HttpCall&)> answer);
    // Waits for the calls that are being answered.
    ~Listener();

    int Port() const;

private:
    struct Library;

    std::unique_ptr<Library> m_Library;
};
} // namespace LocalServer
