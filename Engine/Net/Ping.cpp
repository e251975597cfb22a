#include "Engine/Net/Ping.h"

#include "Engine/Scene/Application.h"

Ping::Ping(std::string address)
    : m_Request(App().Single<HttpClient>().Send({.url = std::move(address), .connectOnly = true}))
{
}
