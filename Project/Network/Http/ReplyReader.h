#pragma once

#include "Engine/Data/Json.h"
#include "Project/Network/Http/CommonCBData.h"

// Reads the reply to a request, unless the server answered with an error. It is written as a closure whose second
// parameter names the result's class:
//     [](const Json& reply, ServerTimeCBData& result) { result.CurrServerTime = ...; }
// If the closure throws an exception, the request ends with FAIL.
class ReplyReader
{
public:
    ReplyReader() = default;
    template <class Closure>
    requires(!std::same_as<Closure, ReplyReader>) ReplyReader(Closure closure)
        : m_Read(Wrap(std::move(closure), &Closure::operator()))
    {
    }

    Ptr<CommonCBData> operator()(const Json& reply) const { return m_Read(reply); }

private:
    using Read = std::function<Ptr<CommonCBData>(const Json&)>;

    template <class Closure, class Result>
    static Read Wrap(Closure closure, void (Closure::*)(const Json&, Result&) const)
    {
        return [closure = std::move(closure)](const Json& reply) -> Ptr<CommonCBData>
        {
            const auto result = std::make_shared<Result>();
            closure(reply, *result);
            return result;
        };
    }

    Read m_Read;
};
