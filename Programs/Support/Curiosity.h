#pragma once

#include <map>
#include <string>
#include <vector>

class Random;

// Chooses what the monkey (Monkey.h) taps or scrolls next. It prefers what it has seldom chosen, and what has led to
// something new.
class Curiosity
{
public:
    // Returns the index of the chosen name. `names` must not be empty. A name that occurs several times is no more
    // likely than the others.
    size_t Choose(const std::string& place, const std::vector<std::string>& names, Random& chance);

private:
    struct Thing
    {
        double Appeal(int choicesInPlace) const;

        int timesChosen = 0;
        // High if choosing this thing has led to new, appealing things. Recent choices count most.
        double promise = 0;
    };

    std::map<std::string, Thing> m_Things;
    std::map<std::string, int> m_ChoicesByPlace;
    // The names from which `m_LastChoice` was chosen, and how often each of them occurred.
    std::map<std::string, int> m_LastOffer;
    std::string m_LastChoice;
};
