#include "Tests/Support/RequestTest.h"

RequestTest::RequestTest()
{
    ChooseServer();
}

Json RequestTest::Parsed(std::string_view text)
{
    std::optional<Json> json = Json::Parse(text);
    if (!json)
        throw std::invalid_argument("no JSON: " + std::string(text));
    return std::move(*json);
}

void RequestTest::AnswerWith(int headerID, std::string_view reply, int times)
{
    Server().Spoil(headerID, Fault::Answer(Parsed(reply)), times);
}

RequestTest::Exchange RequestTest::Play(int headerID, const Call& call, std::string_view reply)
{
    if (call.target<Repeatable>())
        m_Played.push_back({.headerID = headerID, .call = call, .reply = std::string(reply)});
    const size_t earlier = Server().Requests(headerID).size();
    AnswerWith(headerID, reply);
    Exchange exchange{.result = Ask(call)};

    const std::vector<LocalServer::Request> requests = Server().Requests(headerID);
    if (requests.size() <= earlier)
        throw std::runtime_error("no request " + std::to_string(headerID) + " was sent");
    exchange.sent = requests[earlier].fields;
    for (const char* key : {"ProtocolID", "MarketType", "ClientVersion", "CodeDataVersion", "UpdatedTime"})
        exchange.sent.Remove(key);
    return exchange;
}

void RequestTest::ExpectRequests(const std::vector<RequestCase>& cases)
{
    for (const RequestCase& each : cases)
    {
        SCOPED_TRACE("request " + std::to_string(each.headerID) + ", answered with " + each.reply);
        const Exchange exchange = Play(each.headerID, each.call, each.reply);
        EXPECT_EQ(exchange.sent.ToText(), Parsed(each.sent).ToText());
        if (each.check)
            EXPECT_NO_THROW(each.check(exchange));
        else
            EXPECT_EQ(exchange.result->ResCode, CommonCBData::SUCCESS);
    }
}

void RequestTest::ExpectDoneOnlyWhenAccepted(const std::vector<OrderCase>& orders, std::string_view reply)
{
    for (const OrderCase& order : orders)
    {
        SCOPED_TRACE("order " + std::to_string(order.headerID));
        Json refusal = Parsed(reply);
        refusal[order.code] = 9;
        Play(order.headerID, order.call, refusal.ToText());
        EXPECT_FALSE(order.isDone()) << "it was refused";
        Play(order.headerID, order.call, reply);
        EXPECT_TRUE(order.isDone()) << "it was accepted";
    }
}
