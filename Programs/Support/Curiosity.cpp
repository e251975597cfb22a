#include "Programs/Support/Curiosity.h"

#include "Engine/Core/Random.h"

#include <cmath>

namespace
{
// How much `Thing::promise` counts in `Thing::Appeal`, from 0 to 1.
constexpr double FADING = 0.8;
// How much the latest choice counts in `Thing::promise`, from 0 to 1.
constexpr double LEARNING = 0.5;
// The higher, the more often the most appealing thing is chosen.
constexpr double GREED = 4;
// Even things that were never chosen lose appeal after many choices in the same place. The higher, the faster.
constexpr double GLANCE = 0.03;
constexpr double CHOICES_OF_A_STAY = 30;
} // namespace

double Curiosity::Thing::Appeal(int choicesInPlace) const
{
    const double boredom = (timesChosen + GLANCE) * (1 + choicesInPlace / CHOICES_OF_A_STAY);
    return std::max(1 / std::sqrt(1 + boredom), FADING * promise);
}

size_t Curiosity::Choose(const std::string& place, const std::vector<std::string>& names, Random& chance)
{
    // If only one thing can be tapped, it is probably a loading cover. Record nothing until the cover is gone.
    if (names.size() == 1)
        return 0;
    const int choices = m_ChoicesByPlace[place]++;
    std::map<std::string, int> offer;
    double fruit = 0;
    for (const std::string& name : names)
        if (++offer[name] == 1 && !m_LastOffer.contains(name))
            fruit = std::max(fruit, m_Things[name].Appeal(choices));
    Thing& last = m_Things[m_LastChoice];
    last.promise = std::lerp(last.promise, fruit, last.timesChosen > 1 ? LEARNING : 1);

    std::vector<double> sums;
    double sum = 0;
    for (const std::string& name : names)
        sums.push_back(sum += std::pow(m_Things[name].Appeal(choices), GREED) / offer[name]);
    const size_t chosen = std::ranges::lower_bound(sums, sum * chance.Range(0.f, 1.f)) - sums.begin();

    m_LastOffer = std::move(offer);
    m_LastChoice = names[chosen];
    ++m_Things[m_LastChoice].timesChosen;
    return chosen;
}
