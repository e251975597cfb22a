#pragma once

#include <memory>
#include <string>

// A phone's connection to the internet, which a test can break. While it is down, no new connection to the server can
// be made, and data that the game has sent waits in the phone's system.
class PhoneLine
{
public:
    // `url` is the server's address.
    explicit PhoneLine(const std::string& url);
    ~PhoneLine();

    // The address under which the game reaches the server through this line.
    std::string Url() const;

    // Takes the line down.
    void Go();
    // Takes the line down as soon as a new connection would carry more than `asked` bytes to the server, or `answered`
    // bytes back.
    void GoAfter(size_t asked, size_t answered);
    bool IsGone() const;
    // Restores the line for new connections. Data of old connections waits until `Retry` is called.
    void ComeBack();
    // The phone's system tries again to send the data that waits. It arrives unless the game has reset the connection.
    void Retry();

private:
    struct Parts;
    std::unique_ptr<Parts> m_Parts;
};
