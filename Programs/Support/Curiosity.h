#pragma once

#include <map>
#include <string>
#include <vector>

class Random;

// Chooses the monkey's next act (Monkey.h). It prefers acts that it has seldom chosen, and acts that have led to
// something new.
class Curiosity
{
public:
    // Returns the index of the chosen name. `names` must not be empty. Names that are new since the last call count as
    // the outcome of the last choice. A name that occurs several times is no more likely than the others.
    size_t Choose(const std::string& place, const std::vector<std::string>& names, Random& chance);

private:
    struct Thing
    {
        double Appeal(int choicesInPlace) const;

        int timesChosen = 0;
        // How appealing the new things were that appeared after this one was chosen. Recent choices count most.
        double promise = 0;
    };

    std::map<std::string, Thing> m_Things;
    std::map<std::string, int> m_ChoicesByPlace;
    // How often each name was offered in the last call.
    std::map<std::string, int> m_LastOffer;
    std::string m_LastChoice;
};
