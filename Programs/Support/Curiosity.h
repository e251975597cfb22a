#pragma once

#include <map>
#include <string>
#include <vector>

class Random;

// Chooses among things that it knows only by name. It likes what it has seldom chosen, and what has led to such things,
// so it stays in a screen while something there is new, and finds the long way back to one that it has hardly seen.
class Curiosity
{
public:
    // The index of one of the names, which must not be empty. What the last call didn't offer counts as the fruit of
    // the last choice. Names may repeat, as the rows of a list do: together they weigh as much as one.
    size_t Choose(const std::vector<std::string>& names, Random& chance);

private:
    struct Thing
    {
        double Appeal() const;

        int timesChosen = 0;
        // The appeal of the best that it has brought to light, of late.
        double promise = 0;
    };

    std::map<std::string, Thing> m_Things;
    // How often each was offered.
    std::map<std::string, int> m_LastOffer;
    std::string m_LastChoice;
};
