#pragma once

#include <map>
#include <string>
#include <vector>

class Random;

// Chooses among things that it knows only by name. It likes what it has seldom chosen, above all in a place where it
// has seldom been, and what has led to such things. So it stays in a screen while something there is new, and finds the
// long way back to one that it has hardly seen.
class Curiosity
{
public:
    // The index of one of the names, of which there must be one. Those that the last call didn't offer count as the
    // fruit of the last choice. Names may repeat: together they weigh as much as one.
    size_t Choose(const std::string& place, const std::vector<std::string>& names, Random& chance);

private:
    struct Thing
    {
        double Appeal(int choicesInPlace) const;

        int timesChosen = 0;
        // The appeal of the best that it has brought to light, of late.
        double promise = 0;
    };

    std::map<std::string, Thing> m_Things;
    std::map<std::string, int> m_ChoicesByPlace;
    // How often each was offered.
    std::map<std::string, int> m_LastOffer;
    std::string m_LastChoice;
};
