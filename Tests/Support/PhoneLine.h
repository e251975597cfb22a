#pragma once

#include <memory>
#include <string>

// The line between a phone and a server. While it is gone, no connection comes about, and what the game has sent waits
// in the phone's system.
class PhoneLine
{
public:
    // To the server at this address.
    explicit PhoneLine(const std::string& url);
    ~PhoneLine();

    // The same address by this line.
    std::string Url() const;

    void Go();
    // As soon as a connection would carry more bytes than these, to the server or back.
    void GoAfter(size_t asked, size_t answered);
    bool IsGone() const;
    // For new connections. Between its tries with the old ones the system waits longer and longer.
    void ComeBack();
    // It tries again: what waits is sent, unless the game has reset the connection.
    void Retry();

private:
    struct Parts;
    std::unique_ptr<Parts> m_Parts;
};
