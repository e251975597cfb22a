// Measures how long a host takes to accept a connection, accurate to one frame. Check IsDone once a frame; it stays
// false if the host doesn't answer.
#pragma once

#include "Engine/Net/HttpClient.h"

class Ping
{
public:
    // "host" (port 80), "host:port" or a web address.
    explicit Ping(std::string address);

    bool IsDone() const { return m_Request->state == HttpState::Finished; }
    int Milliseconds() const { return IsDone() ? m_Request->connectMilliseconds : -1; }

private:
    MutablePtr<HttpRequest> m_Request;
};
