// Opens web pages and store pages outside the game, with the device's opener.
#pragma once

#include <string>

class Links
{
public:
    virtual ~Links() = default;

    // Whether it was opened. Links come from the server and from players, so only http and https are.
    bool Open(const std::string& url);
    // An address that the server gives: a web page, or one in a store's own scheme.
    bool OpenStorePage(const std::string& url);
    // The game's page in the store of an Android phone.
    bool OpenStoreListing(const std::string& packageName) { return Launch("market://details?id=" + packageName); }

protected:
    virtual bool Launch(const std::string& url);
};
