// Opens web pages and store pages outside the game, in other programs of the device.
#pragma once

#include <string>

class Links
{
public:
    virtual ~Links() = default;

    // Returns whether the page was opened. Only http and https are allowed, since links also come from players.
    bool Open(const std::string& url);
    // Like Open, for addresses from the server. These may also use the URL schemes of app stores.
    bool OpenStorePage(const std::string& url);
    // Opens the game's page in the store of an Android phone.
    bool OpenStoreListing(const std::string& packageName) { return Launch("market://details?id=" + packageName); }

protected:
    virtual bool Launch(const std::string& url);
};
